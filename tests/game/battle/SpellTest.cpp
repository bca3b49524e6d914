// What single spells do beyond their first hit, and how they all end.
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Ice/PlayerSkillXueHuaLenPan.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Poison/PlayerSkillDuyeyaoji.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Poison/PlayerSkillLiejiaduwu.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SkillPlayingHint.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SupportEffects.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillQueue.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneNode.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/DarkLaser.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/LightingSprite.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/PoisonThorn.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/SkillWeapons.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/ThunderBallSystem.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Trash/LPZFireBall.h"
#include "Classes/Trash/RetiredSkillEffects.h"
#include "engine/picture/Effects.h"
#include "tests/support/SkillStage.h"
#include <gtest/gtest.h>

using enum SkillType;

namespace {

// Takes an enemy out at a moment the test chooses, without a hit from any spell.
void kill(BaseEnemy* enemy) { enemy->deadWithType(BaseEnemy::DeadType::killed); }

// Runs the stage until the first spell effect found says that its action has finished, and gives
// false if the seconds run out before that. The effect is looked up anew at each step and used
// without a check, so a spell must be playing when this is called and still be there at each look.
bool finishes(SkillStage& test, float seconds)
{
    return test.until([&] { return test.find<PlayerSkillEffectBase>()->getActionFinished(); }, seconds);
}

// Holds every skill at rank 3, with all that makes spells do more. Timed spells come after half a second.
void enterWithAll(SkillStage& test)
{
    // Skills whose row counts as a magic arrow are left out; each of the others is held at rank 3.
    std::vector<std::pair<SkillType, int>> all;
    for (SkillType skill : ResConfigSer::getInstance()->getAllSkillTypes())
        if (!SkillStage::row(skill).containsStrategyType(StrategyType::magicArrow))
            all.emplace_back(skill, 3);
    // There is one value for each rank, in milliseconds. All three are set alike, so these spells
    // keep the same pace whatever rank they are held at.
    for (SkillType skill : {fireNecklace, iceNecklace, poisonNecklace, thunderNecklace, darkNecklace, energySurge})
        SkillStage::row(skill).typeStarArgs = {500, 500, 500};
    SkillStage::setValue(PDTypeBombAttEffect, 1);
    // A chance of 1 makes the echo certain, so tests that set it can count on exact numbers.
    SkillStage::setValue(PDTypeSkillRecastChance, 1);
    test.enterWith(all);
}

void castAll(SkillStage& test)
{
    // The runes are asked for again in each round, because triggering one changes the list. The
    // loop ends only when none is left, waiting ones included.
    while (!test.runes().empty()) // each makes room for one that waits
        test.runes().front()->onPlayerTriggerSelf();
    // Spells of the armour have no rune to trigger. They answer a loss of armour, so this sets off
    // the rest.
    test.loseArmor();
}

} // namespace

TEST(Spells, TheMageGlowsUntilTheSpellIsOverAndAnEchoPlaysItOnceMore)
{
    SkillStage test;
    SkillStage::setValue(PDTypeSkillRecastChance, 1);
    BaseEnemy* dummy = test.enterWith({{arcaneMissile, 1}});
    test.takeRune();
    EXPECT_EQ(test.count<SkillPlayingHint>(), 1);
    EXPECT_EQ(test.countSounds("暗系普通技能触发.mp3"), 1);

    test.wait(0.75f); // five bolts take half a second, and the echo waits as long
    // Counts are never negative, so a sum of 0 shows that both kinds are gone. The look falls into
    // the gap between the end of the first play, at about 0.5 s, and the start of the echo, at
    // about 1 s.
    EXPECT_EQ(test.count<SkillPlayingHint>() + test.count<SkillReadyEffect>(), 0);
    test.wait(0.5f);
    EXPECT_EQ(test.count<SkillPlayingHint>(), 1);
    test.wait(2.5f);
    // Five bolts from the rune and five from its echo, 93 each, make 930. The chance is still 1
    // when the echo ends, and there is time for a third round, so this also shows that an echo has
    // no echo of its own.
    EXPECT_EQ(dummy->getTotalHPLost(), 10 * 93);
}

