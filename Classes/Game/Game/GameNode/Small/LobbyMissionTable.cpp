/*
 * Places the table in the mage's room, with an obstacle and a contact checker that starts the
 * opening. onTrigger runs at contact, before sound and animation; onOpened is handed to the
 * skeleton with the "open" animation. Without a room, show drops both callbacks unused.
 */
#include "Classes/Game/Game/GameNode/Small/LobbyMissionTable.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Service/AudioSer.h"

void LobbyMissionTable::show(Vec2 point, Function<void()> onTrigger, Function<void()> onOpened)
{
    GameLayerBattleBase* room = current::mageRoom();
    if (!room)
        return;
    m_onTrigger = std::move(onTrigger);
    m_onOpened = std::move(onOpened);
    room->getMapParent()->addChildWithPoint(this, point);
    room->createObstaclePhysics({0, -20}, {150, 50}, this);
    m_skeleton = add(BaseSkeletonAnimation::create("lobby_mission"));
    m_skeleton->setRepeatAnimation("stay");
    createTrigger();
}

void LobbyMissionTable::createTrigger()
{
    // The position is read here once, so the table must already lie at its point.
    add(make<ContactPlayerChecker>([this] { onTriggerEvent(); }, Rect::around(getPosition(), {250, 150})));
}

void LobbyMissionTable::onTriggerEvent()
{
    m_onTrigger();
    AudioSer::getInstance()->playEffect(EffectType::envelopeOpened);
    // onOpened may be empty, and then no following animation is named; onTrigger is called
    // unchecked and must be set.
    m_skeleton->setOnceAnimation("open", m_onOpened ? "after" : "", m_onOpened);
}
