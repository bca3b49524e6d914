/*
 * Draws a dark rectangle through an inverted clip node, so that whatever is in m_stencil becomes a
 * gap, and decides what a touch there means. Each hole exists twice, as a shape in m_stencil and
 * as an entry in m_holes, and the two must be added and cleared together. onTouchBegan looks at
 * the holes first, then at the masked area, and last treats the touch as outside.
 */
#include "Classes/Game/Component/ClippingGuideLayer.h"
#include "engine/node/Stage.h"
#include "engine/picture/Shapes.h"
#include "engine/picture/Sprite.h"
#include <algorithm>

ClippingGuideLayer::ClippingGuideLayer(const Rect& area) : m_area(area), m_stencil(make<ShapeNode>())
{
    auto* clipper = add(make<ClipNode>(m_stencil)); // on the origin, so that it shares the window's space
    clipper->setInverted(true);
    clipper->setAlphaThreshold(0.1f);
    m_childCreator.createColorRectNode(area, maskColor, clipper);
}

ClippingGuideLayer* ClippingGuideLayer::create() { return create({{0, 0}, stage::size()}); }

void ClippingGuideLayer::addVisibleRect(const Rect& rect)
{
    m_stencil->addRect(rect, {});
    m_holes.push_back({rect});
}

void ClippingGuideLayer::addVisibleSprite(const std::string& picture, Vec2 center, float scale, bool swallow,
                                          Function<void()> onTouch)
{
    const Node* shape = m_stencil->add(make<Sprite>(picture), {.at = center, .scale = scale});
    // The touch area is the box around the scaled picture, transparent corners included: 100 by 80
    // at scale 1.5 gives 150 by 120.
    m_holes.push_back({Rect::around(center, shape->getSize() * scale), swallow, std::move(onTouch)});
}

void ClippingGuideLayer::addVisibleScale9Sprite(const std::string& picture, Vec2 center, Size size, bool swallow,
                                                Function<void()> onTouch)
{
    m_stencil->add(make<NineSlice>(picture, size), {.at = center});
    m_holes.push_back({Rect::around(center, size), swallow, std::move(onTouch)});
}

void ClippingGuideLayer::clearVisibleRect()
{
    // Rectangles are drawn into the stencil itself while pictures are its children, so both calls
    // are needed to close all the gaps.
    m_stencil->clear();
    m_stencil->removeChildren();
    m_holes.clear();
}

bool ClippingGuideLayer::onTouchBegan(Touch& touch)
{
    const Vec2 point = touch.getLocation();
    // Where holes overlap, the one added first gets the touch.
    const auto found =
        std::ranges::find_if(m_holes, [&](const VisibleRect& hole) { return hole.rect.contains(point); });
    if (found != m_holes.end()) {
        const VisibleRect hole = *found; // a tutorial's functions clear the holes to show its next step
        m_onTouchHole();
        hole.onTouch();
        return hole.swallow;
    }
    if (m_area.contains(point)) {
        m_onTouchMask();
        return true;
    }
    // Out here the touch is not held back, even if it closes the layer.
    if (m_closeOnTouchOutside)
        runLeave(LEAVE_NONE);
    return false;
}
