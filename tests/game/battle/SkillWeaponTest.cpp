/*
 * Launches weapons, shooters and bouncers by hand, without the skills that own them, and checks
 * whom they hit, how hard and when they report their end. Most tests set up a Yard, place heavy
 * dummies on cells, start one piece and let time pass. Bouncers and ejectors report through
 * callbacks into the Yard's own fields, while other tests read the losses from the enemies.
 * Enemies, losses and the count of ends carry over within a test, so its steps depend on those
 * before them. Cells are row and column, 100 points apart; angle 0 points right and pi / 2 up.
 */
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/Helper/EnemyLightingMgr.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerAbsorb.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/PlayerSkillRuneMgr.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/BonuceBetweenEnemy.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/DarkLaser.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/EjectionEnemys.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/EnemyLinkLighting.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/LightingSprite.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/PlayerSkillShooter.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/PoisonThorn.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/SkillWeapons.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/ThunderBallMgr.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "tests/support/BattleStage.h"
#include <cmath>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The mage stands on (0, 5) and does not shoot. The enemies are too heavy to be moved by a hit.
struct Yard : BattleStage {
    explicit Yard(const TestRoom& layout = {})
    {
        holdFire();
        enter(layout);
    }

    BaseEnemy* enemyAt(MapPos cell) { return spawnDummy(cell, 100000, 60); }

    template <class T>
    T* put(T* node, MapPos cell)
    {
        return current::mapParent()->add(node, {.at = pointOf(cell)});
    }

    BaseSprite* bounce(int hops)
    {
        BaseSprite* potion = put(make<BaseSprite>(), {0, 5});
        battle()->add(make<BonuceBetweenEnemy>(potion, hops, 500, noteHit, noteEnd));
        return potion;
    }

    // The plan is a copy, and its speed, range and callbacks are overwritten here; a test chooses
    // only the rest, such as count, reuseHit or returnNode. Nothing flies before start().
    Node* eject(EjectionEnemys::Plan plan)
    {
        Node* leaf = put(make<Node>(), {0, 5});
        plan.speed = 1500;
        plan.range = 800;
        plan.onHit = noteHit;
        plan.onFinish = noteEnd;
        battle()->add(make<EjectionEnemys>(leaf, plan))->start();
        return leaf;
    }

    // Hands over the hits and empties the list, so the next call starts afresh. Hits from waits
    // made since the last call are included.
    std::vector<BaseEnemy*> takeHits(float time)
    {
        wait(time);
        return std::exchange(hits, {});
    }

    std::vector<BaseEnemy*> hits;
    // Not reset by takeHits, so the expected number grows in the course of a test.
    int ends = 0;
    const Function<void(BaseEnemy*, float)> noteHit = [this](BaseEnemy* enemy, float) { hits.push_back(enemy); };
    const Function<void(Node*)> noteEnd = [this] { ++ends; };
};

void kill(BaseEnemy* enemy) { HurtEnemy::hurtEnemyWithAngle(enemy, {.hurt = 10000000}, 0); }

} // namespace

TEST(SkillWeapons, EachHitsWhatItFliesThroughAndLaysItsElementOn)
{
    Yard test;
    const BaseEnemy* burnt = test.enemyAt({5, 1});
    const BaseEnemy* frozen = test.enemyAt({5, 5});
    const BaseEnemy* poisoned = test.enemyAt({5, 9});
    // From row 2 to row 5 are 300 points, which take 0.15 s at 2000 a second, well within the 0.3
    // s waited below.
    BattleHelper::shootObject(test.put(make<FireBall>(GameSkillFireInfo{30, 5}), {2, 1}), pi / 2, 2000, {}, false, true,
                              0);
    BattleHelper::shootObject(test.put(make<IceArrow>(GameSkillIceInfo{40, 2, 3}), {2, 5}), pi / 2, 2000, {}, false,
                              true, 0);
    // Two thorns, 90 to the right of the enemy and 110 to the left. Only one may reach it: the
    // loss below is 50 and not 100.
    SkillCreator::createPoisonThorn({50, 4}, test.pointOf({5, 9}) + Vec2(90, 0), 1)->checkHurtEnemy();
    SkillCreator::createPoisonThorn({50, 4}, test.pointOf({5, 9}) - Vec2(110, 0), 1)->checkHurtEnemy();
    test.wait(0.3f);
    EXPECT_EQ(burnt->getTotalHPLost(), 30);
    EXPECT_TRUE(burnt->isFired());
    EXPECT_EQ(frozen->getTotalHPLost(), 40);
    EXPECT_TRUE(frozen->isFrozen());
    EXPECT_EQ(poisoned->getTotalHPLost(), 50);
    EXPECT_TRUE(poisoned->isPoisoned());
    test.wait(1.3f);
    EXPECT_FALSE(test.find<FireBall>() || test.find<IceArrow>() || test.find<PoisonThorn>());
}

