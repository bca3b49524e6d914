/*
 * Builds shapes by stretching a picture to the wanted size or by laying coloured layers side by
 * side. The plain functions only build; the temporary ones put the result into the running scene
 * and may time its removal, and TestDraw adds it to a given node. Coordinates are those of
 * whatever parent the shape ends up in.
 */
#include "Classes/Util/GLShapeDrawer.h"
#include "engine/node/Layer.h"
#include "engine/node/Stage.h"
#include "engine/picture/Sprite.h"
#include <algorithm>

namespace {

constexpr Color3B red{255, 0, 0};
constexpr Color3B green{0, 255, 0};
constexpr Color3B black{0, 0, 0};
constexpr int topmost = std::numeric_limits<int>::max();

Sprite* makeStretched(std::string_view picture, Size size, Vec2 center, Color3B color)
{
    auto* sprite = make<Sprite>(picture);
    // Without a frame there is no size to divide by, so the scale is left alone.
    if (sprite->getFrame())
        sprite->setScale(size.width / sprite->getWidth(), size.height / sprite->getHeight());
    sprite->setPosition(center);
    sprite->setColor(color);
    return sprite;
}

template <class T>
T* showInScene(T* shape, bool removeLater, float seconds)
{
    // With no scene running, the shape still goes back to the caller, but has no parent.
    if (Scene* scene = stage::scene())
        scene->add(shape);
    if (removeLater)
        shape->run({wait(seconds), leave()});
    return shape;
}

} // namespace

// The picture is stretched along x and then turned about the middle of the line. From (0,0) to
// (30,40) it is 50 long and sits at (15,20). Opacity runs from 0 to 255.
Sprite* GLShapeDrawer::drawLine(Vec2 from, Vec2 to, Color3B color, float opacity, float width)
{
    Sprite* line = makeStretched("ui_line.png", {from.distance(to), width}, (from + to) / 2, color);
    line->setOpacity(int(std::clamp(opacity, 0.f, 255.f)));
    line->setRotation(-toDegrees((to - from).heading()));
    return line;
}

Node* GLShapeDrawer::drawRect(const Rect& rect, Color4B fill, float border, Color4B borderColor)
{
    auto* box = make<Node>();
    const auto addLayer = [&](Color4B color, Vec2 offset, Size size) {
        box->add(make<ColorLayer>(color, size), {.at = rect.origin + offset});
    };
    // The border lies inside the rectangle. For 100 by 60 with a border of 5, the sides are 5 by
    // 60, the bottom and top 90 by 5, and the fill 90 by 50. No two layers overlap, so a
    // translucent border looks the same at its corners.
    const Size inner(rect.size.width - 2 * border, rect.size.height - 2 * border);
    if (border > 0) {
        addLayer(borderColor, {0, 0}, {border, rect.size.height});
        addLayer(borderColor, {border, 0}, {inner.width, border});
        addLayer(borderColor, {border, border + inner.height}, {inner.width, border});
        addLayer(borderColor, {border + inner.width, 0}, {border, rect.size.height});
    }
    addLayer(fill, {border, border}, inner);
    return box;
}

Sprite* GLShapeDrawer::drawTempCircle(Vec2 center, float radius, bool removeLater)
{
    return showInScene(makeStretched("circle.png", {2 * radius, 2 * radius}, center, green), removeLater, 1);
}

Sprite* GLShapeDrawer::drawTempDot(Vec2 point, bool removeLater) { return drawTempCircle(point, 25, removeLater); }

Sprite* GLShapeDrawer::drawTempLine(Vec2 from, Vec2 to, bool removeLater, int kind)
{
    const Color3B color = kind == 1 ? red : kind == 2 ? green : black;
    return showInScene(drawLine(from, to, color, 255, 10), removeLater, 0.5f);
}

Node* GLShapeDrawer::drawTempRect(const Rect& rect, bool removeLater)
{
    // The fill has no alpha, so only the green frame shows.
    return showInScene(drawRect(rect, {0, 0, 0, 0}, 5, {0, 255, 0, 255}), removeLater, 0.5f);
}

void TestDraw::drawRect(Node* node, const Rect& rect, Color4B color)
{
    // Without a border no strips are made, and the empty border colour goes unused.
    node->add(GLShapeDrawer::drawRect(rect, color, 0, {}), {.z = topmost});
}

void TestDraw::drawLine(Node* node, Vec2 from, Vec2 to, Color3B color)
{
    node->add(GLShapeDrawer::drawLine(from, to, color, 255, 5), {.z = topmost});
}
