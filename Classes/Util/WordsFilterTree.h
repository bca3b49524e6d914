#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

// Forbidden words, byte by byte in a tree, so that a text is searched for all of them in one walk.
// Case counts, and a word of one byte never matches.
class WordsFilterTree {
public:
    enum class Match { shortest = 1, longest }; // of the words that begin at one place

    explicit WordsFilterTree(const std::vector<std::string>& words);
    void addSensitiveWord(std::string_view word);

    int checkSensitiveWord(std::string_view text, std::size_t start, Match match) const; // its bytes; 0 for none
    std::set<std::string> findAllSensitiveWords(std::string_view text, Match match) const;
    // One mask for each character; highlighted, they are bold and red on a terminal.
    std::string replaceAllSensitiveWords(std::string_view text, bool highlight, Match match, char mask) const;

private:
    struct TreeNode {
        bool endsWord = false;
        std::map<char, int> children; // places in m_nodes
    };
    std::vector<TreeNode> m_nodes{1}; // the root first
};