TEST(SkillWeapons, ThunderBallsBurstOnAnEnemyOrAtTheWallAndTheLastOneSaysSo)
{
    Yard test;
    const BaseEnemy* struck = test.enemyAt({4, 5});
    const BaseEnemy* beside = test.enemyAt({6, 8});
    auto* balls = current::mapParent()->add(make<ThunderBallMgr>([&] { ++test.ends; }));
    balls->createThunderBall(test.pointOf({2, 5}), {60, 7});
    // Angle pi sends it left, away from both enemies. It is still flying at 0.8 s, which is why no
    // end is reported then although the first ball has burst; after the last one the callback
    // comes once, not once a ball.
    balls->createThunderBallWithShootAngle(test.pointOf({0, 5}), {60, 7}, pi); // 550 to the wall
    test.wait(0.8f);
    EXPECT_EQ(struck->getTotalHPLost(), 60);
    EXPECT_EQ(beside->getTotalHPLost(), 7);
    EXPECT_EQ(test.ends, 0);
    test.wait(0.8f);
    EXPECT_EQ(test.ends, 1);
}

TEST(SkillShooter, ItFiresRingsAndAimedSpreadsAndRestsInThePause)
{
    Yard test;
    test.enemyAt({8, 5});
    // The angles below are measured from here, so 0 degrees is straight at the enemy.
    const float aim = GameHelper::getDefaultSkillAttackAngle(false, 0);
    using enum PlayerSkillShooter::TowardType;
    std::vector<int> degrees;
    const auto create = [&](int, float angle) {
        degrees.push_back(int(std::lround(toDegrees(angle - aim))));
        return test.put(make<BaseSprite>(), {3, 5});
    };
    // Four shots make the circle, so they are 90 degrees apart and the fifth starts again at 0.
    // The end is reported for each thing fired, six times in all.
    PlayerSkillShooter::show(6, 3000, 0.1f, create, test.noteEnd, {.toward = ring, .reflections = 1, .circleCount = 4});
    // Shots go off at 0, 0.1 and 0.2 s. The second of pause that follows would be long enough for
    // the other three.
    test.wait(0.25f);
    test.battle()->pauseRoom();
    test.wait(1);
    EXPECT_EQ(degrees.size(), 3);
    test.battle()->resumeRoom();
    test.wait(2);
    EXPECT_THAT(degrees, ElementsAre(0, 90, 180, 270, 0, 90));
    EXPECT_EQ(test.ends, 6);
    EXPECT_FALSE(test.find<PlayerSkillShooter>());

    // Without a circleCount the circle is split by the number of shots: 360 / 3 = 120 degrees.
    EXPECT_NEAR(PlayerSkillShooter::createAngleFunc(3, {.toward = ring})(1) - aim, toRadians(120), 0.001);
    for (const auto& [count, spread] : {std::pair(4, 22.5f), std::pair(30, 33.75f)}) {
        const Function<float(int)> angleOf = PlayerSkillShooter::createAngleFunc(count, {.toward = aimed});
        float widest = 0;
        for (int shot = 0; shot < 300; ++shot)
            widest = std::max(widest, std::abs(toDegrees(angleOf(shot) - aim)));
        // Accepts spread - 1.01 to spread + 0.01, for four shots 21.49 to 22.51 degrees: no shot
        // may leave the spread, and one has to come near its edge.
        EXPECT_NEAR(widest, spread - 0.5f, 0.51f);
    }

    PlayerSkillShooter::show(3, 3000, 0, {}, test.noteEnd, {}); // its skill has gone
    test.wait(1);
    EXPECT_EQ(test.ends, 6);
}