TEST(Spells, OnlyRunesHaveAnEcho)
{
    SkillStage test;
    SkillStage::setValue(PDTypeSkillRecastChance, 1);
    BaseEnemy* dummy = test.enterWith({{lightningArmor, 1}});
    test.loseArmor();
    test.wait(1.5f);
    // One strike deals 171. With the chance at 1, an echo would have doubled it to 342 within this
    // time.
    EXPECT_EQ(dummy->getTotalHPLost(), 171);
}

TEST(Spells, OneThatNeverFinishesTakesItsGlowAlongAndBlocksNoLaterEcho)
{
    SkillStage test;
    SkillStage::setValue(PDTypeSkillRecastChance, 1);
    test.enterWith({});
    PlayerSkillManager* skills = test.battle()->getPlayerSkillManager();
    // The test keeps its own reference, so the effect object lives on whatever the manager does
    // with it.
    const Strong<PlayerSkillEffectBase> endless = make<PlayerSkillDropFireBall>();
    skills->playPlayerSkillEffect(endless, fireballSpell);
    skills->playPlayerSkillEffect(make<PlayerSkillNengliangyongdong>(15.f), energySurge);
    // The two waits lie on either side of ten seconds, at 9.9 and 10.1. Just before, both glows
    // and the doubled damage are there; just after, all of it is gone, although the surge was made
    // with 15 and the other spell has not finished.
    test.wait(9.9f);
    EXPECT_EQ(test.count<SkillPlayingHint>(), 2);
    EXPECT_EQ(current::roomData()->getTempHurtEnemyRatioBySkill(), 2);
    test.wait(0.2f);
    EXPECT_EQ(test.count<SkillPlayingHint>(), 0);
    EXPECT_EQ(current::roomData()->getTempHurtEnemyRatioBySkill(), 1);

    test.player->subCurrentHP(100);
    skills->playPlayerSkillEffect(make<PlayerSkillHuixue>(10), fireballSpell);
    test.wait(2);
    // The spell heals 10 and its echo another 10, which leaves 80 of the 100 lost. At 90 the echo
    // would still be held up by the endless spell.
    EXPECT_EQ(test.hurtTaken(), 80);
}

TEST(Spells, ABombHitsOnceAsFarAsItsRadiusAndWipesOutShots)
{
    SkillStage test;
    SkillStage::setValue(PDTypeBombSkillUp, 0.5f); // 450
    BaseEnemy* near = test.enterWith({{darkBomb, 1}});
    BaseEnemy* within = test.spawnDummy({6, 1});
    BaseEnemy* beyond = test.spawnDummy({12, 5});
    // The strong references let the test ask a shot whether it is dead even if the battle has let
    // go of it by then. One shot lies within the radius and one outside, like the two further
    // enemies.
    const Strong<BaseBullet> inside =
        BarrageManager::createBaseBullet(test.pointOf({3, 5}), BulletType::enemy, 2, false, 10);
    const Strong<BaseBullet> outside =
        BarrageManager::createBaseBullet(test.pointOf({1, 1}), BulletType::enemy, 2, false, 10);
    test.takeRune();
    test.wait(0.5f);

    // Both enemies in reach lose the same 672, so the damage does not fall with distance, and half
    // a second after the cast it has been dealt just once.
    EXPECT_EQ(near->getTotalHPLost(), 672);
    EXPECT_EQ(within->getTotalHPLost(), 672);
    EXPECT_EQ(beyond->getTotalHPLost(), 0);
    // The hit also moves the enemy, which ends to the left of where it was placed.
    EXPECT_LT(within->getX(), test.pointOf({6, 1}).x);
    EXPECT_TRUE(inside->isDead());
    EXPECT_FALSE(outside->isDead());
}

