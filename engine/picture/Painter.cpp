/*
 * Gathers quads into one vertex list and groups them into batches, which finish() hands to the
 * graphics machine together. A frame starts with begin() or beginOver(), which empty both lists.
 * Whatever adds a quad first asks join() for a batch and texture unit, then takes four vertices
 * from nextQuad(). Clipping runs through the same path: pushClip() and popClip() draw quads whose
 * mark raises or lowers the stencil. The stencil state in m_stencil is copied into a batch when it
 * opens, so setStencil() closes the current one.
 */
#include "engine/picture/Painter.h"
#include "engine/app/Loop.h"
#include "engine/node/Node.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Program.h"
#include <algorithm>

namespace {

// Stored in a vertex where a texture unit would stand. Units count from 0, so it cannot be taken
// for one.
constexpr float noTexture = -1;
constexpr float everyPixel = -1; // as an alpha threshold
constexpr Rect everywhere = Rect::around({}, {32768, 32768});

// Corners from x = 10 to x = 50 give a left edge of 2 and a width of 56. No vertices give an empty
// rectangle, without a margin.
Rect boundsOf(std::span<const Vertex> vertices)
{
    if (vertices.empty())
        return {};
    Vec2 least = vertices[0].place;
    Vec2 most = least;
    for (const Vertex& vertex : vertices) {
        least = {std::min(least.x, vertex.place.x), std::min(least.y, vertex.place.y)};
        most = {std::max(most.x, vertex.place.x), std::max(most.y, vertex.place.y)};
    }
    constexpr float margin = 8; // so that rounding leaves no pixel out
    return {least.x - margin, least.y - margin, most.x - least.x + 2 * margin, most.y - least.y + 2 * margin};
}

} // namespace

void Painter::begin(unsigned target)
{
    machine().graphics->clear(target);
    beginOver(target);
}

void Painter::beginOver(unsigned target)
{
    m_target = target;
    // At least one unit, so that a fresh batch can take its texture, and no more than a batch has
    // room for.
    m_textureUnits = std::clamp(machine().graphics->getTextureUnits(), 1, Batch::mostTextures);
    m_quadCount = 0;
    m_batches.clear();
    setStencil(0, 0, everyPixel);
}

void Painter::drawTree(Node* root)
{
    if (root && root->isVisible())
        root->drawTree(*this);
}

void Painter::finish()
{
    // m_vertices is usually longer than what was added, and its tail holds leftovers of earlier
    // frames.
    machine().graphics->draw(m_target, std::span(m_vertices).first(4 * std::size_t(m_quadCount)), m_batches);
}

void Painter::addPicture(const SpriteFrame& frame, const Matrix& space, const Look& look)
{
    addBox(frame.getArea(), frame.getShare(), space, frame.getTexture(), look);
}

// Both `part` and the frame's area have y upwards, while the share in the texture has y downwards,
// hence `area.maxY() - most.y`. Take an area of 80 by 80 at (10, 10), and a part of 50 by 50 at
// (0, 0) stretched over 100 by 100: 40 by 40 is shown, and lands at (20, 20) with a size of 80 by
// 80.
void Painter::addPart(const SpriteFrame& frame, const Rect& part, const Rect& place, const Matrix& space,
                      const Look& look)
{
    const Rect& area = frame.getArea();
    const Vec2 least = {std::max(part.minX(), area.minX()), std::max(part.minY(), area.minY())};
    const Vec2 most = {std::min(part.maxX(), area.maxX()), std::min(part.maxY(), area.maxY())};
    const Size shown = {most.x - least.x, most.y - least.y};
    // The part may lie wholly in the trimmed border. Past this test neither `part` nor `area` has
    // a side of zero, so carry() can divide by them.
    if (shown.width <= 0 || shown.height <= 0 || place.size.width <= 0 || place.size.height <= 0)
        return;

    // What is shown, measured from `corner` of a rectangle of size `from`, carried over into `to`.
    const auto carry = [&](Vec2 corner, Size from, const Rect& to) {
        const Vec2 scale = {to.size.width / from.width, to.size.height / from.height};
        return Rect(to.minX() + corner.x * scale.x, to.minY() + corner.y * scale.y, shown.width * scale.x,
                    shown.height * scale.y);
    };
    addBox(carry(least - part.origin, part.size, place),
           carry({least.x - area.minX(), area.maxY() - most.y}, area.size, frame.getShare()), space, frame.getTexture(),
           look);
}

void Painter::addRect(const Rect& place, const Matrix& space, Color4B color)
{
    addBox(place, {}, space, nullptr, {.color = color});
}

void Painter::addBox(const Rect& place, const Rect& share, const Matrix& space, const Texture* texture,
                     const Look& look)
{
    // While the stencil is being marked, a quad counts for the pixels it covers and not for its
    // colour, so a transparent one must go in too.
    if (look.color.a == 0 && !m_stencil.mark)
        return;
    Color4B color = look.color.a == 255 ? look.color : premultiplied(look.color);
    // Premultiplied colour with an alpha of zero adds to what is there and dims nothing, so added
    // and normal quads can share a batch. A stencil keeps its alpha for the threshold.
    if (look.blend == Blend::add && !m_stencil.mark)
        color.a = 0;

    // Must come before nextQuad(): a new batch takes m_quadCount as its first quad, and nextQuad()
    // moves that on.
    const float unit = join(texture, look.program, look.blend);
    const Vec2 origin = space.apply(place.origin);
    const Vec2 across = Vec2(space.a, space.b) * place.size.width;
    const Vec2 up = Vec2(space.c, space.d) * place.size.height;
    Vertex* corners = nextQuad();
    // From the lower left corner counterclockwise. Texture rows run downwards, so the lower
    // corners get the share's maxY.
    corners[0] = {origin, {share.minX(), share.maxY()}, color, unit};
    corners[1] = {origin + across, {share.maxX(), share.maxY()}, color, unit};
    corners[2] = {origin + across + up, {share.maxX(), share.minY()}, color, unit};
    corners[3] = {origin + up, share.origin, color, unit};
}

