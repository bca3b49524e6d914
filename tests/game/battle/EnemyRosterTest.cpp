#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Game/Battle/Base/LaserBase.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BulletFollowAroundCenterNode.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyUniqueAttackBase.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Common/EnemyLoopConfig.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/EnemyFollowPosHelper.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "engine/app/Loop.h"
#include "engine/physics/PhysicsBody.h"
#include "engine/picture/Picture.h"
#include "tests/support/EnemyStage.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <set>

namespace {

constexpr float longestIdle = 4; // seconds without a move, a new pose or a shot

struct Entry {
    int id;
    float seconds; // in which it goes through all its loops in any chapter
};

const Entry bosses[] = {{12, 30}, {22, 50},  {52, 35},  {62, 45},  {72, 35}, {82, 30},
                        {92, 36}, {102, 42}, {122, 28}, {132, 36}, {502, 55}};

// What would still hurt or warn.
int countLeftovers()
{
    MapParent* map = current::mapParent();
    int count = int(EnemyStage::bullets().size());
    for (Node* node : findAll<Node>(current::battle())) {
        const auto* weapon = dynamic_cast<EnemyWeapon*>(node);
        const auto* sprite = dynamic_cast<Sprite*>(node);
        const bool isMark = sprite && sprite->getParent() == map && sprite->getZ() == mapZ::floorMarks &&
                            (sprite->getFrame() == pictures::find("enemy_jump_target.png") ||
                             sprite->getFrame() == pictures::find("biggun_target.png") ||
                             sprite->getFrame() == pictures::find("ui_line.png"));
        count += isMark || (weapon && weapon->getBody() && weapon->getBody()->isEnabled()) ||
                 dynamic_cast<LaserBase*>(node) || dynamic_cast<HintLine*>(node) ||
                 dynamic_cast<EnemyActionBase*>(node) || dynamic_cast<EnemyUniqueAttackBase*>(node) ||
                 dynamic_cast<BulletFollowAroundCenterNode*>(node);
    }
    return count;
}

// The animations that it can't help playing on the way through its normal loops.
std::set<CharacterState> statesOfLoops(const BaseEnemy* enemy)
{
    std::set<CharacterState> states;
    for (const auto& loop : enemy->getEnemyChapterConfig()->normalLoops)
        for (const EnemyChapterLoop& group : loop)
            for (int id : group.alternatives.at(0))
                states.insert(ResConfigSer::getInstance()->getEnemyLoopConfig(id)->actionAnim);
    states.erase(CharacterState::stay); // what an action plays in its place may come in the same frame
    return states;
}

// It fights a mage who stands in the middle of the room.
void watchFight(EnemyStage& test, BaseEnemy* enemy, float seconds)
{
    std::set<CharacterState> unseen = statesOfLoops(enemy);
    const Rect floor = current::map()->getMapBrickNodeBoundBox();
    auto last = std::tuple(enemy->getPosition(), CharacterState::none, std::size_t(0));
    float idle = 0;
    for (float time = 0; time < seconds && !enemy->isDead(); time += frameInterval) {
        test.frames(1);
        const auto now =
            std::tuple(enemy->getPosition(), enemy->getAnimController()->getCurCharacterState(), test.bullets().size());
        unseen.erase(std::get<CharacterState>(now));
        const bool throwsGears = enemy->getEnemyConfig()->name == "doupeng" && int(time) % 2 == 0 &&
                                 std::ranges::any_of(findAll<EnemyActionBase>(current::mapParent()), [](Node* action) {
                                     return action->getParent() == current::mapParent();
                                 });
        idle = now == std::exchange(last, now) && !throwsGears ? idle + frameInterval : 0;
        ASSERT_LT(idle, longestIdle) << "stands still at " << time;
        const bool aloft = enemy->getJumping() || !enemy->isFootPhysicsEnable(); // a crash goes into the wall and back
        ASSERT_TRUE(aloft || floor.contains(enemy->getPosition())) << "leaves the map at " << time;
    }
    EXPECT_EQ(unseen, std::set<CharacterState>());
}

// Whatever it is doing: as it is, frozen, or as a sheep.
void killAndSweep(EnemyStage& test, BaseEnemy* enemy, int manner)
{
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
    while (countLeftovers() > 0 && ++waited < 30)
        test.wait(0.5f);
    EXPECT_EQ(countLeftovers(), 0);
    const CellFlags& marks = test.battle()->getEnemyFollowPosHelper()->getMapBlockEnemyFollowPos();
    for (int cell = 0; cell < marks.getRowCount() * marks.getColumnCount(); ++cell)
        EXPECT_FALSE((marks[{cell / marks.getColumnCount(), cell % marks.getColumnCount()}]));
    EXPECT_EQ(test.takeLog(), "");
}

// These go their own way, and hurt only who steps into it.
bool seeksTheMage(const EnemyConfig& config)
{
    static const std::set<std::string> blind = {"cake-mini", "jelly", "question", "tea"};
    return config.isBoss() || !blind.contains(config.name);
}

class EnemyRoster : public testing::TestWithParam<int> {};

TEST_P(EnemyRoster, EachSmallEnemyFightsAndDiesCleanly)
{
    const int chapter = GetParam();
    EnemyStage test;
    int turn = chapter;
    for (const int id : ResConfigSer::getInstance()->getAllEnemyIds()) {
        const EnemyConfig& config = *ResConfigSer::getInstance()->getEnemyConfig(id);
        if (config.isBoss() || config.name == "question" || config.name == "heart")
            continue;
        SCOPED_TRACE(id);
        test.enter({.chapter = chapter});
        test.place({4, 5});
        BaseEnemy* enemy = test.begin(id, {8, 5});
        watchFight(test, enemy, config.name == "doupeng" && config.isElite() ? 30 : 9);
        if (seeksTheMage(config)) {
            EXPECT_TRUE(test.until([&] { return test.hurtTaken() > 0; }, 20));
        }
        killAndSweep(test, enemy, ++turn % 3);
    }
}

TEST_P(EnemyRoster, EachBossFightsAndDiesCleanly)
{
    const int chapter = GetParam();
    EnemyStage test;
    TestData::s_bossLoopInOrder = true;
    int turn = chapter;
    for (const int id : ResConfigSer::getInstance()->getAllEnemyIds()) {
        if (!ResConfigSer::getInstance()->getEnemyConfig(id)->isBoss())
            continue;
        SCOPED_TRACE(id);
        const Entry* entry = std::ranges::find(bosses, id, &Entry::id);
        ASSERT_NE(entry, std::end(bosses));
        test.enter({.type = GuankiaType::boss, .rows = 16, .columns = 13, .chapter = chapter});
        test.place({3, 6});
        BaseEnemy* boss = test.begin(id, {8, 6});
        watchFight(test, boss, entry->seconds);
        EXPECT_GT(test.hurtTaken(), 0);
        killAndSweep(test, boss, ++turn % 3);
    }
}

INSTANTIATE_TEST_SUITE_P(Chapter, EnemyRoster, testing::Values(1, 2, 3), testing::PrintToStringParamName());

} // namespace
