// Every skill at every rank, held in a real room until it shows what its card promises.
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerBarrageManager.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "tests/support/SkillStage.h"
#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>
#include <set>

namespace {

using enum SkillType;

// What has to happen before a skill strikes; setOff makes it happen.
enum Trigger { byItself, byRune, byArmorLoss };
// The one state a strike may leave on its enemy. Chains are no state of the enemy and are looked
// for with a second dummy instead.
enum Mark { nothing, burns, freezes, poisons, chains };

struct Strike {
    SkillType skill;
    Trigger trigger;
    Mark mark;
    int hit[3]; // points x 6 x seconds of waiting / hit rate x the group's factor / the number of things thrown
};

const Strike strikes[] = {
    {fireMissile, byItself, burns, {72, 108, 144}},
    {fireOrb, byItself, burns, {60, 89, 119}},
    {burstArmor, byArmorLoss, burns, {133, 240, 300}},
    {fireBomb, byRune, burns, {384, 1152, 2304}},
    {fireballSpell, byRune, burns, {160, 320, 384}},
    {dragonSlash, byRune, burns, {150, 239, 330}},
    {fireNecklace, byItself, burns, {60, 96, 120}},
    {fireElf, byItself, burns, {60, 180, 360}},

    {iceMissile, byItself, freezes, {90, 135, 180}},
    {iceOrb, byItself, freezes, {73, 113, 150}},
    {frostArmor, byArmorLoss, freezes, {167, 333, 500}},
    {iceBomb, byRune, freezes, {480, 1440, 2880}},
    {iceArrow, byRune, freezes, {94, 188, 281}},
    {blizzard, byRune, freezes, {113, 225, 300}},
    {iceWheel, byRune, freezes, {36, 70, 93}},
    {iceNecklace, byItself, freezes, {100, 150, 180}},
    {iceElf, byItself, freezes, {75, 225, 450}},

    {poisonMissile, byItself, poisons, {54, 81, 108}},
    {poisonOrb, byItself, poisons, {43, 68, 90}},
    {poisonArmor, byArmorLoss, poisons, {225, 450, 675}},
    {poisonBomb, byRune, poisons, {288, 864, 1728}},
    {poisonPotion, byRune, poisons, {64, 129, 171}},
    {thornSpikes, byRune, poisons, {111, 199, 285}},
    {poisonNecklace, byItself, poisons, {90, 120, 135}},
    {poisonElf, byItself, poisons, {45, 135, 270}},

    {thunderMissile, byItself, chains, {72, 117, 156}},
    {thunderOrb, byItself, chains, {60, 98, 130}},
    {lightningArmor, byArmorLoss, chains, {171, 557, 1114}},
    {thunderBomb, byRune, chains, {384, 1248, 2496}},
    {lightningNova, byRune, chains, {96, 195, 260}},
    {thunderWrath, byRune, chains, {90, 195, 260}},
    {thunderNecklace, byItself, chains, {135, 180, 203}},
    {thunderElf, byItself, chains, {60, 195, 390}},

    {darkMissile, byItself, nothing, {126, 180, 240}},
    {darkOrb, byItself, nothing, {105, 149, 199}},
    {deathRayArmor, byArmorLoss, nothing, {21, 60, 120}}, // one of fifty ticks
    {darkBomb, byRune, nothing, {672, 1920, 3840}},
    {superMissile, byRune, nothing, {120, 214, 286}},
    {arcaneMissile, byRune, nothing, {93, 167, 222}},
    {shadowRay, byRune, nothing, {252, 360, 480}},
    {darkNecklace, byItself, nothing, {78, 78, 78}}, // a fifth of a beam; the ranks add beams
    {darkElf, byItself, nothing, {105, 300, 600}},
};

// A skill that needs a trigger must first do nothing for ten frames, which shows that it does not
// go off by itself. Those that strike by themselves return early, since they may hit within that
// time.
void setOff(SkillStage& test, Trigger trigger, const BaseEnemy* dummy)
{
    if (trigger == byItself)
        return;
    test.frames(10);
    EXPECT_EQ(dummy->getTotalHPLost(), 0);
    if (trigger == byRune)
        test.takeRune();
    else
        test.loseArmor();
}

// How long it takes until a number changes, and by how much it does.
struct Change {
    float seconds;
    int amount;
};

// Counts how often until asks, which gives seconds only as long as it asks once a frame, at 60
// frames a second. If nothing changes within 11 s the amount is 0, so the caller's comparison
// fails. The limit has to stay above the longest wait in the gifts, 10 s.
Change nextChange(SkillStage& test, const std::function<int()>& number)
{
    const int before = number();
    int frames = 0;
    test.until([&] { return ++frames, number() != before; }, 11);
    return {float(frames) / 60, number() - before};
}

int armorGainAfter(SkillStage& test, float seconds)
{
    // Taken before the clock starts, so that there is room for the gain and the seconds count from
    // the loss.
    test.loseArmor(1000);
    const Change gain = nextChange(test, [&] { return test.player->getCurrentArmor(); });
    EXPECT_NEAR(gain.seconds, seconds, 0.3f);
    return gain.amount;
}

// In tenths of a second.
int lengthOf(SkillStage& test, float startsAfter, const std::function<int()>& state)
{
    // The first change is then the beginning of the state and the next one its end. With 0 the
    // state has to be on already, and only the end is awaited.
    if (startsAfter > 0) {
        EXPECT_NEAR(nextChange(test, state).seconds, startsAfter, 0.3f);
    }
    // The change is noticed a frame or so late, and a frame is 0.17 tenths. Taking off 0.2 before
    // rounding absorbs that: anything from 119 to 124 frames comes to 20.
    return int(std::lround(nextChange(test, state).seconds * 10 - 0.2f));
}

// The arrows of the mage's next shot, at an enemy that is too far away to stop any.
std::vector<PlayerBullet*> nextShot(SkillStage& test)
{
    test.place({0, 0});
    test.battle()->getPlayerBarrageManager()->startShoot();
    test.until([&] { return test.find<PlayerBullet>() != nullptr; }, 2);
    // A quarter of a second lets the later arrows of the same shot appear, but ends before the
    // next shot, which is half a second after the first.
    test.frames(15);
    std::vector<PlayerBullet*> arrows = findAll<PlayerBullet>(test.scene());
    // Main arrows go to the front, so at(0) in the measures below is one of them whenever the shot
    // has any.
    std::ranges::stable_partition(arrows, &PlayerBullet::getMainBullet);
    return arrows;
}

int arrowsInShot(SkillStage& test) { return int(nextShot(test).size()); }

int percent(float share) { return int(std::lround(share * 100)); }

// Adds up the enemy's losses, the runes on the floor and the armour won back. The 100 points are
// lost first so that skills waiting for a loss get their chance too; 0 means that nothing showed.
int anythingAtAll(SkillStage& test)
{
    test.loseArmor(100);
    test.wait(1);
    return test.battle()->getEnemyies()[0]->getTotalHPLost() + int(test.runes().size()) + 100 - test.hurtTaken();
}

struct Gift {
    SkillType skill;
    // A plain function pointer, so the lambdas in the table cannot capture anything and work on
    // the stage they are given.
    int (*measure)(SkillStage&);
    int expected[3];
};

const Gift gifts[] = {
    {restoreArmor, [](SkillStage& test) { return armorGainAfter(test, 6); }, {30, 70, 120}},
    {swiftArmor,
     [](SkillStage& test) {
         test.frames(30);
         return armorGainAfter(test, 0.5f);
     },
     {4, 10, 18}},
    {chargedArmor,
     [](SkillStage& test) {
         test.battle()->getPlayerBarrageManager()->startShoot();
         // The first shot comes after 0.25 s and three more follow half a second apart, so the
         // armour is due at 1.75 s.
         return armorGainAfter(test, 0.25f + 3 * 0.5f); // with the fourth shot
     },
     {12, 28, 50}},
    {armorUp, [](SkillStage& test) { return test.player->getCurrentArmor() - _getBaseArmorCount(); }, {100, 240, 420}},
    {regenerate,
     [](SkillStage& test) {
         test.player->subCurrentHP(100);
         return nextChange(test, _getCurrentHPCount).amount;
     },
     {8, 18, 32}},
    {dodgeUp, [](SkillStage&) { return percent(roomValue(PDTypeDodgeRate)); }, {8, 16, 25}},
    {invincibleArmor,
     [](SkillStage& test) { return lengthOf(test, 10, [&] { return test.mage()->isInvincible(); }); },
     {14, 22, 32}}, // with 0.2 s in which the bubble fades
    {energySurge,
     [](SkillStage& test) {
         return lengthOf(test, 10, [] { return current::roomData()->getTempHurtEnemyRatioBySkill() == 2; });
     },
     {10, 20, 32}},
    {polymorph,
     [](SkillStage& test) {
         // Taking the rune turns the enemy at once, hence the 0 in the next line: the first change
         // is already the end.
         test.takeRune();
         return lengthOf(test, 0, [&] { return test.battle()->getEnemyies()[0]->isSheep(); });
     },
     {20, 25, 30}},

    {frontArrow, arrowsInShot, {2, 3, 4}},
    {scatterShot, arrowsInShot, {3, 5, 7}},
    {rapidFire, arrowsInShot, {2, 3, 4}},
    {attackUp, [](SkillStage& test) { return nextShot(test).at(0)->getHurtHp(); }, {70, 105, 160}},
    {wallBounce, [](SkillStage& test) { return nextShot(test).at(0)->getCurrentReflectTimes(); }, {1, 2, 3}},
    {ricochet, [](SkillStage& test) { return nextShot(test).at(0)->getTotalHitEnemyTimes(); }, {2, 3, 4}},
    {attackSpeedUp,
     [](SkillStage& test) { return percent(test.player->getPlayerBarrageConfig()->getShootSpeedRatio()); },
     {104, 112, 124}},
    {critChanceUp,
     [](SkillStage& test) { return percent(test.player->getPlayerBarrageConfig()->getCritChance()); },
     {14, 20, 30}},

    {walkingArmor, anythingAtAll, {0, 0, 0}},
    {poisonShock, anythingAtAll, {0, 0, 0}},
};

std::string nameOf(SkillType skill, int rank)
{
    return "skill " + std::to_string(int(skill)) + " at rank " + std::to_string(rank);
}

} // namespace

