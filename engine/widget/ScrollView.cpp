/*
 * Shows a part of a container through a clipping window and moves it up and down with the finger.
 * A drag begins once the finger has gone far enough: it cancels the presses of menus inside and
 * starts the "glide" timer. That timer measures the speed while the finger is down and afterwards
 * moves the container on until it is slow. Every movement goes through setOffset(), which keeps
 * the content within its limits.
 */
#include "engine/widget/ScrollView.h"
#include "engine/picture/Shapes.h"
#include "engine/widget/Button.h"
#include <algorithm>
#include <cmath>

namespace {

// Up to this distance from its landing a touch may still become a click on a button inside.
constexpr float dragDistance = 20;
constexpr float slowing = 4;       // a second: the speed falls by this many factors of e
constexpr float slowestGlide = 20; // points a second

class Container : public Node {
    void setOpacity(int opacity) override
    {
        Node::setOpacity(opacity);
        setChildrenOpacity(opacity);
    }
};

void cancelPresses(Node* node)
{
    if (auto* menu = dynamic_cast<Menu*>(node))
        return menu->cancelPress();
    for (Node* child : node->getChildren())
        cancelPresses(child);
}

} // namespace

ScrollView::ScrollView(Size window, Size content)
{
    setSize(window);
    auto* stencil = make<ShapeNode>();
    stencil->addRect({{}, window}, {});
    m_clip = add(make<ClipNode>(stencil));
    m_container = m_clip->add(make<Container>());
    setContentSize(content);

    // The finger is followed from above all that scrolls, which may swallow it; the view itself swallows from below.
    add(make<Node>(), {.z = std::numeric_limits<int>::max()})
        ->listenToTouches({
            .began =
                [this](Touch& touch) {
                    m_finger = &touch;
                    m_landing = touch.getLocation();
                    m_dragging = false;
                    // A touch also halts a list that is gliding: with no speed left, the timer
                    // ends itself after the finger has lifted.
                    m_speed = m_dragged = 0;
                    return true;
                },
            .moved = [this](Touch& touch) { onTouchMoved(touch); },
            .ended = [this](Touch& touch) { onTouchEnded(touch); },
            .cancelled = [this](Touch& touch) { onTouchEnded(touch); },
        });
    m_swallower = listenToTouches({.began = [] { return true; }});
}

void ScrollView::setOpacity(int opacity)
{
    Node::setOpacity(opacity);
    m_clip->setOpacity(opacity);
}

void ScrollView::setContainer(Node* container)
{
    // The new container takes over the content size of the old one, so it is read before that one
    // is removed.
    const Size content = m_container->getSize();
    m_container->removeSelf();
    m_container = m_clip->add(container, {.at = {0, 0}, .anchor = {0, 0}});
    setContentSize(content);
}

void ScrollView::setContentSize(Size size)
{
    m_container->setSize(size);
    setOffset(getOffset());
}

void ScrollView::setOffset(float y)
{
    // The offset at which the upper edges meet. A window of 400 with a content of 1000 gives -600,
    // so offsets run from -600 to 0. A content of 300 gives 100 for both limits, which pins it to
    // the top.
    const float top = getHeight() - m_container->getHeight();
    m_container->setY(std::clamp(y, top, std::max(top, 0.f)));
}

void ScrollView::showTop() { setOffset(getHeight() - m_container->getHeight()); }
void ScrollView::setSwallow(bool swallow) { m_swallower.setSwallow(swallow); }
bool ScrollView::admitsTouch(Vec2 worldPoint) const { return covers(worldPoint); }

void ScrollView::onTouchMoved(Touch& touch)
{
    if (m_finger != &touch || (!m_dragging && m_landing.distance(touch.getLocation()) <= dragDistance))
        return;
    // The first step counts from the landing, so the distance waited for is made up and the
    // content is not left behind the finger.
    const Vec2 from = m_dragging ? touch.getPreviousLocation() : m_landing;
    if (!std::exchange(m_dragging, true)) {
        cancelPresses(m_container);
        everyFrame("glide", [this](float dt) { glide(dt); });
    }
    const float way = toLocal(touch.getLocation()).y - toLocal(from).y;
    m_dragged += way;
    setOffset(getOffset() + way);
}

void ScrollView::onTouchEnded(Touch& touch)
{
    if (m_finger == &touch)
        m_finger = nullptr;
}

// Learns the finger's speed while it is down, and lets the list run out afterwards.
void ScrollView::glide(float dt)
{
    if (m_finger) {
        // The mean of the old speed and this frame's: 10 points in 0.02 seconds are 500 a second,
        // so from rest the speed becomes 250, then 375. When dt is 0, m_dragged is kept for the
        // next frame.
        m_speed = dt > 0 ? (m_speed + std::exchange(m_dragged, 0) / dt) / 2 : m_speed;
        return;
    }
    setOffset(getOffset() + m_speed * dt);
    // The exponential makes the slowing independent of the frame rate: after a quarter of a second
    // about 37% of the speed is left.
    m_speed *= std::exp(-slowing * dt);
    if (std::abs(m_speed) < slowestGlide)
        stopTimer("glide");
}
