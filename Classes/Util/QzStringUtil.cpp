/*
 * Builds, cuts, checks and encodes UTF-8 texts, mostly byte by byte; where characters matter, as
 * for columns, lengths and score codes, the text is first turned into UTF-16 units. The functions
 * keep no state and return new values. Several lean on each other: bracket and blank removal on
 * replaceString(), the number lists on the splitting and trimming functions. The score functions
 * each build a ScoreKey, which reads its settings afresh through cutStringToVectorInt().
 */
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/Assertion.h"
#include "engine/app/Window.h"
#include "engine/core/Unicode.h"
#include "engine/core/Value.h"
#include <algorithm>
#include <cstdarg>
#include <cstdint>
#include <cstdio>

namespace {

constexpr auto npos = std::string_view::npos;

// Unlike <cctype>, these ignore the locale and take any byte.
bool isDigit(char c) { return c >= '0' && c <= '9'; }
bool isUpper(char c) { return c >= 'A' && c <= 'Z'; }
bool isLower(char c) { return c >= 'a' && c <= 'z'; }
// Bytes of multi-byte UTF-8 characters are neither, so callers have to decide about them
// separately.
bool isLetterOrDigit(char c) { return isDigit(c) || isUpper(c) || isLower(c); }

char ToHex(int value) { return char(value <= 9 ? '0' + value : 'A' + value - 10); }

int FromHex(char c)
{
    if (isUpper(c))
        return c - 'A' + 10;
    if (isLower(c))
        return c - 'a' + 10;
    return isDigit(c) ? c - '0' : 0;
}

// What printf would fetch for this format: "%s 第%02d层 5%%" gives "s,d,".
std::string placeholdersOf(std::string_view format)
{
    std::string kinds;
    for (std::size_t at = format.find('%'); at != npos; at = format.find('%', at + 1)) {
        if (format.substr(at, 2) == "%%") {
            ++at;
            continue;
        }
        // Flags, width and precision are dropped because they do not change the argument, but
        // length modifiers are kept: "%02d" and "%d" both give "d,", while "%lld" gives "lld,".
        // The limits to size() keep a format that ends in the middle of a placeholder within
        // bounds.
        const std::size_t first = std::min(format.find_first_not_of("-+ #0123456789.", at + 1), format.size());
        at = std::min(format.find_first_not_of("hlLjzt", first), format.size());
        kinds.append(format.substr(first, at + 1 - first)).push_back(',');
    }
    return kinds;
}

// The key shared with the score server. The program holds none of its own: where a setting is missing,
// numbers that change nothing stand in, and the log says so.
struct ScoreKey {
    std::vector<int> encryptValues = read("score.shifts", 8, 0);
    std::vector<int> divideValues = read("score.divisors", 6, 1);
    int multiplier = read("score.multiplier", 1, 1).front();

    // read() returns exactly as many numbers as asked for, so the size is never 0 here. Positions
    // beyond the list start over: with 8 shifts, position 9 uses the second one.
    int shiftAt(std::size_t position) const { return encryptValues[position % encryptValues.size()]; }
    int divisorAt(std::size_t position) const { return divideValues[position % divideValues.size()]; }

    ScoreKey()
    {
        // Each divisor is divided by in createCodeForScore(), where a 0 would be fatal.
        if (!expect(std::ranges::count(divideValues, 0) == 0))
            std::ranges::replace(divideValues, 0, 1);
    }

    static std::vector<int> read(const char* setting, std::size_t count, int neutral)
    {
        const std::vector<int> numbers = QzStringUtil::cutStringToVectorInt(window::setting(setting), ",");
        if (numbers.size() == count)
            return numbers;
        writeLog("The setting %s needs %zu number(s); the server may refuse this score", setting, count);
        return std::vector<int>(count, neutral);
    }
};

// Brings the character after 'z', 123, round to '!', 33.
constexpr int shiftWrap = 90;

} // namespace

