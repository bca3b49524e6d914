#pragma once
#include <charconv>
#include <optional>
#include <string_view>

// For reading what people type: the command line, settings and scripts.
namespace words {

constexpr std::string_view blanks = " \t\r";

inline std::string_view trim(std::string_view text)
{
    const std::size_t first = text.find_first_not_of(blanks);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(blanks) + 1 - first);
}

// Takes what stands before the first of the separators off the text, and the separator too.
inline std::string_view take(std::string_view& text, std::string_view separators = blanks)
{
    const std::size_t end = text.find_first_of(separators);
    const std::string_view word = text.substr(0, end);
    text = end == text.npos ? "" : trim(text.substr(end + 1));
    return word;
}

// Only when the whole text is a number.
template <class Number>
std::optional<Number> toNumber(std::string_view text)
{
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

} // namespace words
