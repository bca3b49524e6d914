#pragma once
#include <optional>
#include <span>
#include <string_view>

template <class T>
struct Word {
    std::string_view text;
    T value;
};

// The words that a table's cell may use for the values of T. Where several mean the same, the first is its name.
template <class T>
struct Vocabulary {
    const char* subject; // for messages: "no <subject> is called ..."
    std::span<const Word<T>> words;

    std::optional<T> find(std::string_view text) const
    {
        for (const Word<T>& word : words)
            if (word.text == text)
                return word.value;
        return {};
    }

    std::string_view nameOf(T value) const // empty for a value without a word
    {
        for (const Word<T>& word : words)
            if (word.value == value)
                return word.text;
        return {};
    }
};