TEST(Spells, WithTheArtifactEachBombAddsItsElementsBurst)
{
    SkillStage test;
    SkillStage::setValue(PDTypeBombAttEffect, 1);
    // Enters afresh for each bomb, so the counts are not mixed with pieces of the one before. The
    // dummy is killed first, so that no enemy stands in the way of the burst. The number of frames
    // is the moment at which that element's pieces are to be counted.
    const auto burst = [&](SkillType bomb, int frames) {
        kill(test.enterWith({{bomb, 2}}));
        test.takeRune();
        test.frames(frames);
    };
    burst(fireBomb, 3);
    ASSERT_EQ(test.count<FireBall>(), 6);
    EXPECT_EQ(test.find<FireBall>()->getHurt(), 192);

    burst(thunderBomb, 3);
    ASSERT_EQ(test.count<ThunderBall>(), 6);
    EXPECT_EQ(test.find<ThunderBall>()->getHurt(), 156); // an eighth

    burst(iceBomb, 3);
    ASSERT_EQ(test.count<PlayerBullet>(), 10);
    EXPECT_EQ(test.find<PlayerBullet>()->getHurtHp(), 144);

    burst(poisonBomb, 20);
    // Four rows of four would be 16 thorns. If each row loses its last one to the wall, 12 are
    // left, which is the least allowed here.
    EXPECT_GE(test.count<PoisonThorn>(), 4 * 3); // the fourth of a row may lie beyond the wall

    burst(darkBomb, 15);
    // The search gives null when there is no beam, so the assertion has to come before the first
    // use.
    const DarkLaser* beam = test.find<DarkLaser>();
    ASSERT_TRUE(beam);
    EXPECT_NEAR(beam->getAngle(), -pi / 2, 0.25f);
    EXPECT_EQ(beam->getLength(), 550);
    EXPECT_EQ(beam->getPhysicsWeapon()->getHurt(), 384);
}

TEST(Spells, TheHoldingBeamDealsItsWholeDamageInASecondAndSharesNoEnemy)
{
    SkillStage test;
    BaseEnemy* first = test.enterWith({{deathRayArmor, 1}});
    BaseEnemy* second = test.spawnDummy({11, 5});
    test.frames(2);
    // Three losses call for three beams, but there are two enemies and a beam takes one that no
    // other holds. The third loss finds none free, hence two beams and two sounds.
    for (int loss = 0; loss < 3; ++loss)
        test.loseArmor();
    test.frames(5);
    EXPECT_EQ(test.count<DarkLaser>(), 2);
    EXPECT_EQ(test.countSounds("暗系大招技能触发.mp3"), 2);

    kill(second);
    // This is well within the second that a beam lasts, so the beam that goes now goes because its
    // enemy died.
    test.wait(0.4f);
    EXPECT_EQ(test.count<DarkLaser>(), 1);
    test.wait(1);
    EXPECT_EQ(test.count<DarkLaser>(), 0);
    // Fifty hits of 21 make 1050 in the second. The tolerance of 21 allows for one hit more or
    // less at either end.
    EXPECT_NEAR(first->getTotalHPLost(), 50 * 21, 21);
    // The beam also drives its enemy away, more than 50 to the right of where it stood.
    EXPECT_GT(first->getX(), test.pointOf(SkillStage::besideMage).x + 50);

    test.loseArmor(); // it is free again
    test.frames(5);
    EXPECT_EQ(test.count<DarkLaser>(), 1);
}

TEST(Spells, ShadowRaysStayOnTheMageAndEachSweepsAcrossTheEnemy)
{
    SkillStage test;
    BaseEnemy* dummy = test.enterWith({{shadowRay, 2}});
    test.takeRune();
    test.frames(10);
    EXPECT_EQ(test.count<DarkLaser>(), 2);
    // The mage moves after the first two rays and before the last two, so both old and new rays
    // have to be found at his present place.
    test.place({6, 4});
    test.wait(0.6f);
    ASSERT_EQ(test.count<DarkLaser>(), 4);
    for (const DarkLaser* beam : findAll<DarkLaser>(test.scene()))
        EXPECT_LT(beam->getPosition().distance(test.mage()->getSkillEnergyPoint()), 5);
    EXPECT_TRUE(finishes(test, 2));
    EXPECT_EQ(test.count<DarkLaser>(), 0);
    // Each of the four rays hits at least once for 360, 1440 in all. It is a lower bound, since a
    // sweep may touch the enemy more than once.
    EXPECT_GE(dummy->getTotalHPLost(), 4 * 360);
}

