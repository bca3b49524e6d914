#include "engine/text/Layout.h"
#include "engine/core/Unicode.h"
#include "engine/picture/Picture.h"
#include <algorithm>
#include <cmath>
#include <linebreak.h>
#include <ranges>

namespace {

// One character on a line that never ends.
struct Character {
    char32_t code;
    int unit;
    Font::Glyph glyph;
    float left;
    float right;
    bool mayEndLine;
};

// The characters from `begin` to `end`, without the blanks at which it broke.
struct Line {
    std::size_t begin;
    std::size_t end;
    float width;
};

// Memory that every layout uses in turn.
struct Workbench : Object {
    Workbench() { init_linebreak(); }
    std::u16string breakable;
    std::vector<char> breaks;
    std::vector<Character> characters;
    std::vector<Line> lines;
};

bool isBlank(char32_t c) { return c <= U' ' || c == U'\u3000' || c == U'\u200B'; }
bool isHangul(char32_t c) { return c >= U'\uAC00' && c <= U'\uD7A3'; }

// Small kana and the mark that makes a vowel long: half a syllable, which Japanese never puts first on a line.
bool isKanaTail(char32_t c)
{
    return std::u32string_view(U"ーぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ").find(c) !=
           std::u32string_view::npos;
}

// Chinese and Japanese, where a line may end inside a word.
bool isWithoutBlanks(char32_t c) { return c >= U'\u2E80' && !isHangul(c); }

float shareOf(Align align) { return float(align) / 2; }

void findBreaks(std::u16string_view text, Workbench& bench)
{
    // The line breaker ends the program at U+FFFF and at the letters of which flags are made, U+1F1E6 to 1F1FF, so it
    // reads a neighbour instead. Other characters that end in the same unit break lines as their neighbour does.
    const auto endsFlagLetter = [](char16_t unit) { return unit >= 0xDDE6 && unit <= 0xDDFF; };
    bench.breakable = text;
    std::ranges::replace_if(bench.breakable, endsFlagLetter, u'\xDDE5');
    std::ranges::replace(bench.breakable, u'\xFFFF', u'\xFFFD');

    bench.breaks.resize(text.size());
    set_linebreaks_utf16(reinterpret_cast<const utf16_t*>(bench.breakable.data()), text.size(), nullptr,
                         bench.breaks.data());
}

void lineUp(std::u16string_view text, Font& font, float size, float letterSpacing, Workbench& bench)
{
    findBreaks(text, bench);
    bench.characters.clear();
    float pen = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const int unit = int(i);
        char32_t code = text[i];
        if (code >= 0xD800 && code < 0xDC00)
            code = 0x10000 + ((code - 0xD800) << 10) + (text[++i] - 0xDC00);

        const Font::Glyph glyph = code < U' ' && code != U'\t' ? Font::Glyph() : font.find(std::max(code, U' '));
        if (!bench.characters.empty()) {
            Character& before = bench.characters.back();
            if (glyph.font && glyph.font == before.glyph.font)
                pen += glyph.font->getKerning(before.glyph.index, glyph.index) * size;
            if (glyph.advance > 0) // an accent stays on its letter
                pen += letterSpacing;
            // Korean has blanks, and is read word by word, with a number and its counter as one word. A Turkish
            // percentage is "+%5".
            if (((isHangul(code) || code == U'%') && !isBlank(before.code)) || isKanaTail(code))
                before.mayEndLine = false;
        }
        const float left = std::exchange(pen, pen + glyph.advance * size);
        bench.characters.push_back({code, unit, glyph, left, pen, bench.breaks[i] <= LINEBREAK_ALLOWBREAK});
    }
}

// Where the line after the one from `begin` starts. A word wider than the line breaks between its letters.
std::size_t findWrap(const std::vector<Character>& text, std::size_t begin, std::size_t end, float width)
{
    constexpr float tolerance = 0.01f; // a text fits into its own measured width
    std::size_t lastChance = begin;
    for (std::size_t i = begin; i < end; ++i) {
        if (i > begin && !isBlank(text[i].code) && text[i].right - text[begin].left > width + tolerance)
            return lastChance > begin ? lastChance : i;
        if (text[i].mayEndLine)
            lastChance = i + 1;
    }
    return end;
}