std::string QzStringUtil::format(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    // This pass only measures. It uses up the arguments, so they are started again for the pass
    // that writes.
    const int length = std::vsnprintf(nullptr, 0, format, arguments);
    va_end(arguments);
    if (length <= 0)
        return {};

    std::string text(length, '\0');
    va_start(arguments, format);
    // The extra byte is for the closing null, which lands on the one that the string already keeps
    // after its end.
    std::vsnprintf(text.data(), text.size() + 1, format, arguments);
    va_end(arguments);
    return text;
}

bool QzStringUtil::hasSamePlaceholders(std::string_view format, std::string_view other)
{
    return placeholdersOf(format) == placeholdersOf(other);
}

bool QzStringUtil::isSubStrExisted(std::string_view text, std::string_view part) { return text.find(part) != npos; }

std::string QzStringUtil::replaceString(std::string_view text, std::string_view from, std::string_view to)
{
    std::string result;
    // The view moves past each match, so inserted text is not searched again and replacing "a"
    // with "aa" comes to an end. An empty search text would match everywhere and is skipped, which
    // leaves the text as it is.
    for (std::size_t at; !from.empty() && (at = text.find(from)) != npos; text.remove_prefix(at + from.size()))
        result.append(text.substr(0, at)).append(to);
    result.append(text);
    return result;
}

std::string QzStringUtil::trim(std::string_view text)
{
    const std::size_t first = text.find_first_not_of(" \t");
    if (first == npos)
        return {};
    return std::string(text.substr(first, text.find_last_not_of(" \t") + 1 - first));
}

std::string QzStringUtil::removeSpace(std::string_view text) { return replaceString(text, " ", ""); }

std::string QzStringUtil::removeBrackets(std::string_view text)
{
    std::string result(text);
    // Strings rather than characters, because the wide brackets take several bytes each in UTF-8.
    for (const char* bracket : {"（", "）", "【", "】", "(", ")"})
        result = replaceString(result, bracket, "");
    return result;
}

std::string QzStringUtil::changeStringToVertical(std::string_view text)
{
    std::u16string column;
    for (const char16_t unit : toUtf16(text)) {
        // The second half of a surrogate pair must follow the first directly; a line break between
        // them would destroy the character.
        const bool endsPair = unit >= 0xDC00 && unit <= 0xDFFF;
        if (!column.empty() && !endsPair)
            column += u'\n';
        column += unit;
    }
    return toUtf8(column);
}

std::vector<std::string> QzStringUtil::splitString(std::string_view text, std::string_view separator)
{
    std::vector<std::string> items;
    if (text.empty())
        return items;
    // With an empty separator the loop does not run, and the whole text becomes the only item.
    for (std::size_t at; !separator.empty() && (at = text.find(separator)) != npos;
         text.remove_prefix(at + separator.size()))
        items.emplace_back(text.substr(0, at));
    items.emplace_back(text);
    return items;
}

std::vector<int> QzStringUtil::cutStringToVectorInt(std::string_view text, std::string_view delimiters)
{
    std::vector<int> numbers;
    for (std::size_t start = text.find_first_not_of(delimiters); start != npos;) {
        // For the last item this is npos: substr() then cuts at the end of the text, and the next
        // search finds nothing, which ends the loop.
        const std::size_t end = text.find_first_of(delimiters, start);
        numbers.push_back(Value(trim(text.substr(start, end - start))).asInt());
        start = text.find_first_not_of(delimiters, end);
    }
    return numbers;
}

std::vector<float> QzStringUtil::cutStringToVectorFloat(std::string_view text, std::string_view separator)
{
    std::vector<float> numbers;
    for (const std::string& item : splitString(text, separator))
        numbers.push_back(Value(item).asFloat());
    return numbers;
}

std::vector<int> QzStringUtil::splitStringAndTrimStrToInt(std::string_view text, std::string_view separator)
{
    std::vector<int> numbers;
    for (std::string& item : splitString(text, separator)) {
        std::erase_if(item, [](char c) { return !isDigit(c); });
        expect(!item.empty());
        numbers.push_back(Value(item).asInt());
    }
    return numbers;
}

