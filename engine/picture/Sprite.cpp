/*
 * Draws pictures whole and possibly mirrored, stretched in nine parts, or cut off at a percentage
 * of their width. Each node holds a SpriteFrame, takes colour, program and blend from getLook(),
 * and hands the painter its world matrix. Without a frame it draws nothing.
 */
#include "engine/picture/Sprite.h"
#include "engine/picture/Painter.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Program.h"
#include <algorithm>
#include <array>

namespace {

Size sizeOf(const SpriteFrame* frame) { return frame ? frame->getSize() : Size(); }

// The four places at which a length is cut into cap, middle and cap.
std::array<float, 4> cuts(float length, float cap)
{
    // Caps shrink to half the length when it can't hold them: length 40 with cap 30 gives 0, 20,
    // 20, 40, so the middle is empty and the cuts never cross.
    length = std::max(length, 0.f);
    cap = std::min(cap, length / 2);
    return {0, cap, length - cap, length};
}

Rect cell(const std::array<float, 4>& xs, const std::array<float, 4>& ys, int column, int row)
{
    return {xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]};
}

} // namespace

Program* PictureNode::getProgram() const { return m_program; }

void PictureNode::setProgram(Program* program) { m_program = program; }

Look PictureNode::getLook() const { return {withAlpha(getColor(), getOpacity()), m_program, m_blend}; }

void Sprite::setPicture(std::string_view name) { setFrame(pictures::get(name)); }

SpriteFrame* Sprite::getFrame() const { return m_frame; }

void Sprite::setFrame(SpriteFrame* frame)
{
    m_frame = frame;
    setSize(sizeOf(frame));
}

void Sprite::setFlipped(bool x, bool y)
{
    m_flippedX = x;
    m_flippedY = y;
}

void Sprite::draw(Painter& painter)
{
    if (!m_frame)
        return;
    if (!m_flippedX && !m_flippedY)
        return painter.addPicture(*m_frame, getWorldMatrix(), getLook());

    const Size size = m_frame->getSize();
    // Reversing an axis puts the picture on the negative side, and the offset brings it back: in a
    // width of 40, x = 10 lands on 30.
    const Matrix mirror = {.a = m_flippedX ? -1.f : 1.f,
                           .d = m_flippedY ? -1.f : 1.f,
                           .x = m_flippedX ? size.width : 0,
                           .y = m_flippedY ? size.height : 0};
    painter.addPicture(*m_frame, getWorldMatrix() * mirror, getLook());
}

NineSlice::NineSlice(std::string_view picture) : m_frame(pictures::get(picture)) { setSize(sizeOf(m_frame)); }

NineSlice::NineSlice(std::string_view picture, Size size) : m_frame(pictures::get(picture)) { setSize(size); }

SpriteFrame* NineSlice::getFrame() const { return m_frame; }

void NineSlice::draw(Painter& painter)
{
    if (!m_frame)
        return;
    const Size picture = m_frame->getSize();
    const Size cap = picture / 3;
    // Cuts in the picture depend on its own size alone, those in the node on both: a picture 90
    // wide in a node 200 wide keeps caps of 30 and stretches its middle from 30 to 140.
    const auto partXs = cuts(picture.width, cap.width);
    const auto partYs = cuts(picture.height, cap.height);
    const auto placeXs = cuts(getWidth(), cap.width);
    const auto placeYs = cuts(getHeight(), cap.height);
    const Look look = getLook();
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            painter.addPart(*m_frame, cell(partXs, partYs, column, row), cell(placeXs, placeYs, column, row),
                            getWorldMatrix(), look);
}

ProgressBar::ProgressBar(std::string_view picture) : m_frame(pictures::get(picture)) { setSize(sizeOf(m_frame)); }

// NaN fails the comparison and so becomes 0 as well.
void ProgressBar::setPercent(float percent) { m_percent = percent > 0 ? std::min(percent, 100.f) : 0; }

void ProgressBar::draw(Painter& painter)
{
    if (!m_frame)
        return;
    // One rectangle serves as source and target, so the picture is cropped and not squeezed: 50
    // percent of 80 shows the first 40 unscaled.
    const Rect filled = {0, 0, m_frame->getSize().width * m_percent / 100, m_frame->getSize().height};
    painter.addPart(*m_frame, filled, filled, getWorldMatrix(), getLook());
}
