/*
 * Handlers that change the mage directly: HP and armour through the player data, and attack,
 * speed, crits and side streams through the barrage config. The config is given a price to spend
 * and not a finished bonus. The four growing artifacts only store a step and a cap here; the gain
 * itself comes later, out of hits and kills.
 */
#include "Classes/Game/Game/Battle/Helper/Artifact/ArtifactHandlers.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"

namespace {

PlayerBarrageConfig* arrows() { return current::player()->getPlayerBarrageConfig(); }
// HP and armour turn the real price into points on curves of their own, so one price gives raiseHP
// and raiseArmor different amounts.
int hpOf(const ArtifactDetails& details) { return NumericalHelper::getHPWithPrice(details.getRealValuePrice()); }
int armorOf(const ArtifactDetails& details) { return NumericalHelper::getArmorWithPrice(details.getRealValuePrice()); }

// Both values are set and not added, so a second grant replaces the step and the cap instead of
// raising them.
void setGrowth(PDType step, float eachTime, PDType cap, int atMost)
{
    PlayerDataRe::getInstance()->setBasePDTypeValue(step, eachTime);
    PlayerDataRe::getInstance()->setBasePDTypeValue(cap, float(atMost));
}

} // namespace

namespace onArtifact {

void raiseHP(const ArtifactDetails& details) { current::player()->addHPCountValue(hpOf(details), true); }
void raiseArmor(const ArtifactDetails& details) { current::player()->addBaseArmorCountValue(armorOf(details), true); }
void healFully(const ArtifactDetails&) { current::player()->recoverFullHP(true); }
// The loss is value1 in points, independent of the price. damageForHp runs this after its damage
// bonus.
void loseHP(const ArtifactDetails& details) { current::player()->subHPCountValue(details.value1); }

// Attack alone is bought with the real price; the others leave the row's multiplier to their description.
void buyAttack(const ArtifactDetails& details) { arrows()->addPersistentAttackingCost(details.getRealValuePrice()); }

void buyAttackSpeed(const ArtifactDetails& details)
{
    arrows()->addPersistentAttackSpeedCost(details.config.valuePrice);
}

void buyAttackAndSpeed(const ArtifactDetails& details)
{
    // The price is split evenly and the division drops the remainder: 75 buys attack for 37 and
    // speed for 37.
    const int half = details.config.valuePrice / 2;
    arrows()->addPersistentAttackingCost(float(half));
    arrows()->addPersistentAttackSpeedCost(half);
}

void buyCritChance(const ArtifactDetails& details) { arrows()->addPersistentCritChanceCost(details.config.valuePrice); }
void buyCritDamage(const ArtifactDetails& details) { arrows()->addPersistentCritTimeCost(details.config.valuePrice); }

void buyCritChanceAndDamage(const ArtifactDetails& details)
{
    // Split as in buyAttackAndSpeed, so an odd price loses 1 here too.
    const int half = details.config.valuePrice / 2;
    arrows()->addPersistentCritChanceCost(half);
    arrows()->addPersistentCritTimeCost(half);
}

void buySideStreams(const ArtifactDetails& details) { arrows()->addPersistentBarrageCost(details.config.valuePrice); }

// These four gather something during the run. A resumed run takes it back from the statistics, and only after the cap
// is set, or it would get nothing.

void growArmorFromHits(const ArtifactDetails& details)
{
    // value1 is the step, while the price decides the cap.
    setGrowth(PDTypeArmorLoseGain, float(details.value1), PDTypeArmorLoseGainMax, armorOf(details));
    if (details.restored)
        current::player()->recoverAilunArmorCount();
}

void growHPFromHits(const ArtifactDetails& details)
{
    setGrowth(PDTypeHPLoseGain, float(details.value1), PDTypeHPLoseGainMax, hpOf(details));
    if (details.restored)
        current::player()->recoverLunaHPCount();
}

void growAttackFromKills(const ArtifactDetails& details)
{
    // The roles are swapped against the two above: the price is the step and value1 sets the cap,
    // doubled. A value1 of 50 caps the cost at 100.
    setGrowth(PDTypeKillDilunATK, details.getRealValuePrice(), PDTypeDilunATKCostMax, 2 * details.value1);
    if (details.restored)
        arrows()->addDilunATKCost(current::statistics().getDilunAttackingAdditionPrice());
}

void growAttackUntilHit(const ArtifactDetails& details)
{
    // The same numbers as growAttackFromKills but under a separate pair of values, so both
    // artifacts can grow side by side.
    setGrowth(PDTypeKillNiluATK, details.getRealValuePrice(), PDTypeNiluATKCostMax, 2 * details.value1);
    if (details.restored)
        arrows()->addNiluATKCost(current::statistics().getNiluAttackingAdditionPrice());
}

} // namespace onArtifact
