/*
 * Keeps rectangles, circles and lines as coloured quads and draws them through the node's world
 * matrix. They pile up until clear(), and draw() fades copies of their colours, so the stored ones
 * stay as given. ClipNode instead limits its subtree to a stencil.
 */
#include "engine/picture/Shapes.h"
#include "engine/picture/Painter.h"

void ShapeNode::addRect(const Rect& rect, Color4B color)
{
    m_quads.push_back(
        {{rect.origin, {rect.maxX(), rect.minY()}, {rect.maxX(), rect.maxY()}, {rect.minX(), rect.maxY()}}, color});
}

void ShapeNode::addCircle(Vec2 center, float radius, Color4B color, int segments)
{
    // Each quad spans two segments from the centre. Past the last segment the angle falls back to
    // 0, which closes the rim exactly: with 5 segments the last quad takes rim points 4, 5 and 6,
    // of which the latter two coincide.
    const auto onRim = [&](int i) {
        return center + Vec2::polar(i < segments ? 2 * pi * float(i) / float(segments) : 0, radius);
    };
    for (int i = 0; i < segments; i += 2)
        m_quads.push_back({{center, onRim(i), onRim(i + 1), onRim(i + 2)}, color});
}

void ShapeNode::addLine(Vec2 from, Vec2 to, Color4B color, float width)
{
    const Vec2 along = (to - from).normalized() * (width / 2);
    const Vec2 aside = {-along.y, along.x};
    m_quads.push_back({{from - aside, to - aside, to + aside, from + aside}, color});
}

void ShapeNode::clear() { m_quads.clear(); }

void ShapeNode::draw(Painter& painter)
{
    const Matrix& world = getWorldMatrix();
    for (const Quad& quad : m_quads) {
        const Color4B color = premultiplied(faded(quad.color, getOpacity()));
        Vertex corners[4];
        for (int i = 0; i < 4; ++i)
            corners[i] = {.place = world.apply(quad.corners[i]), .color = color};
        painter.addQuad(corners, nullptr, nullptr, Blend::normal);
    }
}

ClipNode::ClipNode(Node* stencil) { setStencil(stencil); }

void ClipNode::setOpacity(int opacity)
{
    // Replaces whatever opacity the present children had.
    Node::setOpacity(opacity);
    for (Node* child : getChildren())
        child->setOpacity(opacity);
}

void ClipNode::drawTree(Painter& painter)
{
    painter.pushClip(getStencil(), m_inverted, m_alphaThreshold);
    Node::drawTree(painter);
    painter.popClip();
}
