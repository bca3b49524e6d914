/*
 * Stores words as paths of bytes from a root node and walks a text along them.
 * checkSensitiveWord() does a single walk from one place; the search and the replacement both call
 * it, jump over what it found and otherwise move on by one byte.
 */
#include "Classes/Util/WordsFilterTree.h"
#include <algorithm>

namespace {

// In UTF-8 the bytes after a character's first have the form 10xxxxxx, so a three-byte character
// counts once.
bool beginsCharacter(char byte) { return (byte & 0xC0) != 0x80; }

} // namespace

WordsFilterTree::WordsFilterTree(const std::vector<std::string>& words)
{
    for (const std::string& word : words)
        addSensitiveWord(word);
}

void WordsFilterTree::addSensitiveWord(std::string_view word)
{
    int node = 0;
    for (const char byte : word) {
        const int unused = int(m_nodes.size());
        // A new byte gets the next free place, a known one answers its own. With "ab" stored as
        // nodes 1 and 2, "ac" reuses 1 and adds 3.
        node = m_nodes[node].children.try_emplace(byte, unused).first->second;
        if (node == unused)
            m_nodes.emplace_back();
    }
    m_nodes[node].endsWord = word.size() > 1;
}

int WordsFilterTree::checkSensitiveWord(std::string_view text, std::size_t start, Match match) const
{
    int length = 0;
    const TreeNode* node = &m_nodes.front();
    // With "ab" and "abcd" stored and the text "abcx", the longest match walks on to c, fails at x
    // and keeps the 2 noted at b.
    for (std::size_t at = start; at < text.size() && (length == 0 || match == Match::longest); ++at) {
        const auto child = node->children.find(text[at]);
        if (child == node->children.end())
            break;
        node = &m_nodes[child->second];
        if (node->endsWord)
            length = int(at + 1 - start);
    }
    return length;
}

std::set<std::string> WordsFilterTree::findAllSensitiveWords(std::string_view text, Match match) const
{
    std::set<std::string> words;
    for (std::size_t at = 0; at < text.size();) {
        const int length = checkSensitiveWord(text, at, match);
        if (length > 0)
            words.emplace(text.substr(at, length));
        // Overlaps are passed over: with "ab" and "bc" stored, "abc" yields only "ab".
        at += std::max(length, 1);
    }
    return words;
}

std::string WordsFilterTree::replaceAllSensitiveWords(std::string_view text, bool highlight, Match match,
                                                      char mask) const
{
    std::string result;
    for (std::size_t at = 0; at < text.size();) {
        if (const int length = checkSensitiveWord(text, at, match)) {
            const std::string masks(std::ranges::count_if(text.substr(at, length), beginsCharacter), mask);
            result += highlight ? "\033[1;31m" + masks + "\033[0m" : masks;
            at += length;
        } else {
            result += text[at++];
        }
    }
    return result;
}