TEST(Bouncer, ItPrefersFreshEnemiesButMakesDoWithOne)
{
    Yard test;
    // The end has to be reported within this very call, since no time passes before it is checked.
    test.bounce(3); // nobody is there
    EXPECT_EQ(test.ends, 1);
    EXPECT_FALSE(test.find<BonuceBetweenEnemy>());

    BaseEnemy* first = test.enemyAt({7, 5});
    const BaseSprite* potion = test.bounce(3);
    test.wait(0.2f);
    first->setPosition(test.pointOf({7, 4})); // the hop follows it
    EXPECT_THAT(test.takeHits(1.2f), ElementsAre(first, first, first));
    EXPECT_LT(potion->getPosition().distance(first->getPosition() + first->getChildCenterPoint()), 1);

    BaseEnemy* second = test.enemyAt({9, 7});
    // The first enemy, now at row 4, and the second are 361 apart; this one is 640 and 762 away
    // from them. With nobody fresh left, the third hop goes back to the first.
    test.enemyAt({12, 0}); // out of reach from both
    test.bounce(3);
    EXPECT_THAT(test.takeHits(1.4f), ElementsAre(first, second, first));
    EXPECT_EQ(test.ends, 3);

    test.bounce(2);
    test.wait(0.2f);
    // The target dies while the potion is on its way. That hop is used up, so only one of the two
    // hits is left for the second enemy.
    kill(first);
    EXPECT_THAT(test.takeHits(0.8f), ElementsAre(second));
    EXPECT_EQ(test.ends, 4);

    // If the potion vanishes, or the room changes under it as further down, the bouncer stops
    // without a hit and without reporting an end.
    BaseSprite* lost = test.bounce(5);
    test.wait(0.2f);
    lost->removeSelf();
    EXPECT_THAT(test.takeHits(1), IsEmpty());
    EXPECT_FALSE(test.find<BonuceBetweenEnemy>());
    test.bounce(5);
    test.frames(5);
    test.enter();
    EXPECT_THAT(test.takeHits(1), IsEmpty());
    EXPECT_EQ(test.ends, 4);
}

TEST(Ejector, ItNeverHitsOneTwiceInARowAndSkipsTheDead)
{
    Yard test;
    BaseEnemy* first = test.enemyAt({4, 5});
    // Alone in the room, an enemy is hit once and the other three go to waste, even with reuseHit.
    test.eject({.count = 4, .reuseHit = true});
    EXPECT_THAT(test.takeHits(1), ElementsAre(first));

    BaseEnemy* second = test.enemyAt({6, 8});
    test.eject({.count = 4, .reuseHit = true});
    EXPECT_THAT(test.takeHits(2), ElementsAre(first, second, first, second));
    // Without reuseHit two enemies mean two hits, whatever the count, and then the leaf flies on
    // to the returnNode.
    const Node* leaf = test.eject({.count = 4, .returnNode = test.mage()});
    EXPECT_THAT(test.takeHits(2), ElementsAre(first, second));
    EXPECT_LT(leaf->getPosition().distance(test.mage()->getPosition()), 0.1f);
    EXPECT_EQ(test.ends, 3);

    test.eject({.count = 2});
    // In 5 frames at 1500 a second the leaf covers 125 of the 400 points to the first enemy, so it
    // is in the air when that one dies.
    test.frames(5);
    kill(first);
    EXPECT_THAT(test.takeHits(1.5f), ElementsAre(second));
    EXPECT_EQ(test.ends, 4);

    Node* lost = test.eject({.count = 2});
    test.frames(5);
    lost->removeSelf();
    EXPECT_THAT(test.takeHits(1), IsEmpty());
    EXPECT_EQ(test.ends, 4);
    EXPECT_FALSE(test.find<EjectionEnemys>());
}

TEST(Lightning, ItJumpsToFiveNeighboursAndEachPairRestsForHalfASecond)
{
    Yard test;
    BaseEnemy* struck = test.enemyAt({6, 5});
    test.enemyAt({12, 5}); // 600 away
    for (const MapPos cell : {MapPos{6, 3}, {6, 7}, {4, 5}, {8, 5}, {8, 3}, {4, 7}})
        test.enemyAt(cell);
    const auto losses = [&] {
        std::vector<int> lost;
        for (const BaseEnemy* enemy : test.battle()->getEnemyies())
            lost.push_back(enemy->getTotalHPLost());
        return lost;
    };
    // The struck enemy itself loses nothing. The last two on the list are both 283 away, but only
    // the earlier one gets the fifth bolt.
    struck->onLighting(10);
    EXPECT_THAT(losses(), ElementsAre(0, 0, 10, 10, 10, 10, 10, 0));
    EXPECT_EQ(findAll<EnemyLinkLighting>(test.scene()).size(), 5);

    test.wait(0.4f);
    EXPECT_FALSE(test.find<EnemyLinkLighting>());
    // The five pairs are still resting, and the neighbour left out before gets nothing now either:
    // a resting neighbour keeps its place among the five.
    struck->onLighting(10);
    // The pair rests in both directions, so the first enemy stays at 0. Pairs that have not met
    // yet are free and take the 1.
    test.battle()->getEnemyies()[2]->onLighting(1); // nor back again
    EXPECT_THAT(losses(), ElementsAre(0, 0, 10, 11, 11, 11, 11, 0));
    test.wait(0.2f);
    struck->onLighting(10);
    EXPECT_THAT(losses(), ElementsAre(0, 0, 20, 21, 21, 21, 21, 0));

    kill(test.battle()->getEnemyies()[2]);
    test.frames(2);
    // No number is checked after this. Bolts whose enemy has died or whose room has gone just have
    // to get through another second.
    test.enter(); // with the bolts still in the air
    test.wait(1);
}

