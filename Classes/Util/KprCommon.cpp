/*
 * Holds independent helpers for random choice, colours, node layout and pictures. None keeps state
 * between calls. The node helpers change the nodes handed to them, and those that deal with size
 * read the scale along with it: shownWidth() takes the node's own, getNodeRealScale() that of its
 * parents too.
 */
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/RandUtil.h"
#include "engine/picture/Picture.h"
#include "engine/picture/RenderTarget.h"
#include "engine/picture/Sprite.h"
#include <algorithm>
#include <charconv>
#include <numeric>

namespace {

// Bounds the search for a point, since a cell may offer hardly any room away from its neighbours.
constexpr int scatterTries = 100;

// A place beyond the end, or a character that is no hex digit, counts as 0.
int hexDigitAt(std::string_view text, std::size_t at)
{
    int digit = 0;
    if (at < text.size())
        std::from_chars(&text[at], &text[at] + 1, digit, 16);
    return digit;
}

float shownWidth(const Node* node) { return node->getWidth() * node->getScaleX(); }

} // namespace

int KprCommon::getIndexFromVecWeight(const std::vector<int>& weights)
{
    // Summed in 64 bits, because many large weights could overflow an int.
    const std::int64_t total = std::accumulate(weights.begin(), weights.end(), std::int64_t(0));
    if (total <= 0)
        return 0;
    std::int64_t lot = RandUtil::randBelow(total);
    // With weights 2, 3 and 5, a lot of 4 becomes 2, then -1, and picks index 1. An entry of
    // weight 0 never takes the lot below zero and so is never picked.
    int index = 0;
    while ((lot -= weights[index]) >= 0) // ends within the list, because the lot is below the total
        ++index;
    return index;
}

Color3B KprCommon::convertToColor3B(std::string_view text)
{
    expect(text.size() == 6);
    // Two digits make a byte: "1C1C26" gives 28, 28 and 38.
    const auto byteAt = [text](int at) { return std::uint8_t(16 * hexDigitAt(text, at) + hexDigitAt(text, at + 1)); };
    return {byteAt(0), byteAt(2), byteAt(4)};
}

std::vector<Vec2> KprCommon::createRectPoints(int rows, int columns, const Rect& rect)
{
    std::vector<Vec2> points;
    if (rows <= 0 || columns <= 0)
        return points;

    const Size cell(rect.size.width / columns, rect.size.height / rows);
    // Half the shorter side of a cell: 100 by 50 cells keep neighbours more than 25 apart where
    // the tries allow it.
    const float spacing = std::min(cell.width, cell.height) / 2;
    for (int row = 0; row < rows; ++row) {
        for (int column = 0; column < columns; ++column) {
            const Vec2 corner = rect.origin + Vec2(column * cell.width, row * cell.height);
            Vec2 point = corner;
            // When every try fails, the last point is kept, so there is still one point for each
            // cell. A rectangle without area skips the search and yields the cell corners.
            for (int tries = 0; spacing > 0 && tries < scatterTries; ++tries) {
                point = corner + Vec2{RandUtil::randFloat(0, cell.width), RandUtil::randFloat(0, cell.height)};
                const bool nearLeft = column > 0 && point.distance(points.back()) <= spacing;
                // The current point is not in the list yet, so counting back by one row's length
                // finds the cell just below.
                const bool nearBelow = row > 0 && point.distance(points[points.size() - columns]) <= spacing;
                if (!nearLeft && !nearBelow)
                    break;
            }
            points.push_back(point);
        }
    }
    return points;
}

void KprCommon::changeAnchorPoint(Node* node, Vec2 anchor)
{
    const Vec2 shift = anchor - node->getAnchor();
    node->setAnchor(anchor);
    // The position says where the anchor is, so it moves along with it: on a node 100 wide, going
    // from 0 to 0.5 adds 50 to x.
    node->setPosition(node->getPosition() + Vec2(node->getWidth() * shift.x, node->getHeight() * shift.y));
}

// Multiplies the scales from the node up to the root; null gives 1.
float KprCommon::getNodeRealScale(const Node* node)
{
    float scale = 1;
    for (; node; node = node->getParent())
        scale *= node->getScale();
    return scale;
}

void KprCommon::changeParent(Node* node, Node* newParent)
{
    if (!newParent || newParent == node->getParent())
        return;

    // Leaving the old parent could drop the last reference, so one is held until the new parent
    // has the node.
    const Strong<Node> held = node;
    const Vec2 onScreen = node->getParent() ? node->getParent()->toWorld(node->getPosition()) : node->getPosition();
    // Place and scale must be measured before the node is removed, as both depend on the old
    // parents.
    const float ownScale = getNodeRealScale(node);
    const float parentScale = getNodeRealScale(newParent);
    const int z = node->getZ();
    node->removeSelf();
    newParent->add(node, {.z = z});
    // A parent scaled to nothing cannot be divided by; the node then keeps its own position and
    // scale.
    if (parentScale != 0) {
        node->setPosition(newParent->toLocal(onScreen));
        node->setScale(ownScale / parentScale);
    }
}

void KprCommon::adjustLineNodePoints(const std::vector<Node*>& nodes, const std::vector<float>& gaps, Vec2 center)
{
    expect(gaps.size() + 1 == nodes.size());
    // The last node has no gap after it.
    const auto stepAfter = [&](std::size_t i) {
        return shownWidth(nodes[i]) + (i + 1 < nodes.size() && i < gaps.size() ? gaps[i] : 0);
    };

    // Starts half the total width left of the center. Widths 40 and 60 with a gap of 10 around x =
    // 100 start at 45; with middle anchors the nodes stand at 65 and 125.
    float left = center.x;
    for (std::size_t i = 0; i < nodes.size(); ++i)
        left -= stepAfter(i) / 2;
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        nodes[i]->setPosition({left + nodes[i]->getAnchor().x * shownWidth(nodes[i]), center.y});
        left += stepAfter(i);
    }
}

Texture* KprCommon::graylightWithSprite(Sprite* sprite, bool bright, int amount)
{
    const int width = int(sprite->getWidth());
    const int height = int(sprite->getHeight());
    if (width <= 0 || height <= 0)
        return nullptr;

    auto* target = make<RenderTarget>(width, height);
    // The sprite is drawn from its lower left corner to fit the target, and then gets its own
    // anchor back.
    const Vec2 anchor = sprite->getAnchor();
    sprite->setAnchor({0, 0});
    target->draw(sprite);
    sprite->setAnchor(anchor);

    std::vector<std::uint8_t> pixels = target->read();
    for (std::size_t at = 0; at < pixels.size(); at += 4) {
        // Covers three of a pixel's four bytes, so alpha stays as it was.
        const std::span<std::uint8_t, 3> color(&pixels[at], 3);
        // The weights add up to 0.9, so grey comes out slightly darker: white becomes 229.
        const int gray = int(0.2 * color[0] + 0.4 * color[1] + 0.3 * color[2]);
        for (std::uint8_t& channel : color)
            channel = std::uint8_t(bright ? std::clamp(channel + amount, 0, 255) : gray);
    }
    return make<Texture>(pixels, width, height);
}

void KprCommon::printPoint(const char* name, Vec2 point)
{
    LogUtil::log("##%s_point(%.2f, %.2f)", name, point.x, point.y);
}

void KprCommon::printVecPoints(const std::vector<Vec2>& points)
{
    std::string text;
    for (const Vec2 point : points)
        text += QzStringUtil::format("Point(%d,%d),", int(point.x), int(point.y));
    LogUtil::log("vec_points:%s", text.c_str());
}
