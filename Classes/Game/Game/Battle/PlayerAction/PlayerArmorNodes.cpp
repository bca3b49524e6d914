/*
 * Changes the mage's armour by timers and by distance walked. Each show() stores the amount, hangs
 * the node into the room or on the mage and starts its clock; the ticks then check the state of
 * the battle before they touch the armour. The clocks run on outside of fighting, but those ticks
 * have no effect.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerArmorNodes.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/LogUtil.h"
#include "engine/core/Log.h"
#include <cmath>

namespace {

constexpr float lossInterval = 5;
constexpr float lossesUntilBare = 5;
constexpr float baseWalkingSpeed = 580;

bool isBattling() { return current::battle()->isBattling(); }

// An interval of 0 or less, or a missing battle room, leaves the node out of the scene, and it
// does not tick.
void tickInBattle(Node* node, float interval, Function<void(float)> tick)
{
    if (interval <= 0)
        return writeLog("Armour that would come every %g seconds is left out.", interval);
    if (GameLayerBattle* battle = current::battle())
        battle->add(node)->every(interval, "tick", std::move(tick));
}

} // namespace

void giveArmorWithHint(int amount, bool tips)
{
    // The number shown is the amount asked for, whatever the armour could still take.
    current::player()->addCurrentArmor(amount, tips);
    GameEffectHelper::showPlayerAddArmorHint(amount);
}

void PlayerAutoLoseArmor::show()
{
    // Fixed when shown, so later changes of the full armour do not alter it. A full armour of 13
    // gives 2.6 and so 3 for each loss.
    m_amount = int(std::lround(float(current::player()->getFullArmor()) / lossesUntilBare));
    current::mage()->add(this);
    every(lossInterval, "tick", [this] { updateLoseArmor(); });
}

void PlayerAutoLoseArmor::updateLoseArmor()
{
    if (!current::mage()->isDead() && isBattling())
        current::player()->subCurrentArmor(m_amount);
}

void PlayerAutoRecoverArmor::show(float interval, int amount)
{
    m_amount = amount;
    LogUtil::log("##PlayerAutoRecoverArmor _updateRecoverArmor:%d interval:%.2f", amount, interval);
    tickInBattle(this, interval, [this] { updateRecover(); });
}

void PlayerAutoRecoverArmor::updateRecover()
{
    if (isBattling())
        current::player()->addCurrentArmor(m_amount, false);
}

void PlayerHuifuhujia::show(int amount, float interval)
{
    m_amount = amount;
    tickInBattle(this, interval, [this] { updateRecoverArmor(); });
}

void PlayerHuifuhujia::updateRecoverArmor()
{
    if (isBattling())
        giveArmorWithHint(m_amount);
}

void PlayerSkillYidonghujia::show(float seconds, int amount)
{
    if (seconds <= 0)
        return writeLog("Armour that would come after %g seconds of walking is left out.", seconds);
    m_amount = amount;
    // Time is turned into distance, so a faster mage gets his armour sooner: 3 seconds make 1740,
    // which takes 2 seconds at a speed of 870.
    m_threshold = seconds * baseWalkingSpeed;
    current::battle()->add(this);
    startUpdates();
}

void PlayerSkillYidonghujia::update(float dt)
{
    // Standing still only pauses the count; what was walked before is kept.
    if (current::battle()->isEndBattle() || !current::battle()->getPlayerMoving())
        return;
    m_walked += dt * current::player()->getPlayerMoveVelocity();
    if (m_walked >= m_threshold)
        recoverArmor();
}

void PlayerSkillYidonghujia::recoverArmor()
{
    LogUtil::log("##PlayerSkillYidonghujia recoverArmor：%d", m_amount);
    // Starts from nothing again; distance beyond the threshold is not carried over.
    m_walked = 0;
    giveArmorWithHint(m_amount);
}
