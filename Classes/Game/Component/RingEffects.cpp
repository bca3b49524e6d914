/*
 * Draws rings in two ways. The hollow kinds show one picture through an inverted clip, so the
 * picture and the hole are separate nodes that can be scaled by separate actions. The other kind
 * stacks ready ring pictures and spreads them without a clip. In each case the last step of an
 * action takes the effect away.
 */
#include "Classes/Game/Component/RingEffects.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/Caches.h"
#include "engine/picture/Shapes.h"

HollowCircle::HollowCircle(const std::string& picture, float radius, float holeRadius)
{
    auto* hole = make<ShapeNode>();
    hole->addCircle({0, 0}, holeRadius, {}, 20);
    m_hole = hole;

    auto* clipper = add(make<ClipNode>(hole));
    clipper->setInverted(true);
    m_circle = clipper->add(BaseSprite::create(picture));
    m_circle->setScale(scaleForWidth(m_circle, 2 * radius));
}

void HollowCircle::setColor(Color3B color)
{
    BaseNode::setColor(color);
    m_circle->setColor(color);
}

void CircleToRing::runDisappearAction()
{
    // The full scale has to be read before it is set to 0, as it is the goal of the growth. The
    // action runs on the hole but removes the whole node.
    const float scale = m_hole->getScale();
    m_hole->setScale(0);
    m_hole->run({scaleTo(0.25f, scale), call({this, &Node::removeSelf})});
}

RingNode::RingNode(float radius, float thickness)
    : HollowCircle("circle.png", radius, radius - thickness), m_radius(radius), m_thickness(thickness)
{
}

void RingNode::runRadiusAction(float seconds, float fromRadius, float toRadius, bool fadeAndRemove)
{
    const auto grow = [seconds](Node* node, float from, float to) {
        node->stopActions();
        node->setScale(from);
        node->run(easeOut(2, scaleTo(seconds, to)));
    };
    grow(m_circle, scaleForWidth(m_circle, 2 * fromRadius), scaleForWidth(m_circle, 2 * toRadius));
    // Scales are relative to the hole as built. With radius 50 and thickness 10 it was built at
    // 40, so growing to 90 asks for (90 - 10) / 40 = 2: a hole of 80 in a disc of 90. A ring as
    // thick as its radius has no hole, and the test avoids dividing by 0.
    if (const float hole = m_radius - m_thickness; hole > 0)
        grow(m_hole, (fromRadius - m_thickness) / hole, (toRadius - m_thickness) / hole);
    // Has to follow grow(), whose stopActions() would end the fade.
    if (fadeAndRemove)
        m_circle->run({fadeTo(seconds / 2, 250), fadeOut(seconds / 2), call({this, &Node::removeSelf})});
}

EfficientCircleToRing::EfficientCircleToRing(Color3B color, float radius)
{
    constexpr int rings = 15;
    constexpr float seconds = 0.3f;
    static const std::string picture = "bullet_blast_ring.png";
    for (int i = 0; i < rings; ++i) {
        // For radius 50 the rings start between 50 and 2, evenly spaced. Each covers three
        // quarters of its way to the rim, so the smallest ends at 0.5 + 37.5 = 38.
        const float from = radius - i * (radius - 2) / (rings - 1);
        const float to = 0.25f * from + 0.75f * radius;
        BaseSprite* ring = add(SpriteCacheMgr::getInstance()->getResetSprite(picture));
        ring->setScale(scaleForWidth(ring, 2 * from));
        ring->setColor(color);
        ring->run({scaleTo(seconds, scaleForWidth(ring, 2 * to)), leave()});
    }
    run({wait(seconds), leave()});
}
