/*
 * Runs the enemies of the config table through whole fights in three chapters, then kills them and
 * looks for anything they left behind. Each fight goes through the same stages: enter a room,
 * begin the enemy, follow it with watchFight, and end it with killAndSweep, which also reads the
 * log. StepProbe objects let watchFight notice when an enemy goes from one step of its loop to the
 * next. A last test measures how much HP the young of breeding enemies bring into a room.
 */
#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Game/Battle/Base/LaserBase.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BulletFollowAroundCenterNode.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyUniqueAttackBase.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyLimitedTimeAction.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/EnemyFollowPosHelper.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/picture/Picture.h"
#include "tests/support/EnemyStage.h"
#include <gtest/gtest.h>
#include <set>

namespace {

constexpr float longestStep = 15; // seconds

// What would still hurt or warn.
int countLeftovers()
{
    MapParent* map = current::mapParent();
    int count = int(EnemyStage::bullets().size());
    for (Node* node : findAll<Node>(current::battle())) {
        const auto* weapon = dynamic_cast<EnemyWeapon*>(node);
        const auto* sprite = dynamic_cast<Sprite*>(node);
        // The picture alone is not enough to make a sprite a warning mark. It also has to hang
        // directly on the map at the level of the floor marks.
        const bool isMark = sprite && sprite->getParent() == map && sprite->getZ() == mapZ::floorMarks &&
                            (sprite->getFrame() == pictures::find("enemy_jump_target.png") ||
                             sprite->getFrame() == pictures::find("enemy_jump_target_wide.png") ||
                             sprite->getFrame() == pictures::find("biggun_target.png") ||
                             sprite->getFrame() == pictures::find("ui_line.png"));
        // A weapon counts only while its body is enabled, as one without a working body cannot
        // hurt. The conditions are joined into a single truth value, so a node that meets several
        // of them still adds just 1.
        count += isMark || (weapon && weapon->getBody() && weapon->getBody()->isEnabled()) ||
                 dynamic_cast<LaserBase*>(node) || dynamic_cast<HintLine*>(node) ||
                 dynamic_cast<EnemyActionBase*>(node) || dynamic_cast<EnemyUniqueAttackBase*>(node) ||
                 dynamic_cast<BulletFollowAroundCenterNode*>(node);
    }
    return count;
}

// Each step begins by stopping what the one before has left running, and so gives itself away.
class StepProbe : public EnemyActionBase {
public:
    explicit StepProbe(BaseEnemy* enemy) : EnemyActionBase(enemy)
    {
        // The enemy becomes its parent, and being on the list of limited actions gets it removed
        // when the next step begins. Both are needed for the weak pointer in watchFight to turn
        // null.
        setTargetEnemyAsParent();
        enemy->getEnemyLimitedTimeAction()->pushLimitedEnemyAction(this);
    }
};

// As many as all its loops can have together. The jelly boss has only a manual one.
int countSteps(const EnemyChapterConfig& chapter)
{
    int steps = 0;
    // Without normal loops the manual ones are counted three times over. A group adds its greatest
    // number of repeats times the steps of its first alternative: 2 repeats of 3 steps give 6. An
    // empty list of alternatives would throw here.
    for (const auto& loop : chapter.hasNormalLoops ? chapter.normalLoops : std::vector(3, chapter.manualLoops))
        for (const EnemyChapterLoop& group : loop)
            steps += group.maxTimes * int(group.alternatives.at(0).size());
    return steps;
}

// It fights a mage who stands still, through all its loops and into the next.
void watchFight(EnemyStage& test, BaseEnemy* enemy)
{
    const Rect floor = current::map()->getMapBrickNodeBoundBox();
    const auto leavesTheMap = [=] {
        const bool aloft = enemy->getJumping() || !enemy->isFootPhysicsEnable(); // a crash goes into the wall and back
        return !aloft && !floor.contains(enemy->getPosition());
    };

    const int steps = countSteps(*enemy->getEnemyChapterConfig());
    // The comparison includes steps itself, so one more step than the loops can hold is watched,
    // which leads into the next round. An enemy may die by its own action, and that ends the watch
    // without a failure.
    for (int step = 0; steps > 0 && step <= steps && !enemy->isDead(); ++step) {
        const Weak<StepProbe> probe = make<StepProbe>(enemy);
        // A failed ASSERT leaves only this function. The caller goes on and still kills the enemy
        // and sweeps the room.
        ASSERT_TRUE(test.until([&] { return !probe || leavesTheMap(); }, longestStep)) << "stuck after step " << step;
        ASSERT_FALSE(leavesTheMap());
    }
    for (int second = 0; steps == 0 && second < 6; ++second) { // one endless move
        const Vec2 before = enemy->getPosition();
        ASSERT_FALSE(test.until(leavesTheMap, 1));
        EXPECT_NE(enemy->getPosition(), before);
    }
}

// Whatever it is doing: as it is, frozen, or as a sheep.
void killAndSweep(EnemyStage& test, BaseEnemy* enemy, int manner)
{
    // Asked again and again until the state takes hold. Freezing is tried each time, but turning
    // into a sheep waits for a moment when the enemy can be paused and hurt and is not jumping. A
    // death in the meantime also ends the wait.
    const auto isHeld = [=] {
        if (manner == 1)
            enemy->checkTurnFrozen(100, 5);
        else if (enemy->getEnablePause() && enemy->isEnableHurt() && !enemy->getJumping())
            enemy->turnSheep(5);
        return enemy->isFrozen() || enemy->isSheep() || enemy->isDead();
    };
    if (manner != 0) {
        EXPECT_TRUE(test.until(isHeld, 10));
        test.frames(10);
    }
    test.clearRoom();
    EXPECT_EQ(current::roomData()->getEnemyCount(), 0);

    int waited = 0;
    // Things already in flight may run out by themselves. The counter allows 29 waits of 0.5 s, so
    // 14.5 s in all, before what remains is taken as left behind.
    while (countLeftovers() > 0 && ++waited < 30)
        test.wait(0.5f);
    EXPECT_EQ(countLeftovers(), 0);
    // Enemies reserve the cells they are heading for, and a mark that outlives its enemy would
    // keep others away from that cell. The running number is split into row and column: with 11
    // columns, 25 is row 2, column 3.
    const CellFlags& marks = test.battle()->getEnemyFollowPosHelper()->getMapBlockEnemyFollowPos();
    for (int cell = 0; cell < marks.getRowCount() * marks.getColumnCount(); ++cell)
        EXPECT_FALSE((marks[{cell / marks.getColumnCount(), cell % marks.getColumnCount()}]));
    EXPECT_EQ(test.takeLog(), "");
}

// These go their own way, and hurt only who steps into it.
bool seeksTheMage(const EnemyConfig& config)
{
    static const std::set<std::string> blind = {"cake-mini", "cupcake", "jelly", "tea"};
    return !blind.contains(config.name) && !(config.name == "egg" && config.isElite()); // its mints curve away
}

class EnemyRoster : public testing::TestWithParam<int> {};

TEST_P(EnemyRoster, EachSmallEnemyFightsAndDiesCleanly)
{
    const int chapter = GetParam();
    EnemyStage test;
    // Starting from the chapter gives the same enemy another delay and another manner of death in
    // each chapter. In chapter 1 the first enemy waits 0.25 s and dies as a sheep, the second
    // waits 0.5 s and dies as it is.
    int turn = chapter;
    for (const int id : ResConfigSer::getInstance()->getAllEnemyIds()) {
        const EnemyConfig& config = *ResConfigSer::getInstance()->getEnemyConfig(id);
        if (config.isBoss() || config.name == "question" || config.name == "heart")
            continue;
        SCOPED_TRACE(id);
        test.enter({.chapter = chapter});
        test.place({4, 5});
        BaseEnemy* enemy = test.begin(id, {8, 5});
        watchFight(test, enemy);
        if (seeksTheMage(config)) {
            EXPECT_TRUE(test.until([&] { return test.hurtTaken() > 0; }, 20));
        }
        test.wait(0.25f * float(turn % 11)); // so that the deaths fall into all kinds of steps
        killAndSweep(test, enemy, ++turn % 3);
    }
}

TEST_P(EnemyRoster, EachBossFightsAndDiesCleanly)
{
    const int chapter = GetParam();
    EnemyStage test;
    // Going through the loops in order makes the number of steps from countSteps enough to see
    // them all. With a random choice some could be missed.
    TestData::s_bossLoopInOrder = true;
    int turn = chapter;
    for (const int id : ResConfigSer::getInstance()->getAllEnemyIds()) {
        if (!ResConfigSer::getInstance()->getEnemyConfig(id)->isBoss())
            continue;
        SCOPED_TRACE(id);
        test.enter({.type = GuankiaType::boss, .rows = 16, .columns = 13, .chapter = chapter});
        test.place({3, 6});
        BaseEnemy* boss = test.begin(id, {8, 6});
        watchFight(test, boss);
        EXPECT_GT(test.hurtTaken(), 0);
        test.wait(1.5f * float(chapter));
        killAndSweep(test, boss, ++turn % 3);
    }
}

// The aim takes the nearest enemy, so a breeder is hurt only by the fire that its young leave over. A new mage deals
// 100 a second, and several breeders may share a room.
TEST_P(EnemyRoster, TheYoungOfABreederTakeLessThanATenthOfANewMagesFire)
{
    constexpr int seconds = 40;
    EnemyStage test;
    TestData::s_bossLoopInOrder = true;
    for (const int id : {150, 151, 12, 72, 82}) {
        SCOPED_TRACE(id);
        test.enter({.type = GuankiaType::boss, .rows = 16, .columns = 13, .chapter = GetParam(), .index = 0});
        const BaseEnemy* twin = test.spawnDummy({15, 0}, 1000, id); // a jelly sheds only in company
        const BaseEnemy* breeder = test.begin(id, {8, 6});
        int youngHP = 0;
        for (int second = 0; second < seconds; ++second) {
            test.wait(1);
            // The list is copied because deadWithType may change the live one during the walk.
            // Each of the young is counted with its full HP once it has begun, and removed at once
            // so that the next second does not count it again.
            for (BaseEnemy* enemy : std::vector(test.battle()->getLiveEnemyies())) {
                if (enemy != breeder && enemy != twin && enemy->getLoopStarted()) {
                    youngHP += enemy->getFullHP();
                    enemy->deadWithType(BaseEnemy::DeadType::removed);
                }
            }
        }
        EXPECT_GT(youngHP, 0);
        // A new mage deals 100 * 40 = 4000 in this time, and a tenth of that is 400. The check
        // above it makes sure that the breeder had young at all, since 0 would pass this limit.
        EXPECT_LT(youngHP, 10 * seconds);
    }
}

INSTANTIATE_TEST_SUITE_P(Chapter, EnemyRoster, testing::Values(1, 2, 3), testing::PrintToStringParamName());

} // namespace
