/*
 * Handlers for artifacts that act inside battles. Granting one changes nothing at once: it only
 * registers a function with BattleDataMgr, which the later battles run as they begin. The numbers
 * of the row are captured at the grant, whereas the battle, the map and the mage are looked up
 * when the function runs, because each battle has its own.
 */
#include "Classes/Game/Game/Battle/Helper/Artifact/ArtifactHandlers.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerAbsorb.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerArmorNodes.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerWanouxia.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Main/BattleDataMgr.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/LogUtil.h"
#include <cmath>

namespace {

// The function outlives the grant and the artifact's row: it takes its numbers along by value.
void atEachBattleStart(Function<void()> function)
{
    BattleDataMgr::getInstance()->pushArtifactBattleStartFunc(std::move(function));
}

int shareOfFullArmor(int percent)
{
    // Rounds to the nearest point: 15 percent of a full armour of 250 is 37.5 and gives 38.
    return int(std::lround(float(current::player()->getFullArmor()) * (float(percent) * 0.01f)));
}

} // namespace

namespace onArtifact {

void poisonAura(const ArtifactDetails& details)
{
    // A quarter of the plain price, as these layers come again and again.
    const int layers = GameNumberalHelper::calPoisonLayerWithPrice(float(details.config.valuePrice) * 0.25f, 1);
    LogUtil::log("持续每秒毒层:%d", layers);
    atEachBattleStart([layers] { current::battle()->add(make<PlayerWanouxia>(layers)); });
}

void leakArmor(const ArtifactDetails&)
{
    atEachBattleStart([] { make<PlayerAutoLoseArmor>()->show(); });
}

void showAbsorbArea(const ArtifactDetails&)
{
    atEachBattleStart([] { current::mapParent()->add(make<PlayerAbsorbArea>(), {.z = mapZ::movingShadows}); });
}

void armorByWalking(const ArtifactDetails& details)
{
    // The share is worked out at the battle's start, so armour raised since the grant counts, but
    // a change during the battle does not.
    atEachBattleStart([seconds = float(details.value1), percent = details.value2] {
        make<PlayerSkillYidonghujia>()->show(seconds, shareOfFullArmor(percent));
    });
}

void armorByTime(const ArtifactDetails& details)
{
    atEachBattleStart([seconds = float(details.value1), percent = details.value2] {
        make<PlayerHuifuhujia>()->show(shareOfFullArmor(percent), seconds);
    });
}

void armorByShots(const ArtifactDetails& details)
{
    // Here the share is worked out inside the inner function, anew at each payout, so it follows
    // the full armour even during the battle.
    atEachBattleStart([shots = details.value1, percent = details.value2] {
        current::battle()->getPlayerSkillManager()->pushAttackCountAction(
            [percent] { giveArmorWithHint(shareOfFullArmor(percent)); }, shots);
    });
}

void shieldByTime(const ArtifactDetails& details)
{
    // value1 is the time between two shields and value2 how long each one lasts.
    atEachBattleStart([period = float(details.value1), seconds = float(details.value2)] {
        current::battle()->getPlayerSkillManager()->pushTimeCountAction(
            [seconds] { current::mage()->turnInvincible(seconds, true); }, period);
    });
}

} // namespace onArtifact
