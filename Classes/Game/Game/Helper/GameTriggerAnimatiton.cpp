/*
 * Puts an idling figure on the map and waits for the mage to step into an area around it. The
 * contact runs the caller's first callback and the one-time animation, whose end runs the second
 * callback and then either returns the figure to idling or removes it.
 */
#include "Classes/Game/Game/Helper/GameTriggerAnimatiton.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"

GameTriggerAnimatiton* GameTriggerAnimatiton::show(const std::string& skeleton, const std::string& idleAnimation,
                                                   const std::string& triggerAnimation, Vec2 point,
                                                   Function<void()> onTrigger, Function<void()> onComplete)
{
    m_idleAnimation = idleAnimation;
    m_triggerAnimation = triggerAnimation;
    m_onTrigger = std::move(onTrigger);
    m_onComplete = std::move(onComplete);
    m_skeleton = add(BaseSkeletonAnimation::create(skeleton));
    m_skeleton->setRepeatAnimation(idleAnimation);
    if (MapParent* map = current::mapParent())
        map->addChildWithPoint(this, point);
    // Comes after the figure is placed, because the area is laid around getPosition() as it is at
    // this moment.
    createTrigger();
    return this;
}

void GameTriggerAnimatiton::createTrigger()
{
    // A figure 100 wide gets an area of 150 by 150, since only the width follows the skeleton.
    const Size area = {m_skeleton->getSkeletonSize().width + 50, 150};
    add(make<ContactPlayerChecker>([this] { onTriggerEvent(); }, Rect::around(getPosition(), area)));
}

void GameTriggerAnimatiton::createBlockPhysics()
{
    if (GameLayerBattleBase* room = current::mageRoom())
        room->createObstaclePhysics({0, -20}, {m_skeleton->getSkeletonSize().width, 50}, this);
}

void GameTriggerAnimatiton::onTriggerEvent()
{
    m_onTrigger();
    m_skeleton->setOnceAnimation(m_triggerAnimation, "", [this] {
        m_onComplete();
        // Read when the animation ends, so a change made by either callback still counts.
        if (m_keepStay)
            m_skeleton->setRepeatAnimation(m_idleAnimation);
        else
            removeSelfNextFrame();
    });
}
