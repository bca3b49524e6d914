/*
 * Maps each ArtifactType to the function that runs when the artifact is granted. Simple effects
 * are put together at compile time from an amount, which turns the details into a number, and an
 * action, which adds, sets or scales one run value by it. Effects that need more are named
 * handlers from onArtifact, and inTurn joins several into one row. Since the parts are template
 * arguments, each row ends up as a plain function pointer without state. findArtifactHandler
 * searches the table, and its caller passes the details to what it gets.
 */
#include "Classes/Game/Game/Battle/Helper/Artifact/ArtifactHandlers.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>
#include <array>

namespace {

using Details = const ArtifactDetails&;
using Amount = float (*)(Details);

// How much: by the price on one of the curves, by the row's own number, or the same for every row.
float finalRatio(Details d) { return NumericalHelper::getFinalHurtUpRatio(d.getRealValuePrice()); }
// The missile, orb, bomb and elf artifacts go by this curve, while the gems raise the same damage
// values by finalRatio. Equal prices therefore need not give equal amounts.
float groupRatio(Details d) { return NumericalHelper::getCommonStrategyUpRatio(d.getRealValuePrice()); }
float critChance(Details d) { return NumericalHelper::getCritChanceUpRatio(d.getRealValuePrice()); }
float freezeChance(Details d) { return NumericalHelper::getFrozenChanceUpRatio(d.getRealValuePrice()); }
float secondsCut(Details d) { return float(NumericalHelper::getReduceTCTime(d.getRealValuePrice())); }
float armorPoints(Details d) { return float(NumericalHelper::getArmorWithPrice(d.getRealValuePrice())); }
// The row's number is taken as it stands, for counts, HP and coins; rows that hold a percentage
// use ratio1 instead.
float value1(Details d) { return float(d.value1); }
float ratio1(Details d) { return d.valueRatio1; }
// A factor for scales, not a sum for adds: a value1 of 20 gives 0.8, which shortens an interval by
// a fifth.
float allButRatio1(Details d) { return 1 - d.valueRatio1; }
// Starts from the row's plain price and not from the real one as the curves above do: a price of
// 100 gives 1800.
float runeMissileHurt(Details d) { return float(d.config.valuePrice * 6 * 3); }

float poisonLayers(Details d)
{
    // Half of the plain price goes into the layers, twice the share that poisonAura spends on its
    // own.
    const int layers = GameNumberalHelper::calPoisonLayerWithPrice(float(d.config.valuePrice) * 0.5f, 1);
    LogUtil::log("弹道加毒:%d", layers);
    return float(layers);
}

// Wraps a constant as an Amount, so that it fits where the actions expect a function. The details
// are ignored, and every row that uses it gets the same number.
template <int amount>
float exactly(Details)
{
    return amount;
}

template <int hundredths>
float percent(Details)
{
    // Whole hundredths keep the template argument an int: percent<25> adds 0.25, and percent<100>
    // adds 1.
    return hundredths / 100.f;
}

// What is done with it. All of these write the run's values, which a room copies when it starts.
template <PDType value, Amount amount>
void adds(Details d)
{
    // Sums up with what other artifacts gave. A value that several rows feed needs this one:
    // damageUp1 and damageUp2 both raise PDTypeHurtUp, and with sets the later grant would wipe
    // out the earlier.
    PlayerDataRe::getInstance()->addBasePDTypeValue(value, amount(d));
}

template <PDType value, Amount amount>
void sets(Details d)
{
    // Replaces whatever the value held, so granting the same row twice leaves the same result as
    // granting it once.
    PlayerDataRe::getInstance()->setBasePDTypeValue(value, amount(d));
}

template <PDType value, Amount factor>
void scales(Details d)
{
    // Multiplies what the run holds at this moment. Two grants compound, so doubles applied twice
    // gives four times the value, and a value of 0 stays 0. The result also depends on what was
    // added before it.
    PlayerDataRe::getInstance()->setBasePDTypeValue(value, runValue(value) * factor(d));
}

// Flags are run values too, with 1 for on. Setting rather than adding keeps them at 1 however
// often they are granted.
template <PDType value>
constexpr ArtifactHandler turnsOn = sets<value, exactly<1>>;

// Needs a starting value above 0 to have an effect, as it goes through scales.
template <PDType value>
constexpr ArtifactHandler doubles = scales<value, exactly<2>>;

// The skill is a template argument because a handler receives nothing but the details; the row has
// to carry it in its type.
template <SkillType skill>
void lends(Details)
{
    current::player()->pushArtifactSkill(skill);
}

// Binds the number of pips, since rollDie takes two arguments and a handler only one.
template <int pips>
void rolls(Details d)
{
    onArtifact::rollDie(d, pips);
}

// The fold over the comma operator runs the handlers strictly from left to right. Rows rely on
// this: hpUpAndFullHeal raises the HP before it heals, and the orb rows write the run's value
// before rebuildOrbs makes the orbs from it.
template <ArtifactHandler... handlers>
void inTurn(Details d)
{
    (handlers(d), ...);
}

// A real function instead of null, because a null from findArtifactHandler means that the number
// is no artifact.
void nothing(Details) {}

void hurtByCoins(Details d)
{
    // value1 is the divisor below. A row with 0 or less is logged and leaves PDTypeCoinHurtUp as
    // it was.
    if (d.value1 <= 0)
        return LogUtil::logError("%s: value1 must be above 0", d.config.name.c_str());
    // A larger value1 makes each coin count for less: 1 gives 0.01, and 5 gives 0.002.
    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeCoinHurtUp, float(0.01 / d.value1));
}

