/*
 * Converts between UTF-8 and UTF-16 by way of single code points. Both directions are strict: one
 * malformed sequence makes the whole result empty. The UTF-8 reader consumes the view that it is
 * given, so repeated calls walk through a text.
 */
#include "engine/core/Unicode.h"
#include <bit>

namespace {

constexpr char32_t firstHigh = 0xD800;
constexpr char32_t firstLow = 0xDC00;
constexpr char32_t lastLow = 0xDFFF;
constexpr char32_t firstPaired = 0x10000;
// Indexed by the number of bytes. A smaller character in a sequence of that length is an overlong
// form.
constexpr char32_t leastOfLength[] = {0, 0, 0x80, 0x800, firstPaired};

bool isSurrogate(char32_t c) { return c >= firstHigh && c <= lastLow; }

void append(std::string& utf8, char32_t c)
{
    if (c < leastOfLength[2])
        return utf8.push_back(char(c));
    const int length = c < leastOfLength[3] ? 2 : c < leastOfLength[4] ? 3 : 4;
    // The shift yields the lead's marker bits and the cast drops what lies above the byte: U+20AC
    // takes three bytes, E2 82 AC.
    utf8.push_back(char(0xFF00 >> length | c >> 6 * (length - 1)));
    for (int i = length - 2; i >= 0; --i)
        utf8.push_back(char(0x80 | (c >> 6 * i & 0x3F)));
}

} // namespace

// The text must not be empty. On failure one byte is consumed, so a caller that goes on resumes
// right behind the lead.
char32_t takeCharacter(std::string_view& utf8)
{
    const auto lead = static_cast<unsigned char>(utf8.front());
    utf8.remove_prefix(1);
    const std::size_t length = std::countl_one(lead);
    if (length == 0)
        return lead;
    // A single leading one marks a continuation byte, which cannot begin a character.
    if (length == 1 || length > 4 || utf8.size() < length - 1)
        return brokenCharacter;

    char32_t c = lead & 0x7F >> length;
    for (const char byte : utf8.substr(0, length - 1)) {
        if ((byte & 0xC0) != 0x80)
            return brokenCharacter;
        c = c << 6 | (byte & 0x3F);
    }
    if (c < leastOfLength[length] || c > 0x10FFFF || isSurrogate(c))
        return brokenCharacter;
    utf8.remove_prefix(length - 1);
    return c;
}

std::u16string toUtf16(std::string_view utf8)
{
    std::u16string utf16;
    while (!utf8.empty()) {
        const char32_t c = takeCharacter(utf8);
        if (c == brokenCharacter)
            return {};
        // U+1F600 becomes D83D DE00. The low half needs no subtraction, as 0x10000 has none of the
        // lowest ten bits.
        if (c >= firstPaired)
            utf16 += {char16_t(firstHigh + ((c - firstPaired) >> 10)), char16_t(firstLow + (c & 0x3FF))};
        else
            utf16 += char16_t(c);
    }
    return utf16;
}

std::string toUtf8(std::u16string_view utf16)
{
    std::string utf8;
    for (std::size_t i = 0; i < utf16.size(); ++i) {
        char32_t c = utf16[i];
        if (isSurrogate(c)) {
            // At the end of the text 0 stands in, which fails the range test like any other wrong
            // partner.
            const char32_t low = ++i < utf16.size() ? utf16[i] : 0;
            if (c >= firstLow || low < firstLow || low > lastLow)
                return {};
            c = firstPaired + ((c - firstHigh) << 10) + (low - firstLow);
        }
        append(utf8, c);
    }
    return utf8;
}