// A new skill has to get a row in one of the two tables before this passes. The set counts a skill
// once even if it has several rows, so a double cannot make up for one that is missing.
TEST(SkillSweep, LeavesNoneOut)
{
    std::set<SkillType> swept;
    for (const Strike& strike : strikes)
        swept.insert(strike.skill);
    for (const Gift& gift : gifts)
        swept.insert(gift.skill);
    EXPECT_EQ(int(swept.size()), skillTypeCount);
}

TEST(SkillSweep, EachAttackHurtsByItsNumberAndLeavesItsElement)
{
    SkillStage test;
    // With a chance of 0.4, as the blizzard has at rank 1, this gives 0.4 x 101, far above 1.
    SkillStage::setValue(PDTypeIceChanceUp, 100); // every chance to freeze is a certainty
    for (const Strike& strike : strikes) {
        for (int rank = 1; rank <= 3; ++rank) {
            SCOPED_TRACE(nameOf(strike.skill, rank));
            const int hit = strike.hit[rank - 1];
            BaseEnemy* dummy = test.enterWith({{strike.skill, rank}});
            setOff(test, strike.trigger, dummy);
            // This is the check that catches a skill that never hits, since a loss of 0 would pass
            // the division below. It does not end the test, so the remaining skills still get
            // their turn.
            EXPECT_TRUE(test.until([&] { return dummy->getTotalHPLost() > 0; }, 7));
            // With hits of 72 a loss of 144 is two of them and passes, while 100 does not.
            EXPECT_EQ(dummy->getTotalHPLost() % hit, 0) << dummy->getTotalHPLost(); // several may land in one frame
            // All three states are compared for each skill, so a wrong element is found as well as
            // a missing one.
            EXPECT_EQ(dummy->isFired(), strike.mark == burns);
            EXPECT_EQ(dummy->isFrozen(), strike.mark == freezes);
            EXPECT_EQ(dummy->isPoisoned(), strike.mark == poisons);

            if (strike.mark == chains) { // lightning needs somebody to jump to, and hurts him by a number of its own
                dummy = test.enterWith({{strike.skill, rank}});
                const BaseEnemy* bystander = test.spawnDummy({9, 8});
                setOff(test, strike.trigger, dummy);
                // Full hits on either of the two keep the sum a multiple of the hit, and only a
                // jump with its own number breaks that. A jump worth an exact multiple of the hit
                // would go unnoticed here.
                EXPECT_TRUE(
                    test.until([&] { return (dummy->getTotalHPLost() + bystander->getTotalHPLost()) % hit != 0; }, 7));
            }
        }
    }
    EXPECT_EQ(test.log(), "");
}

TEST(SkillSweep, EachOtherSkillGivesItsNumber)
{
    SkillStage test;
    for (const Gift& gift : gifts) {
        for (int rank = 1; rank <= 3; ++rank) {
            SCOPED_TRACE(nameOf(gift.skill, rank));
            test.enterWith({{gift.skill, rank}});
            EXPECT_EQ(gift.measure(test), gift.expected[rank - 1]);
        }
    }
    EXPECT_EQ(test.log(), "");
}