TEST(Spells, TheDragonDanceEndsInMeteorsAndItsBallsBurnAgainNextTime)
{
    SkillStage test;
    test.enterWith({{dragonSlash, 3}});
    BaseEnemy* outOfReach = test.spawnDummy({12, 0});
    test.takeRune();
    // The dance is nearly over here. The eight balls exist, but the far enemy is still untouched,
    // so the damage below can come only from the meteors.
    test.wait(3.4f);
    EXPECT_EQ(test.count<LPZFireBall>(), 8);
    EXPECT_EQ(outOfReach->getTotalHPLost(), 0);
    test.place({0, 10}); // they fall where they were aimed, wherever the mage goes
    // Waiting stops in the step in which the enemy catches fire, so the 330 is the hit alone,
    // before anything later can add to it.
    ASSERT_TRUE(test.until([&] { return outOfReach->isFired(); }, 0.5f));
    EXPECT_EQ(outOfReach->getTotalHPLost(), 330);
    EXPECT_TRUE(finishes(test, 1.6f));

    test.wait(1.1f);
    test.takeRune();
    test.frames(2);
    const LPZFireBall* reused = test.find<LPZFireBall>();
    ASSERT_TRUE(reused && reused->isShown());
    // The picture now on show is remembered by its address. A ball whose flame is running again
    // shows another one within 0.3 s, while a frozen one would keep this.
    const SpriteFrame* flame = reused->getFrame();
    EXPECT_TRUE(test.until([&] { return reused->getFrame() != flame; }, 0.3f));
}

TEST(Spells, TheRingOfFireTurnsToAnotherEnemyWhenItsFirstIsDeadOrOutOfReach)
{
    SkillStage test;
    BaseEnemy* frail = test.enterWith({{burstArmor, 3}});
    // With 1 health any touch is fatal. That it lives through the circling proves those balls
    // harmless, and afterwards a single hit is enough to make the others look for a new target.
    frail->setCurrentHp(1);
    BaseEnemy* other = test.spawnDummy({12, 1});
    test.loseArmor();
    test.wait(0.7f);
    EXPECT_FALSE(frail->isDead()); // circling balls are harmless
    EXPECT_TRUE(finishes(test, 2));
    EXPECT_TRUE(frail->isDead());
    EXPECT_GE(other->getTotalHPLost(), 4 * 300);

    BaseEnemy* queen = test.enterWith({{burstArmor, 3}});
    other = test.spawnDummy({12, 1});
    test.loseArmor();
    // Waits for the first hit, so that she drops out as a target in the middle of the attack. She
    // is then without a body but not killed, so the balls must look at more than whether their
    // target is dead.
    ASSERT_TRUE(test.until([&] { return queen->getTotalHPLost() > 0; }, 3));
    queen->disableBodyPhysics(); // she splits
    EXPECT_TRUE(finishes(test, 2));
    EXPECT_GE(other->getTotalHPLost(), 3 * 300);
}

TEST(Spells, IceArrowsBounceByRankFromTheArmourAndOnceFromTheRune)
{
    SkillStage test;
    const auto bounces = [&] {
        // The count is read in the step in which the first arrow appears, before a wall can change
        // it. If none comes within 2 s the answer is -1, which equals no rank and so fails the
        // comparison.
        return test.until([&] { return test.find<PlayerBullet>(); }, 2)
                   ? test.find<PlayerBullet>()->getCurrentReflectTimes()
                   : -1;
    };
    for (int rank = 1; rank <= 3; ++rank) {
        test.enterWith({{frostArmor, rank}});
        test.loseArmor();
        EXPECT_EQ(bounces(), rank);
        test.enterWith({{iceArrow, rank}});
        test.takeRune();
        EXPECT_EQ(bounces(), 1);
    }
}

TEST(Spells, SnowflakesGoWithTheMageAndEachSpraysItsArrows)
{
    SkillStage test;
    // With the only enemy dead, the arrows have nothing to hit and stay to be counted.
    kill(test.enterWith({{iceWheel, 1}}));
    test.takeRune();
    // The mage moves after the cast, so flakes that kept their first place would not lie at 350
    // around his new middle.
    test.place({5, 4});
    test.wait(2);
    ASSERT_EQ(test.count<XueHuaSprite>(), 3);
    const Vec2 middle = test.mage()->getWorldBodyCenterPoint();
    for (const XueHuaSprite* flake : findAll<XueHuaSprite>(test.scene()))
        EXPECT_NEAR(flake->getWorldPosition().distance(middle), 350, 15);
    // Three flakes with at least one arrow each.
    EXPECT_GE(test.count<PlayerBullet>(), 3);
    EXPECT_TRUE(finishes(test, 2.1f));
    EXPECT_EQ(test.count<XueHuaSprite>(), 0);
}

