#pragma once
#include "Classes/Util/WordsFilterTree.h"
#include "engine/core/Function.h"

// Tells whether a nickname is free of the words in sensitive_words.txt. Without that file, all are.
class SensitiveWordsTest : public Object {
public:
    static SensitiveWordsTest* getInstance() { return service<SensitiveWordsTest>(); }
    SensitiveWordsTest() : m_tree(createWordsFilterTree()) {}

    // The answer comes before this returns.
    void verifySensitiveWordsAsyn(const std::string& text, const Function<void(bool accepted)>& onAnswer) const;
    void test() const; // for the developer: logs what it finds in a sample phrase

private:
    static WordsFilterTree createWordsFilterTree();

    WordsFilterTree m_tree;
};