// The type is the key of the search, so rows can stand in any order and are grouped by subject.
struct Row {
    ArtifactType type;
    ArtifactHandler handler;
};

using namespace onArtifact;
using enum ArtifactType;

// To add an artifact, extend the enum and its count along with this table, or the check below
// stops the build. The table is constexpr, so handlers must be known at compile time: plain
// functions or template instances, not lambdas that capture something.
constexpr Row rows[] = {
    // Damage
    {damageUp1, adds<PDTypeHurtUp, finalRatio>},
    {damageUp2, adds<PDTypeHurtUp, finalRatio>},
    {damageForHp, inTurn<adds<PDTypeHurtUp, finalRatio>, loseHP>},
    {damageAtFullHp, sets<PDTypeFullHPHurtUp, finalRatio>},
    {damageAtLowHp, sets<PDTypeLowHPHurtUp, finalRatio>},
    {damageFromMixedElements, sets<PDTypeDiffAttributeHurtUp, finalRatio>},
    {damageFromSameElement, sets<PDTypeSameAttributeHurtUp, finalRatio>},
    {damageFromCoins, hurtByCoins},

    // HP and armour
    {hpUp1, raiseHP},
    {hpUp2, raiseHP},
    {armorUp1, raiseArmor},
    {armorUp2, raiseArmor},
    {hpAndArmorUp, inTurn<raiseHP, raiseArmor>},
    {attackArmorAndHpUp, inTurn<raiseHP, raiseArmor, buyAttack>},
    {fullHeal, healFully},
    {hpUpAndFullHeal, inTurn<raiseHP, healFully>},
    {maxArmorFromHits, growArmorFromHits},
    {maxHpFromHits, growHPFromHits},
    {healInBar, adds<PDTypeBarRecoverHP, value1>},
    {healBeforeBoss, sets<PDTypeBossRecoverHP, value1>},
    {healAfterBattle, sets<PDTypePassRecoverHP, value1>},
    {healOnCrit, sets<PDTypeCritRecoverHP, value1>},
    {heartChanceUp, adds<PDTypeDropHPChance, ratio1>},
    {healingUp, adds<PDTypeDropHPValue, percent<100>>},
    {drainArmor, leakArmor},
    {sportsHeadphones, armorByWalking},
    {aloeBranch, armorByTime},
    {smallBattery, armorByShots},

    // Staying alive
    {moveSpeedUp, adds<PDTypeMoveSpeed, ratio1>},
    {dodgeAtLowHp, sets<PDTypeLowHPDodgeRate, ratio1>},
    {tinyHitBox, turnsOn<PDTypeSmallHitArea>},
    {turtleShell, shieldByTime},
    {reviveOnce, addRevive},

    // Magic arrows
    {attackSpeedUp, buyAttackSpeed},
    {damageAndAttackSpeedUp, buyAttackAndSpeed},
    {attackFromKills1, growAttackFromKills},
    {attackFromKills2, growAttackUntilHit},
    {strongerStreams, buySideStreams},
    {critChanceUp, buyCritChance},
    {critDamageUp, buyCritDamage},
    {greatCrit, buyCritDamage},
    {critChanceAndDamageUp, buyCritChanceAndDamage},
    {critOnBurning, adds<PDTypeBurningCritChance, critChance>},
    {critOnFrozen, adds<PDTypeFrozenCritChance, critChance>},
    {critOnPoisoned, adds<PDTypePoisonedCritChance, critChance>},
    {everyThirdShotCrits, sets<PDTypeSureCritInterval, value1>},
    {oneKillChance, sets<PDTypeOneKillChance, ratio1>},
    {poisonStreams, sets<PDTypeBulletPoison, poisonLayers>},
    {narrowStreams, turnsOn<PDTypeBarrageInOne>},
    {upgradeStreams, turnsOn<PDTypeBarrageRankUp>},
    {allMainStreams, turnsOn<PDTypeAllMainBarrage>},
    {ignoreObstacles, turnsOn<PDTypeBulletIgnoreObstacle>},

    // Missiles
    {missileDamageUp, adds<PDTypeMissileHurtUp, groupRatio>},
    {missileDamageFromStreams, adds<PDTypeBulletMissileHurtUp, groupRatio>},
    {missileRateUp, adds<PDTypeMissileFrequency, groupRatio>},
    {missileSpeedUp, adds<PDTypeMissileSpeed, ratio1>},
    {extraMissile, sets<PDTypeMissileAddCount, value1>},
    {surerMissiles, doubles<PDTypeMissileFollowTime>},
    {missilesSeekWeakest, turnsOn<PDTypeMissileLowHPFirst>},

    // Orbs
    {orbDamageUp, adds<PDTypeRingHurtUp, groupRatio>},
    {orbSizeUp, inTurn<adds<PDTypeRotationBallSize, ratio1>, rebuildOrbs>},
    {orbSpeedUp, inTurn<adds<PDTypeRotationCircleSpeed, groupRatio>, rebuildOrbs>},
    {orbitSpeedUp, inTurn<adds<PDTypeRotationBallSpeed, groupRatio>, rebuildOrbs>},
    {extraOrb, inTurn<turnsOn<PDTypeRotationBallAddOne>, rebuildOrbs>},
    {orbsLeaveOrbit, turnsOn<PDTypeRotationBallLeave>},
    {widerOrbit, turnsOn<PDTypeRotationCircleWide>},
    {streamsToOrbs, adds<PDTypeBulletToRing, groupRatio>},
    {attackFromOrbs, adds<PDTypeRingBarrageUp, finalRatio>},
    {armorFromOrbs, sets<PDTypeRingArmor, armorPoints>},

    // Runes
    {shorterCooldown, adds<PDTypeTimeCountCut, secondsCut>},
    {fasterRunes, adds<PDTypeTimeCountCut, secondsCut>},
    {cooldownAtFullHp, adds<PDTypeFullHPTimeCountCut, secondsCut>},
    {cooldownAtLowHp, adds<PDTypeLowHPTimeCountCut, secondsCut>},
    {recastChance, sets<PDTypeSkillRecastChance, finalRatio>},
    {runesFromKills, sets<PDTypeKillCreateRune, finalRatio>},
    {runeAtBattleStart, turnsOn<PDTypeRuneInBattle>},
    {lastingRunes, turnsOn<PDTypeRuneKeep>},
    {runesToCoins, turnsOn<PDTypeRuneToCoin>},
    {runeMissiles, inTurn<turnsOn<PDTypeRuneMissile>, sets<PDTypeRuneMissileHurt, runeMissileHurt>>},
    {runeMagnet, inTurn<adds<PDTypeRuneAbsorbRange, exactly<200>>, showAbsorbArea>},

    // Bombs
    {steelBall, adds<PDTypeBombHurtUp, groupRatio>},
    {chewingGum, adds<PDTypeSkillTimeDivisor, groupRatio>},
    {strongerBombs, adds<PDTypeBombSkillUp, percent<25>>},
    {cologne, turnsOn<PDTypeBombAttEffect>},

    // Elves
    {poppingCandy, adds<PDTypeElfHurtUp, groupRatio>},
    {metronome, adds<PDTypeElfHurtFrequency, groupRatio>},
    {horn, adds<PDTypeElfCritChance, percent<20>>},
    {bowlingBall, adds<PDTypeElfCritTime, percent<100>>},
    {whistle, turnsOn<PDTypeElfFollowAim>},
    {slingshot, turnsOn<PDTypeElfShoot>},
    {magnifier, adds<PDTypeSameTargetHurtUp, finalRatio>},

    // Elements
    {fireDamageUp, adds<PDTypeFireHurtUp, finalRatio>},
    {moreBurns, adds<PDTypeFireHurtTimes, value1>},
    {greatBurns, adds<PDTypeFireHurtTimes, value1>},
    {fireNecklace, lends<SkillType::fireNecklace>},
    {iceDamageUp, adds<PDTypeIceHurtUp, finalRatio>},
    {freezeChanceUp, adds<PDTypeIceChanceUp, freezeChance>},
    {greatFreezeChance, adds<PDTypeIceChanceUp, freezeChance>},
    {iceNecklace, lends<SkillType::iceNecklace>},
    {thunderDamageUp, adds<PDTypeThunderHurtUp, finalRatio>},
    {greatChainRange, doubles<PDTypeLightningDistance>},
    {thunderNecklace, lends<SkillType::thunderNecklace>},
    {darkDamageUp, adds<PDTypeDarkHurtUp, finalRatio>},
    {greatDarkDamage, adds<PDTypeDarkHurtUp, finalRatio>},
    {darkNecklace, lends<SkillType::darkNecklace>},
    {fasterPoison, scales<PDTypePoisonInterval, allButRatio1>},
    {poisonCapUp, doubles<PDTypePoisonLayerMax>},
    {doublePoison, adds<PDTypePoisonHurtTimes, ratio1>},
    {poisonEverySecond, poisonAura},
    {poisonNecklace, lends<SkillType::poisonNecklace>},

    // Coins
    {coins, payCoins},
    {lastCoins, inTurn<payCoins, turnsOn<PDTypeNoMoreCoin>>},
    {doubleCoins, payHeldCoins},
    {coinsForElites, sets<PDTypeEliteKillCoin, value1>},
    {coinsInBar, sets<PDTypeBarCoin, value1>},
    {coinsForIdling, adds<PDTypeSkipSkillCoin, value1>},
    {coinsAtFullHp, adds<PDTypeFullHPPassReward, value1>},
    {coinInterest, sets<PDTypeCoinInterest, value1>},
    {cheaperUpgrades, sets<PDTypeUnlockPriceCut, value1>},

    // The bag and the choices between rooms
    {biggerSkillBook, openBagSlot},
    {upgradeRandomSkill, upgradeOneSkill},
    {dice1, rolls<1>},
    {dice2, rolls<2>},
    {dice3, rolls<3>},
    {dice4, rolls<4>},
    {upgradeInBar, turnsOn<PDTypeBarUpgradeSkill>},
    {sureUpgradeCard, turnsOn<PDTypeSureUpgradeCard>},
    {skillRefresh, turnsOn<PDTypeFreeSkillRefresh>},
    {twoEliteArtifacts, turnsOn<PDTypeEliteChestTwo>},
    {extraEliteChoice, turnsOn<PDTypeEliteChestAddOne>},

    // The gems of the prize wheel
    {iceGem, adds<PDTypeIceHurtUp, finalRatio>},
    {fireGem, adds<PDTypeFireHurtUp, finalRatio>},
    {thunderGem, adds<PDTypeThunderHurtUp, finalRatio>},
    {darkGem, adds<PDTypeDarkHurtUp, finalRatio>},
    {poisonGem, adds<PDTypePoisonHurtUp, finalRatio>},
    {orbGem, adds<PDTypeRingHurtUp, finalRatio>},
    {missileGem, adds<PDTypeMissileHurtUp, finalRatio>},
    {bombGem, adds<PDTypeBombHurtUp, finalRatio>},
    {elfGem, adds<PDTypeElfHurtUp, finalRatio>},
    {runeGem, adds<PDTypeRuneHurtUp, finalRatio>},
    {armorBreakGem, adds<PDTypeArmorHurtUp, finalRatio>},
    {hpGem, raiseHP},
    {armorGem, raiseArmor},
    {attackGem, buyAttack},

    // These have no effect, and so the shipped table has no row for them.
    {baseDamage1, nothing},
    {baseDamage2, nothing},
    {baseCritChance1, nothing},
    {baseCritChance2, nothing},
    {baseHp1, nothing},
    {baseHp2, nothing},
    {baseAttackSpeed1, nothing},
    {baseAttackSpeed2, nothing},
    {cheaperSkills, nothing},
    {upgradeThreeSkills, nothing},
};

// Counts the rows of each number from 1 to artifactTypeCount, which finds a missing type as well
// as one entered twice. It works at compile time, so the search at run time need not deal with
// either.
constexpr bool hasOneRowForEachType()
{
    for (int type = 1; type <= artifactTypeCount; ++type)
        if (std::ranges::count(rows, ArtifactType(type), &Row::type) != 1)
            return false;
    // The loop does not notice a row whose type lies outside the range. With exactly one row for
    // each valid type, such a row would make the table longer than the count.
    return std::size(rows) == artifactTypeCount;
}
static_assert(hasOneRowForEachType(),
              "each ArtifactType needs exactly one row here, and their numbers may have no gap");

} // namespace

// Takes any number cast to ArtifactType, also 0 or one above the count, and answers null for
// those. The caller has to test for it before the call.
ArtifactHandler findArtifactHandler(ArtifactType type)
{
    // A linear search through the whole table, which suits a lookup made per grant and not per
    // frame.
    const Row* row = std::ranges::find(rows, type, &Row::type);
    return row == std::end(rows) ? nullptr : row->handler;
}
