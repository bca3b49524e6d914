#pragma once
#include <string>
#include <string_view>
#include <vector>

// What the game does with UTF-8 texts: filling them in, cutting table cells into lists, checking
// names, and preparing them for the server.
class QzStringUtil {
public:
    __attribute__((format(printf, 1, 2))) static std::string format(const char* format, ...);

    // Whether both take the same printf arguments in the same order, so that one can stand for the other.
    static bool hasSamePlaceholders(std::string_view format, std::string_view other);

    static bool isSubStrExisted(std::string_view text, std::string_view part);
    static std::string replaceString(std::string_view text, std::string_view from, std::string_view to);
    static std::string trim(std::string_view text);           // blanks and tabs at both ends
    static std::string removeSpace(std::string_view text);    // every blank; tabs stay
    static std::string removeBrackets(std::string_view text); // the marks go, the words inside stay
    static std::string changeStringToVertical(std::string_view text);

    // "a__b" has three items, one of them empty; only the empty text has none.
    static std::vector<std::string> splitString(std::string_view text, std::string_view separator);
    // Cut at any of the characters. Empty items are left out.
    static std::vector<int> cutStringToVectorInt(std::string_view text, std::string_view delimiters);
    // Empty items count 0.
    static std::vector<float> cutStringToVectorFloat(std::string_view text, std::string_view separator);
    // Only the digits of each item count: "-1.5" is 15.
    static std::vector<int> splitStringAndTrimStrToInt(std::string_view text, std::string_view separator);

    static bool checkTextChineseOrNumberOrLetter(std::string_view text); // not empty, no blank, no ASCII punctuation
    static int getStringUTF16Length(std::string_view text);
    static bool isKoreanString(std::string_view text);

    // The column, file or storage name for the current language: "bg" in Chinese, "bg_en" in English.
    static std::string getLanKeyName(std::string_view key);

    static std::string UrlEncode(std::string_view text);
    static std::string UrlDecode(std::string_view text);

    // For score uploads. The server must hold the same key: the settings "score.shifts" (eight numbers,
    // with commas between), "score.divisors" (six, none 0) and "score.multiplier".
    static std::string encryption(std::string_view text);
    static std::string decrypt(std::string_view text);
    static int createCodeForScore(std::string_view name, int score);
};
