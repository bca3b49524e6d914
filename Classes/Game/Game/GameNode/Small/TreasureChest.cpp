/*
 * Runs a chest through dropping, waiting and opening, where the end of one step starts the next.
 * The stored callbacks frame the "open" animation: m_onOpen runs before it is set, m_onOpened from
 * its callback, and then the chest removes itself.
 */
#include "Classes/Game/Game/GameNode/Small/TreasureChest.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/Effect/FireworkEffect.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Service/AudioSer.h"

TreasureChest* TreasureChest::show(bool boss, Vec2 point, Function<void()> onOpen, Function<void()> onOpened)
{
    GameLayerBattleBase* room = current::mageRoom();
    // Without a room neither callback is stored, so neither will run; the unplaced chest is still
    // returned.
    if (!room)
        return this;
    m_boss = boss;
    m_onOpen = std::move(onOpen);
    m_onOpened = std::move(onOpened);
    room->getMapParent()->addChildWithPoint(this, point);
    room->createObstaclePhysics({0, 0}, {100, 50}, this);
    m_skeleton = add(BaseSkeletonAnimation::create(boss ? "chest_boss" : "chest_elite", 1.2f));
    runAppearAction();
    return this;
}

void TreasureChest::runAppearAction()
{
    // The checker is added only in the callback of "drop", so the chest can't be opened while it
    // falls.
    m_skeleton->setOnceAnimation("drop", "", [this] {
        add(make<ContactPlayerChecker>(
            getPosition(), [this] { open(); }, 100));
    });
}

void TreasureChest::open()
{
    AudioSer::getInstance()->playEffect(EffectType::chestOpens);
    m_onOpen();
    m_skeleton->setOnceAnimation("open", "", [this] {
        m_onOpened();
        removeSelfWithDelay(0.1f);
    });
    // The delay counts from the start of the opening, not from its end. The burst sits 80 up on a
    // boss chest and 60 on an elite one.
    runFuncActionWithDelay([this] { add(make<FireworkEffect>(), {.at = {0, m_boss ? 80.f : 60.f}}); }, 0.1f);
}
