/*
 * Redraws the pointer from an angle and a push ratio. stop() is the same redraw at ratio 0 and
 * then hides the node, so the last angle is kept.
 */
#include "Classes/Game/Game/Entity/Player/PlayerPointer.h"
#include "Classes/Base/BaseSprite.h"

PlayerPointer::PlayerPointer()
{
    m_circle = add(make<BaseNode>());
    for (const bool right : {false, true}) {
        auto* half =
            m_circle->add(BaseSprite::create("player_director_circle.png"), {.anchor = {right ? 0.f : 1.f, 0}});
        half->setFlipped(right, false);
        half->setVisible(false);
    }
    m_arrow = add(BaseSprite::create("player_director_pointer.png"), {.anchor = {0.5f, 1}});
    stop();
}

void PlayerPointer::updateInfo(float angle, float ratio)
{
    setVisible(true);
    m_lastAngle = angle;
    setRotation(rotationForHeading(angle));
    m_circle->setScale(1 + 0.2f * ratio);
    // A ratio of 0 puts it at 60, half a push at 150 and a full one at 240.
    m_arrow->setPosition({0, 60 + 180 * ratio});
    m_arrow->setScale(1, 1 + 0.5f * ratio);
    m_arrow->setOpacity(int((0.3f + 0.7f * ratio) * 255));
}

void PlayerPointer::stop()
{
    updateInfo(m_lastAngle, 0);
    setVisible(false);
}