bool QzStringUtil::checkTextChineseOrNumberOrLetter(std::string_view text)
{
    // Only printable ASCII is tested. The bytes of multi-byte characters lie outside that range
    // whether char is signed or not, so other scripts pass as well as Chinese.
    return !text.empty() &&
           std::ranges::none_of(text, [](char c) { return c >= ' ' && c <= '~' && !isLetterOrDigit(c); });
}

// Characters beyond the basic plane, such as most emoji, count 2.
int QzStringUtil::getStringUTF16Length(std::string_view text) { return int(toUtf16(text).size()); }

bool QzStringUtil::isKoreanString(std::string_view text)
{
    // The block of complete Hangul syllables. One of them is enough; single jamo do not count.
    return std::ranges::any_of(toUtf16(text), [](char16_t unit) { return unit >= 0xAC00 && unit <= 0xD7AF; });
}

std::string QzStringUtil::UrlEncode(std::string_view text)
{
    std::string result;
    for (const char c : text) {
        // Works on bytes, so "é" becomes "%C3%A9". The cast to an unsigned byte below keeps the
        // shift from giving a negative digit where char is signed.
        if (isLetterOrDigit(c) || std::string_view("-._~").find(c) != npos)
            result += c;
        else if (c == ' ')
            result += '+';
        else
            result += {'%', ToHex(std::uint8_t(c) >> 4), ToHex(c & 15)};
    }
    return result;
}

std::string QzStringUtil::UrlDecode(std::string_view text)
{
    std::string result;
    for (std::size_t at = 0; at < text.size(); ++at) {
        // A '%' without two characters after it stays as it is. "%41" gives 16 * 4 + 1 = 65, which
        // is 'A'.
        if (text[at] == '%' && at + 2 < text.size()) {
            result += char(16 * FromHex(text[at + 1]) + FromHex(text[at + 2]));
            at += 2;
        } else {
            result += text[at] == '+' ? ' ' : text[at];
        }
    }
    return result;
}

std::string QzStringUtil::encryption(std::string_view text)
{
    const ScoreKey key;
    std::string result(text.rbegin(), text.rend());
    for (std::size_t at = 0; at < result.size(); ++at) {
        // The text is already reversed, so the first shift meets its last character. With a shift
        // of 5, 'x' (120) becomes 125, which is above 'z' and wraps to 35, '#'.
        const auto shifted = std::int8_t(std::uint8_t(result[at]) + unsigned(key.shiftAt(at)));
        result[at] = char(shifted > 'z' ? shifted - shiftWrap : shifted);
    }
    return result;
}

std::string QzStringUtil::decrypt(std::string_view text)
{
    const ScoreKey key;
    std::string result(text);
    for (std::size_t at = 0; at < result.size(); ++at) {
        // The way back for the example in encryption(): '#' (35) less 5 is 30, below the blank,
        // and 30 + 90 is 'x' again. The order is turned round only afterwards, because the shifts
        // belong to the reversed positions.
        const auto shifted = std::int8_t(std::uint8_t(result[at]) - unsigned(key.shiftAt(at)));
        result[at] = char(shifted < ' ' ? shifted + shiftWrap : shifted);
    }
    std::ranges::reverse(result);
    return result;
}

int QzStringUtil::createCodeForScore(std::string_view name, int score)
{
    const ScoreKey key;
    const std::u16string units = toUtf16(name);
    std::uint32_t code = std::uint32_t(score) * std::uint32_t(key.multiplier); // unsigned: it may wrap around
    // Whole-number division: with multiplier 3, divisor 5 and shift 1, the name "A" and score 10
    // give 30 + 65 / 5 + 1 = 44.
    for (std::size_t at = 0; at < units.size(); ++at)
        code += std::uint32_t(units[at] / key.divisorAt(at)) + std::uint32_t(key.shiftAt(at));
    return int(code);
}