// Without the blanks at which it breaks.
Line cutLine(const std::vector<Character>& text, std::size_t begin, std::size_t next, std::size_t paragraphEnd)
{
    std::size_t end = next;
    while (next < paragraphEnd && end > begin && isBlank(text[end - 1].code))
        --end;
    return {begin, end, end > begin ? text[end - 1].right - text[begin].left : 0};
}

// A word left over on a paragraph's last line gets another for company, unless the line above would become the shorter.
void fillLastLine(const std::vector<Character>& text, Line& above, Line& last, float width)
{
    const auto mayEndLine = [&](std::size_t i) { return text[i].mayEndLine; };
    const auto inside = std::views::iota(last.begin, last.end - 1);
    if (above.begin == above.end || std::ranges::any_of(inside, mayEndLine))
        return;
    // A number stands well alone. The letter before it would be torn off its word.
    if (isWithoutBlanks(text[above.end - 1].code) && !isWithoutBlanks(text[last.begin].code))
        return;
    std::size_t begin = above.end - 1; // of the word that comes down
    while (begin > above.begin && !mayEndLine(begin - 1))
        --begin;
    const Line shorter = cutLine(text, above.begin, begin, last.end);
    const Line longer = cutLine(text, begin, last.end, last.end);
    if (longer.width <= std::min(shorter.width, width)) {
        above = shorter;
        last = longer;
    }
}

void breakLines(const std::vector<Character>& text, float firstWidth, float laterWidth, std::vector<Line>& lines)
{
    lines.clear();
    for (std::size_t begin = 0; begin <= text.size(); ++begin) {
        const std::size_t paragraphEnd =
            std::ranges::find(text.begin() + begin, text.end(), U'\n', &Character::code) - text.begin();
        const std::size_t firstLine = lines.size();
        do {
            const float width = lines.empty() ? firstWidth : laterWidth;
            const std::size_t next = width > 0 ? findWrap(text, begin, paragraphEnd, width) : paragraphEnd;
            lines.push_back(cutLine(text, begin, next, paragraphEnd));
            begin = next;
        } while (begin < paragraphEnd);
        if (lines.size() > firstLine + 1)
            fillLastLine(text, lines[lines.size() - 2], lines.back(), laterWidth);
    }
}

} // namespace

float lineHeightOf(const Font& font, const TextStyle& style, const TextSpacing& spacing)
{
    return spacing.lineHeight > 0 ? spacing.lineHeight
                                  : std::round((font.getAscent() + font.getDescent()) * style.size);
}

void TextLayout::build(std::string_view text, Font& font, const TextStyle& style, const TextSpacing& spacing)
{
    letters.clear();
    lineCount = 0;
    size = style.box;
    const std::u16string units = toUtf16(text);
    if (units.empty())
        return;

    Workbench& bench = *service<Workbench>();
    lineUp(units, font, style.size, spacing.betweenLetters, bench);
    breakLines(bench.characters, style.box.width, style.box.width * spacing.laterLines, bench.lines);

    lineCount = int(bench.lines.size());
    const float lineHeight = lineHeightOf(font, style, spacing);
    const float textHeight = float(lineCount) * (lineHeight + spacing.betweenLines) - spacing.betweenLines;
    if (size.width <= 0)
        size.width = std::ranges::max(bench.lines, {}, &Line::width).width;
    if (size.height <= 0)
        size.height = textHeight;

    const float top = size.height - (size.height - textHeight) * shareOf(style.down);
    float baseLine = top - lineHeight / 2 - (font.getAscent() - font.getDescent()) * style.size / 2;
    for (const Line& line : bench.lines) {
        const float indent = (size.width - line.width) * shareOf(style.across);
        for (std::size_t i = line.begin; i < line.end; ++i)
            if (const Character& c = bench.characters[i]; c.glyph.font && !isBlank(c.code))
                letters.push_back({c.glyph, c.unit, {indent + c.left - bench.characters[line.begin].left, baseLine}});
        baseLine -= lineHeight + spacing.betweenLines;
    }
}