TEST(Spells, ThornsSkipObstaclesAndASecondWaveFindsEveryEnemy)
{
    SkillStage test;
    SkillStage::row(thornSpikes).starNumbers = {1};
    test.enterWith({{thornSpikes, 1}}, {.columns = 12, .obstacles = {{6, 6, 0, 1}}});
    BaseEnemy* behind = test.spawnDummy({2, 1});
    test.takeRune();
    // Thorns would stand every 150 from 100 to 700, five in all. Two of these places are taken,
    // which leaves three.
    test.wait(0.55f);
    EXPECT_EQ(test.count<PoisonThorn>(), 3); // at 250, 400 and 550; at 100 is the obstacle, and at 700 the wall
    EXPECT_FALSE(behind->isPoisoned());
    test.wait(0.2f);
    // The three of the first wave still stand when the second adds nine, and only now is the enemy
    // in the other direction reached.
    EXPECT_EQ(test.count<PoisonThorn>(), 3 + 7 + 2);
    EXPECT_TRUE(behind->isPoisoned());
}

TEST(Spells, ARowOfThornsRunsAtAFarTargetAtEveryRank)
{
    SkillStage test;
    for (int rank = 1; rank <= 3; ++rank) {
        BaseEnemy* far = test.enterWith({{thornSpikes, rank}});
        // A row has a thorn at 550, as the test above counts, so the target stands at the far end
        // of a row.
        far->setPosition(test.mage()->getPosition() + Vec2(0, 550));
        test.takeRune();
        test.wait(0.55f); // the second wave is still to come
        EXPECT_TRUE(far->isPoisoned()) << rank;
    }
}

TEST(Spells, TheLeafEndsQuietlyEvenAfterItsEffectIsGone)
{
    SkillStage test;
    SkillStage::row(poisonPotion).starNumbers = {27}; // nearly eleven seconds
    BaseEnemy* first = test.enterWith({{poisonPotion, 1}});
    BaseEnemy* second = test.spawnDummy({9, 6});
    // The scene may have ribbons of its own, so the end is compared with this number and not with
    // zero.
    const int ribbons = test.count<Ribbon>();
    test.takeRune();
    test.wait(1);
    EXPECT_TRUE(first->isPoisoned() && second->isPoisoned());
    // At 10.2 s the effect has passed the ten seconds after which it is dropped, but the leaf has
    // not yet flown its time. It has to go on without the effect and be gone, ribbon included, by
    // 12 s.
    test.wait(9.2f);
    EXPECT_EQ(test.count<PlayerSkillEffectBase>(), 0);
    EXPECT_EQ(test.count<DuyeSprite>(), 1);
    test.wait(1.8f);
    EXPECT_EQ(test.count<DuyeSprite>(), 0);
    EXPECT_EQ(test.count<Ribbon>(), ribbons);
}

TEST(Spells, AsManyEnemiesTurnIntoSheepAsTheRowSays)
{
    SkillStage test;
    SkillStage::row(polymorph).starNumbers = {3};
    const std::vector<BaseEnemy*> enemies = {test.enterWith({{polymorph, 1}}), test.spawnDummy({6, 1}),
                                             test.spawnDummy({11, 5}), test.spawnDummy({12, 0})};
    enemies[0]->setJumping(true);
    test.takeRune();
    test.wait(0.5f);
    // The jumping enemy cannot turn yet, so two of the three are sheep. Its place is not given to
    // the fourth enemy; it turns as soon as it has landed.
    EXPECT_EQ(std::ranges::count_if(enemies, &BaseEnemy::isSheep), 2);
    enemies[0]->setJumping(false);
    test.frames(2);
    EXPECT_EQ(std::ranges::count_if(enemies, &BaseEnemy::isSheep), 3);
}

