/*
 * Turns text into pictures for a Painter, in two stages that wait until they are needed. Setters
 * that alter the text or its measures call forgetLayout(); the next getLayout() places the
 * letters, and the next draw() fetches their pictures from the shared pages. A new outline
 * discards the pictures alone, while colours and shadow are read afresh at each drawing.
 * DigitLabel needs no font: it cuts its digits out of one picture.
 */
#include "engine/text/Label.h"
#include "engine/picture/Painter.h"
#include "engine/picture/Picture.h"
#include "engine/text/Glyphs.h"
#include "engine/text/Layout.h"
#include <algorithm>

namespace {

constexpr float smallestSize = 1;
constexpr float greatestSize = 800; // a glyph must fit on a page

// The matrix is a copy: its origin moves to the pen, while turn and scale stay. The picture is
// null for a blank glyph and for a letter without outline.
void drawGlyph(Painter& painter, const SpriteFrame* picture, Matrix space, Vec2 pen, const Look& look)
{
    if (!picture)
        return;
    const Vec2 origin = space.apply(pen);
    space.x = origin.x;
    space.y = origin.y;
    painter.addPicture(*picture, space, look);
}

} // namespace

Label::Label(std::string_view text, const TextStyle& style) : m_text(text) { setStyle(style); }

bool Label::setStyle(const TextStyle& style)
{
    m_style = style;
    // Written so that a size that is not a number fails the comparison and becomes 1, as 0 does;
    // 1000 becomes 800.
    m_style.size = style.size > smallestSize ? std::min(style.size, greatestSize) : smallestSize;
    m_font = style.font.empty() ? nullptr : Font::named(style.font);
    forgetLayout();
    // False tells that the named font is unusable. The label still works, with the system's font.
    return m_font || style.font.empty();
}

void Label::setText(std::string_view text)
{
    if (text == m_text)
        return;
    m_text = text;
    // The colours belong to positions in the old text. Setting an equal text returns above and
    // keeps them.
    m_letterColors.clear();
    forgetLayout();
}

void Label::setBox(Size box)
{
    m_style.box = box;
    forgetLayout();
}

int Label::getLineCount() const { return getLayout().lineCount; }

float Label::getLineHeight() const { return lineHeightOf(getFont(), m_style, m_spacing); }

void Label::setLineHeight(float height)
{
    m_spacing.lineHeight = height;
    forgetLayout();
}

void Label::setLineSpacing(float spacing)
{
    m_spacing.betweenLines = spacing;
    forgetLayout();
}

void Label::setLetterSpacing(float spacing)
{
    m_spacing.betweenLetters = spacing;
    forgetLayout();
}

void Label::setLaterLines(float widthRatio)
{
    m_spacing.laterLines = widthRatio;
    forgetLayout();
}

void Label::setOutline(Color4B color, float width)
{
    m_outlineColor = color;
    m_outlineWidth = width;
    // The rim changes neither the places of the letters nor the label's size, so the layout stays.
    m_hasPictures = false;
}

void Label::setShadow(Color4B color, Size offset)
{
    m_shadowColor = color;
    m_shadowOffset = offset;
}

bool Label::setLetterColor(int index, Color3B color)
{
    // The index is a UTF-16 position, and letters are stored in rising order of it, which the
    // binary search needs. Blanks have no letter: in "a b" 0 and 2 are accepted and 1 is refused.
    // A negative index is refused too, so the conversion below is sound.
    if (!std::ranges::binary_search(getLayout().letters, index, {}, &TextLayout::Letter::unit))
        return false;
    m_letterColors.resize(std::max(m_letterColors.size(), std::size_t(index) + 1));
    m_letterColors[index] = color;
    return true;
}

Color3B Label::getLetterColor(int index) const
{
    // Positions that were skipped when the vector grew hold no colour and take the label's. A
    // negative index turns into a huge one and does the same.
    return std::size_t(index) < m_letterColors.size() ? m_letterColors[index].value_or(getColor()) : getColor();
}

Size Label::measure() const { return getLayout().size; }

Font& Label::getFont() const { return m_font ? *m_font : *Font::system(); }

TextLayout& Label::getLayout() const
{
    if (!m_layout)
        m_layout = make<TextLayout>();
    // The letters are rebuilt in the same TextLayout, however many setters were called in between.
    if (!std::exchange(m_laidOut, true))
        m_layout->build(m_text, getFont(), m_style, m_spacing);
    return *m_layout;
}

void Label::forgetLayout()
{
    m_laidOut = false;
    // A rebuilt layout has new letters without pictures, so draw() must fetch them again.
    m_hasPictures = false;
    forgetSize();
}

// All shadows, then all outlines, then all bodies: no letter's rim covers its neighbour.
void Label::draw(Painter& painter)
{
    auto& letters = getLayout().letters;
    if (!std::exchange(m_hasPictures, true)) {
        for (TextLayout::Letter& letter : letters) {
            letter.body = pictureOfGlyph(letter.glyph, m_style.size, 0);
            letter.outline = m_outlineWidth > 0 ? pictureOfGlyph(letter.glyph, m_style.size, m_outlineWidth) : nullptr;
        }
    }

    const Matrix& space = getWorldMatrix();
    Look look = getLook();
    // What lies under the letters fades faster than they do: it shows through, and would turn them grey.
    const int outlineOpacity = dimmed(getOpacity(), getOpacity());
    // Opacity goes in twice for the outline and three times for the shadow.
    look.color = faded(m_shadowColor, dimmed(outlineOpacity, getOpacity()));
    // With an outline the shadow takes the fattened picture, so that it is as broad as the rim.
    for (const TextLayout::Letter& letter : letters)
        drawGlyph(painter, (letter.outline ? letter.outline : letter.body), space, letter.pen + m_shadowOffset, look);
    look.color = faded(m_outlineColor, outlineOpacity);
    for (const TextLayout::Letter& letter : letters)
        drawGlyph(painter, letter.outline, space, letter.pen, look);
    for (const TextLayout::Letter& letter : letters) {
        look.color = withAlpha(getLetterColor(letter.unit), getOpacity());
        drawGlyph(painter, letter.body, space, letter.pen, look);
    }
}

DigitLabel::DigitLabel(std::string_view text, std::string_view picture, Size cell)
    : m_frame(pictures::get(picture)), m_cell(cell)
{
    // Without a given width, the picture is taken as ten digits side by side: 200 pixels make
    // cells of 20. A given height is then replaced as well.
    if (m_frame && m_cell.width <= 0)
        m_cell = {m_frame->getSize().width / 10, m_frame->getSize().height};
    setText(text);
}

void DigitLabel::setText(std::string_view text)
{
    m_text = text;
    setSize({m_cell.width * float(m_text.size()), m_cell.height});
}

void DigitLabel::draw(Painter& painter)
{
    if (!m_frame)
        return;
    const float bottom = m_frame->getSize().height - m_cell.height;
    Rect place = {{}, m_cell};
    for (const char digit : m_text) {
        // With cells 20 wide, '7' is cut out at 140. Other characters draw nothing but still take
        // up a cell, in keeping with the size set by setText().
        if (digit >= '0' && digit <= '9')
            painter.addPart(*m_frame, {{float(digit - '0') * m_cell.width, bottom}, m_cell}, place, getWorldMatrix(),
                            getLook());
        place.origin.x += m_cell.width;
    }
}