TEST(Lightning, ABoltHurtsAlongItsLengthOnlyWithABody)
{
    Yard test;
    const BaseEnemy* enemy = test.enemyAt({5, 7});
    const auto lossFrom = [&](bool withBody, float length, bool disabled = false) {
        // Starts 600 to the left of the enemy's middle and points right, so a length of 600
        // reaches it and 450 falls short.
        auto* bolt = current::mapParent()->add(make<LightingSprite>(AnimType::superLightning, withBody),
                                               {.at = enemy->getBodyCenterPoint() - Vec2(600, 0)});
        bolt->setLightingInfo(length, 0);
        if (disabled)
            bolt->setDiable();
        const int before = enemy->getCurrentHP();
        test.frames(3);
        bolt->removeSelf();
        return before - enemy->getCurrentHP();
    };
    EXPECT_EQ(lossFrom(true, 600), 100);
    EXPECT_EQ(lossFrom(true, 450), 0);
    EXPECT_EQ(lossFrom(true, 0), 0);
    EXPECT_EQ(lossFrom(false, 600), 0);
    EXPECT_EQ(lossFrom(true, 600, true), 0);
}

TEST(DarkLaser, ItEndsAtAnObstacleAndPushesTheWayItSweeps)
{
    Yard test({.obstacles = {{5, 6, 0, 1}}});
    // Not made with enemyAt, since this one has to be light enough to be pushed.
    const BaseEnemy* before = test.spawnDummy({5, 3});
    const BaseEnemy* behind = test.enemyAt({5, 8});
    auto* laser = current::mapParent()->add(make<DarkLaser>(40, 25, true), {.at = test.pointOf({5, 0}) + Vec2(0, 30)});
    laser->setLengthToWallWithAngle(0, 200);
    EXPECT_EQ(laser->getLength(), 200);
    // For a beam that points right, clockwise is downwards, so the enemy's y has to fall.
    laser->setClockWise(true);
    laser->setLengthToWallWithAngle(0, 2000);
    // From the middle of column 0 to the left edge of the obstacle in column 6.
    EXPECT_NEAR(laser->getLength(), 550, 15);
    test.wait(0.3f);
    EXPECT_EQ(before->getTotalHPLost(), 25);
    EXPECT_LT(before->getY(), test.pointOf({5, 3}).y - 5);
    EXPECT_EQ(behind->getTotalHPLost(), 0);
}

TEST(Absorbing, RunesWithinReachFlyToTheMageAndGoOffOnce)
{
    Yard test;
    const auto goesOff = [&](MapPos cell) {
        int times = 0;
        test.battle()->getPlayerSkillRuneMgr()->createSkillRune(
            {.skillType = SkillType::fireballSpell, .effect = [&] { ++times; }, .cell = cell});
        test.wait(2);
        // The effect holds a reference to the local counter, so no rune may outlive this call.
        test.battle()->getPlayerSkillRuneMgr()->clearALLRunesOnPassGame();
        return times;
    };
    test.place({2, 5});
    EXPECT_EQ(goesOff({3, 6}), 0);
    test.grant({ArtifactType::runeMagnet});
    test.enter();
    // Entering again puts the mage back on his starting cell, so he has to be placed once more.
    test.place({2, 5});
    EXPECT_EQ(goesOff({4, 7}), 1); // 283 of 300
    // 300 up and 100 across make 316, just out of reach.
    EXPECT_EQ(goesOff({5, 6}), 0);
}

TEST(Absorbing, AHoleSwallowsTheEnemyBulletsThatTouchIt)
{
    Yard test;
    test.put(make<PlayerAbsorbBulletNode>(), {5, 5})->tiePhysics(300);
    BaseBullet* bullet = BarrageManager::createBaseBullet(test.pointOf({10, 7}), BulletType::enemy, 2, false, 10);
    // Flies straight down column 7 and passes 200 beside the hole's centre, within its 300 but
    // never through the middle by itself.
    BarrageManager::shootBullet(bullet, -pi / 2, 600);
    const float scale = bullet->getScale();
    // Position and size are read in the frame in which the bullet dies, when it has been drawn to
    // the centre and has shrunk.
    ASSERT_TRUE(test.until([&] { return bullet->isDead(); }, 1));
    EXPECT_LT(bullet->getPosition().distance(test.pointOf({5, 5})), 1);
    EXPECT_LT(bullet->getScale(), 0.35f * scale);
}