void Painter::addQuad(const Vertex (&corners)[4], const Texture* texture, const Program* program, Blend blend)
{
    const float unit = join(texture, program, blend);
    Vertex* added = nextQuad();
    for (int i = 0; i < 4; ++i) {
        added[i] = corners[i];
        added[i].unit = unit;
        if (blend == Blend::add && !m_stencil.mark)
            added[i].color.a = 0;
    }
}

// Counts one more quad into the last batch, or into a new one. Answers the unit of its texture there.
float Painter::join(const Texture* texture, const Program* program, Blend blend)
{
    // Quads without a texture, and those that mark the stencil, go without their program. That
    // also lets them join plain batches.
    const unsigned programName = program && texture && !m_stencil.mark ? program->m_name : 0;
    const bool brightens = blend == Blend::brighten;

    // Clip, mark and threshold need no comparison, since a change of them has closed the batch.
    if (m_batchIsOpen && m_batches.back().program == programName && m_batches.back().brightens == brightens) {
        Batch& batch = m_batches.back();
        int unit = 0;
        while (texture && unit < batch.textureCount && batch.textures[unit] != texture->m_name)
            ++unit;
        // `unit` is now the texture's place in the batch, or the next free one. With 8 units all
        // taken by others it is 8, and a new batch begins. A program of its own gets a single
        // texture.
        if (unit < (programName ? 1 : m_textureUnits)) {
            ++batch.quadCount;
            if (!texture)
                return noTexture;
            if (unit == batch.textureCount)
                batch.textures[batch.textureCount++] = texture->m_name;
            return float(unit);
        }
    }

    Batch& batch = m_batches.emplace_back(m_stencil);
    m_batchIsOpen = true;
    batch.program = programName;
    batch.seconds = programName ? float(loop::seconds()) : 0;
    batch.brightens = brightens;
    batch.firstQuad = m_quadCount;
    batch.quadCount = 1;
    if (!texture)
        return noTexture;
    batch.textures[batch.textureCount++] = texture->m_name;
    return 0;
}

Vertex* Painter::nextQuad()
{
    const std::size_t first = 4 * std::size_t(m_quadCount++);
    // Doubling keeps the length a multiple of four, so equality is enough: quad 64 starts at 256
    // and makes it 512. Growing moves the vertices, so a returned pointer holds only until the
    // next call.
    if (first == m_vertices.size())
        m_vertices.resize(std::max<std::size_t>(2 * first, 256));
    return &m_vertices[first];
}

// Inside n clips the stencil stands at n wherever all of them let something through.
void Painter::pushClip(Node* stencil, bool inverted, float alphaThreshold)
{
    // A stencil's own tree may clip as well. Such clips are merely counted, so that popClip() can
    // pair them off.
    if (m_stencil.mark) {
        ++m_clipsInStencil;
        return;
    }
    const int level = m_stencil.clip;
    // An inverted clip raises the whole window first, then lets the stencil's tree lower its own
    // pixels again. A null stencil thus hides nothing when inverted, and everything otherwise.
    if (inverted) {
        markRect(everywhere, +1);
        setStencil(level + 1, -1, alphaThreshold);
    } else {
        setStencil(level, +1, alphaThreshold);
    }
    const std::size_t firstQuad = m_quadCount;
    drawTree(stencil);
    // Taken after the tree is drawn, because drawing may move m_vertices.
    const auto drawn = std::span(m_vertices).subspan(4 * firstQuad, 4 * (m_quadCount - firstQuad));
    m_clips.push_back(inverted ? everywhere : boundsOf(drawn));
    setStencil(level + 1, 0, everyPixel);
}

void Painter::popClip()
{
    if (m_clipsInStencil > 0) {
        --m_clipsInStencil;
        return;
    }
    // The rectangle covers more than the stencil's shape. This relies on a quad touching just the
    // pixels that stand at its clip level, so that those never raised are left alone.
    markRect(m_clips.back(), -1);
    m_clips.pop_back();
    // Also ends the marking that markRect() leaves switched on; otherwise later quads would go on
    // lowering the stencil.
    setStencil(m_stencil.clip - 1, 0, everyPixel);
}

void Painter::markRect(const Rect& inWindow, int mark)
{
    setStencil(m_stencil.clip, mark, everyPixel);
    addRect(inWindow, {}, {});
}

void Painter::setStencil(int level, int mark, float alphaThreshold)
{
    m_stencil.clip = std::uint8_t(level);
    m_stencil.mark = std::int8_t(mark);
    m_stencil.alphaThreshold = alphaThreshold;
    m_batchIsOpen = false;
}