TEST(Spells, StormArmorStrikesTheThreeNearest)
{
    SkillStage test;
    SkillStage::row(lightningArmor).starAddHurts = {0};
    const std::vector<BaseEnemy*> enemies = {test.enterWith({{lightningArmor, 1}}), test.spawnDummy({6, 1}),
                                             test.spawnDummy({11, 5}), test.spawnDummy({12, 0})};
    test.frames(2);
    test.loseArmor();
    test.frames(5);
    // The list runs from the nearest enemy to the farthest, so the index alone tells who is
    // struck. The order of the dummies matters.
    for (int i = 0; i < 4; ++i)
        EXPECT_EQ(enemies[i]->getTotalHPLost(), i < 3 ? 171 : 0);
}

TEST(Spells, LightningJoinsThunderBallsToTheMageInTurnUntilOneBursts)
{
    SkillStage test;
    test.enterWith({});
    Node* map = test.mage()->getParent();
    auto* system = map->add(make<ThunderBallSystem>(test.mage()->getCenterNode(), 1));
    Node* first = map->add(make<Node>(), {.at = test.pointOf({9, 5})});
    Node* second = map->add(make<Node>(), {.at = test.pointOf({3, 5})});
    system->insertThunderBall(first);
    system->start();
    test.wait(0.5f);
    EXPECT_TRUE(system->getChildren().empty()); // one ball alone is not linked

    system->insertThunderBall(second);
    test.wait(0.45f);
    const std::vector<LightingSprite*> links = findAll<LightingSprite>(system);
    // The mage and two balls are joined by two links; the last ball is not joined back to him.
    ASSERT_EQ(links.size(), 2u);
    second->setPosition(test.pointOf({2, 2}));
    system->removeThunderBall(first);
    test.frames(1);
    // The link of the removed ball is hidden at once but still exists a frame later, so the
    // pointers taken above may still be read here. The other link goes where its ball has moved.
    EXPECT_FALSE(links[0]->isVisible());
    EXPECT_PRED2(isNear, links[1]->getPosition(), second->getPosition());
    test.wait(0.5f);
    EXPECT_TRUE(system->getChildren().empty());
}

TEST(Spells, TwoNecklacesTakeTwoEnemiesAndNeitherLeavesItsOwn)
{
    SkillStage test;
    SkillStage::row(darkNecklace).typeStarArgs = SkillStage::row(poisonNecklace).typeStarArgs = {1000, 1000, 1000};
    BaseEnemy* near = test.enterWith({{poisonNecklace, 3}, {darkNecklace, 1}});
    BaseEnemy* far = test.spawnDummy({11, 2});
    // The poison necklace has taken the near enemy, so the dark one must choose the far one.
    ASSERT_TRUE(test.until([&] { return near->isPoisoned(); }, 1.1f));
    kill(near);
    // At most 1.1 + 0.85 = 1.95 s have passed since entering, short of the second turn at 2 s.
    // Poison on the far enemy could therefore come only from the spell that was meant for the dead
    // one.
    test.wait(0.85f);
    EXPECT_FALSE(far->isPoisoned());
    // A fifth of 78 is 15.6, which becomes 16 for each part, so the sum is 80 and not 78.
    EXPECT_EQ(far->getTotalHPLost(), 5 * 16); // 78 in five parts
}

TEST(Spells, TheQueuePlaysOneAfterAnotherUntilItIsStopped)
{
    SkillStage test;
    test.enterWith({});
    test.loseArmor(100);
    const Strong<PlayerSkillQueue> queue = make<PlayerSkillQueue>();
    // The amounts differ, so the remaining loss tells which spells have played: 100, then 99, then
    // 89, and 39 if the third came too.
    for (int amount : {1, 10, 50})
        queue->pushPlayerSkillEffect(make<PlayerSkillHuifuhujia>(amount), SkillAttribute::ice);
    test.wait(0.7f);
    EXPECT_EQ(test.hurtTaken(), 100);
    test.wait(2.6f);
    EXPECT_EQ(test.hurtTaken(), 99);
    queue->stop(); // the second is charging
    test.wait(3.5f);
    // Stopping does not call back a spell that is already charging: its 10 still arrive. The 50
    // behind it never do.
    EXPECT_EQ(test.hurtTaken(), 89);
    EXPECT_EQ(test.count<SkillReadyEffect>(), 0);
}

