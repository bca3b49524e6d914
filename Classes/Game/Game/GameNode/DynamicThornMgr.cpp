/*
 * Drives all registered thorns from one endless loop on this node. Each turn passes through
 * setRisen, which gives the same motion and physics state to every thorn.
 */
#include "Classes/Game/Game/GameNode/DynamicThornMgr.h"
#include "Classes/Game/Game/Entity/BaseObstacle.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Util/KprCommon.h"

namespace {

constexpr float secondsDown = 2;
constexpr float secondsUp = 2;

} // namespace

void DynamicThornMgr::pushDynamicThorn(DynamicThorn* thorn)
{
    m_thorns.emplace_back(thorn);
    KprCommon::changeAnchorPoint(thorn, {0.5f, 0}); // its pictures grow upward
}

void DynamicThornMgr::startThornAction()
{
    stopActions();
    run(forever({
        wait(secondsDown),
        call([this] { thornsAppear(); }),
        wait(secondsUp),
        call([this] { thornsDisappear(); }),
    }));
}

void DynamicThornMgr::thornsAppear()
{
    // Without a battle room the thorns rise each round; with one, only while it is battling.
    if (const GameLayerBattle* battle = current::battle(); !battle || battle->isBattling())
        setRisen(true);
}

void DynamicThornMgr::thornsDisappear()
{
    // After a skipped rise the thorns are down already, and the sinking motion would play again
    // for nothing.
    if (m_risen)
        setRisen(false);
}

void DynamicThornMgr::setRisen(bool risen)
{
    m_risen = risen;
    const Action motion =
        AnimationSer::getInstance()->getAnimate(risen ? AnimType::thornsRising : AnimType::thornsSinking);
    for (DynamicThorn* thorn : m_thorns) {
        // The list holds weak pointers, so a destroyed thorn reads as null.
        if (!thorn)
            continue;
        thorn->run(motion);
        thorn->setPhysicsEnable(risen);
    }
}