TEST(Spells, TheLeapingBulletSharesItsDamageAmongAllEnemies)
{
    SkillStage test;
    BaseEnemy* first = test.enterWith({});
    BaseEnemy* second = test.spawnDummy({10, 2});
    auto* spell = make<PlayerSkillLiejiaduwu>(1, GameSkillPoisonInfo{100, 0});
    // The test takes the manager's place here and calls the steps itself, with the spell put on
    // the map before it shows anything.
    spell->addSelfToMap({0, 0});
    spell->showPoisonMist();
    spell->showBullets();
    test.wait(1.5f);
    // The 100 given above is divided between the two enemies, 50 for each.
    EXPECT_EQ(first->getTotalHPLost(), 50);
    EXPECT_EQ(second->getTotalHPLost(), 50);
    EXPECT_TRUE(spell->getChildren().empty());
}

namespace {

// One way to disturb the spells: before acts in the fresh room ahead of the casting, and meanwhile
// acts once the spells have been running for 0.35 s.
struct Upset {
    const char* name;
    // These are plain function pointers, so a lambda in the table may capture nothing and has to
    // reach all it needs through the stage.
    void (*before)(SkillStage&);
    void (*meanwhile)(SkillStage&);
};

void calm(SkillStage&) {}

void killAll(SkillStage& test)
{
    // Goes through a copy, because a death may change the list of the living while the loop is
    // still running over it.
    for (BaseEnemy* enemy : std::vector(test.battle()->getLiveEnemyies()))
        kill(enemy);
}

const Upset upsets[] = {
    {"no enemy is left", killAll, calm},
    {"the only enemy is out of reach",
     [](SkillStage& test) { test.battle()->getLiveEnemyies()[0]->disableBodyPhysics(); }, calm},
    {"the target dies in flight", calm, killAll},
    {"the skills are discarded", calm,
     [](SkillStage& test) {
         test.hold({});
         test.battle()->getPlayerSkillManager()->refreshSkills(false);
         test.frames(2);
         test.loseArmor(); // the room still answers with the skills that it has loaded
     }},
    {"the room is passed", calm, [](SkillStage& test) { test.clearRoom(); }},
    {"the room is left", calm, [](SkillStage& test) { test.enterWith({}); }},
};

} // namespace

TEST(Spells, AllAtOnceEndQuietlyWhateverHappens)
{
    SkillStage test;
    for (const Upset& upset : upsets) {
        // Names the row in any failure below, since all rows share the same checks.
        SCOPED_TRACE(upset.name);
        enterWithAll(test);
        upset.before(test);
        test.wait(0.3f);
        castAll(test);
        test.wait(0.35f);
        EXPECT_GE(test.count<PlayerSkillEffectBase>(), 29);

        upset.meanwhile(test);
        test.battle()->getPlayerSkillManager()->onBattleStop();                          // no new spells
        // Six seconds stay clear of the ten after which a glow is taken away in any case, so a
        // spell that hangs fails here.
        EXPECT_TRUE(test.until([&] { return test.count<SkillPlayingHint>() == 0; }, 6)); // by finishing, not by old age
        // This outlasts both the ten-second limit and a leaf that flies on for a while without its
        // effect.
        test.wait(12);
        EXPECT_EQ(test.count<PlayerSkillEffectBase>() + test.count<SkillReadyEffect>() + test.count<DuyeSprite>() +
                      test.count<PoisonThorn>() + test.count<DarkLaser>(),
                  0);
        // The surge doubles this ratio while it lasts. Anything above 1 would mean that its bonus
        // had outlived it.
        EXPECT_LE(current::roomData()->getTempHurtEnemyRatioBySkill(), 1);
    }
    EXPECT_EQ(test.log(), "");
}

TEST(Spells, AllAtOnceEndQuietlyWhenTheMageDiesAndTheRunIsOver)
{
    SkillStage test;
    enterWithAll(test);
    castAll(test);
    test.wait(0.6f);
    test.battle()->hurtPlayer(1000000); // through his armour, which answers once more
    // There is no battle any more once the run is over, and the second that follows gives
    // leftovers of the spells time to act without one.
    EXPECT_TRUE(test.until([&] { return !test.battle(); }, 10));
    test.wait(1);
    EXPECT_EQ(test.log(), "");
}
