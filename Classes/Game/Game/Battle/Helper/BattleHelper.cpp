/*
 * Shared helpers for what happens around a battle's fighters: area damage, the consequences of an
 * enemy's death, drops, scaled damage to the mage and simple projectiles. They keep no state and
 * find the battle, map and mage through the current:: functions. A death has two separate entries:
 * dealWithEnemyDeadTrigger for splits, bursts and loops, and checkDropHPOnEnemyDead for hearts.
 * Effects that take time are built as actions and run on the room or on the sprite itself, so
 * these functions return before such effects are over.
 */
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/Helper/CreateBulletPath.h"
#include "Classes/Game/Game/Battle/Helper/CreateEnemyAction.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"
#include "Classes/Game/Game/Common/Battle/AStarSearch.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/PlayerAttackEnemyAngle.h"
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/Cells/MapPosFinder.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureBase.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/PlayerBaseData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Loop.h"
#include <algorithm>
#include <cmath>

namespace {

// The range of distances from the dead enemy's cell in which the split ones look for a landing
// place.
constexpr MinMaxInt splitDistance = {2, 3};
constexpr float seldomBlastChance = 0.2f; // they die by the dozen

// The floor for a plain heart. A base HP of 1000 gives 125, while 600 would give 75 and is raised
// to 100. The multiple for bosses and artifacts comes after the floor.
constexpr int leastHeartValue = 100;
constexpr float heartShareOfHP = 0.125f;
constexpr float heartScale = 0.7f;
constexpr float bossHeartScale = 1;

constexpr float iceArrowSpeed = 1800;

int nearestInt(float value) { return int(std::lround(value)); }

void burstInto(int barrageId, const BaseEnemy* enemy)
{
    current::battle()->getEnemyBarrageManager()->splitBullet(barrageId, enemy->getBodyCenterPoint(), 0, nullptr);
}

// An id of 0 or below means that no curse causes bursts. Bosses never burst by it.
void checkCurseBlast(const BaseEnemy* enemy)
{
    const int barrageId = NegativeArtifactSystem::getInstance()->getPlayerData()->getBlastBarrageIDOnEnemyDead();
    const EnemyConfig* config = enemy->getEnemyConfig();
    if (barrageId <= 0 || config->isBoss())
        return;
    // The dice are rolled only for enemies with the trait, of which about one in five bursts; the
    // others do so each time.
    if (!config->traits.seldomBurstsByCurse || RandUtil::randFloat(0, 1) <= seldomBlastChance)
        burstInto(barrageId, enemy);
}

// Bosses skip the chance: they drop a heart unless the room is the queen's or it is the first run.
// Other enemies roll against PDTypeDropHPChance. Enemies created during the battle give none, so
// that splitting and summoning yield no extra hearts.
bool dropsHeart(const BaseEnemy* enemy)
{
    const CommonData* game = CommonData::getInstance();
    if (enemy->getCreatedOnBattle() || (game->isNormalGame() && game->getTurnGuankiaIndex() <= 1))
        return false;
    if (enemy->getEnemyType() == EnemyType::boss) // unless the run ends with it
        return !GameRoot::getInstance()->isQueenBossGuankia() &&
               !LocalDataSer::getInstance()->getValue(LocalDataType::firstRun);
    // The test for above 0 matters, as a roll of exactly 0 would pass the comparison with a chance
    // of 0.
    const float chance = roomValue(PDTypeDropHPChance);
    return chance > 0 && RandUtil::randFloat(0, 1) <= chance;
}

} // namespace

void BattleHelper::hurtAreaEnemys(Vec2 point, float radius, const Function<void(BaseEnemy*)>& hurt, BaseEnemy* leaveOut)
{
    // Does nothing outside a battle. The radius loses its fraction: 149.9 searches within 149.
    if (const GameLayerBattle* battle = current::battle())
        for (BaseEnemy* enemy : battle->getEnemyTargetFinder()->getNearEnemys(point, int(radius), leaveOut, false))
            hurt(enemy);
}

float BattleHelper::computeEnemyTargetAngle(Vec2 from, float bulletVelocity, BaseEnemy* enemy)
{
    return PlayerAttackEnemyAngle::find(from, bulletVelocity, enemy);
}

// The chapter's own trigger takes precedence: an enemy that splits or bursts by its config is not
// checked for the curse as well.
void BattleHelper::dealWithEnemyDeadTrigger(BaseEnemy* enemy)
{
    const EnemyChapterConfig* chapter = enemy->getEnemyChapterConfig();
    if (chapter->dieTriggerType == DieTriggerType::enemies)
        splitEnemies(chapter->dieTriggerId, chapter->dieTriggerCount, enemy->getMapPos());
    else if (chapter->dieTriggerType == DieTriggerType::barrage)
        burstInto(chapter->dieTriggerId, enemy);
    else
        checkCurseBlast(enemy);
    // With no enemy left in the room, a death starts no further loop.
    if (current::roomData()->getEnemyCount() > 0)
        EnemyLoopManager::startLoopForDeadIfNeed(enemy);
}

void BattleHelper::splitEnemies(int enemyId, int count, const MapPos& cell)
{
    if (count <= 0)
        return;
    const Vec2 from = current::map()->getBrickPosition(cell);
    std::vector<MapPos> cells =
        MapPosFinder::createMultEmptyPos(cell, count, splitDistance, {.byOccupancy = true}).cells;
    // The finder's list may differ in length from the count. Cutting to the smaller of the two
    // never adds made-up cells: with room for only 2 of 3 enemies, 2 appear.
    cells.resize(std::min(cells.size(), std::size_t(count)));
    for (const MapPos& landing : cells)
        CreateEnemyActionJump::show(enemyId, from, landing, CommonData::getInstance()->getEnemyLoopChapter());
}

// The heart falls only on an active cell that the mage can reach on foot; otherwise it is lost and
// not moved elsewhere.
void BattleHelper::checkDropHPOnEnemyDead(BaseEnemy* enemy)
{
    const MapPos cell = enemy->getMapPos();
    if (!dropsHeart(enemy) || !GameHelper::isActivePos(cell) ||
        !CheckPathExist::checkCommon(current::mage()->getMapPos(), cell))
        return;
    const bool boss = enemy->getEnemyType() == EnemyType::boss;
    const int plain = std::max(leastHeartValue, nearestInt(float(PlayerBaseData::getBaseHPCount()) * heartShareOfHP));
    // The artifact's value is added to the base multiple. With a value of 1, a plain heart of 125
    // gives 250, and a boss's gives 375.
    const float multiple = roomValue(PDTypeDropHPValue) + (boss ? 2 : 1);
    make<BonusHeart>()->show(nearestInt(float(plain) * multiple), current::map()->getBrickPosition(cell),
                             boss ? bossHeartScale : heartScale);
}

void BattleHelper::checkDropBloodBottle(float chance, Vec2 point)
{
    const MapPos cell = GameHelper::getMapPosWithMapPoint(point);
    // Comparing with >= makes a chance of 0 never drop, even on a roll of 0.
    if (RandUtil::randFloat(0, 1) >= chance || !GameHelper::isActivePos(cell))
        return;
    // The bottle stands at the cell's position, not at the exact point that was passed.
    const Vec2 place = current::map()->getBrickPosition(cell);
    current::mapParent()->add(make<BloodBottle>(), {.at = place, .z = mapZ::standingAt(place)})->createTrigger();
}

void BattleHelper::adjustHurtPlayerHP(int& hurt)
{
    const float multiple = current::mode()->getEnemyHurtMultiple(current::statistics().getGameTurn(),
                                                                 CommonData::getInstance()->getGuankiaIndex());
    // Changes the caller's number in place and rounds it: 15 at a multiple of 1.5 becomes 23. The
    // test switch overrides the multiple altogether.
    hurt = TestData::s_minHurtPlayer ? 1 : nearestInt(float(hurt) * multiple);
}

// On the room and not on the scene, so that the pause holds them.
void BattleHelper::onPlayerArmorLose()
{
    GameLayerBattle* battle = current::battle();
    if (!battle || battle->getGameData()->getOnArmorLoseFuncList().empty())
        return;
    // One function per frame interval, in the order of the list, instead of all at once.
    Action calls;
    for (const Function<void()>& function : battle->getGameData()->getOnArmorLoseFuncList())
        calls += {call(function), wait(frameInterval)};
    battle->run(calls);
}

void BattleHelper::createIceArrowAndShoot(Vec2 from, float angle, const GameSkillIceInfo& info, int reflections)
{
    auto* arrow = static_cast<PlayerBullet*>(
        BarrageManager::createBaseBullet(from, BulletType::player, BulletId::iceArrow, true, info.hurt));
    // The info is captured by value, because the arrow hits long after this function has returned
    // and the caller's reference may be gone.
    arrow->setOnHitEnemyFunc([info](BaseEnemy* enemy) { info.applyTo(enemy); });
    BarrageManager::shootBullet(arrow, angle, iceArrowSpeed, nullptr, reflections);
}

// Flies the sprite along a path of straight legs, one for each stretch between bounces, then calls
// onEnd with the final place in the parent's coordinates. The whole flight is computed beforehand,
// so obstacles that change on the way do not alter it.
void BattleHelper::shootObject(BaseSprite* sprite, float angle, float speed, Function<void(Vec2)> onEnd,
                               bool obstaclesBlock, bool removeAtEnd, int reflections)
{
    Action flight;
    Vec2 at = sprite->getPosition();
    // Without a parent or a speed above 0 no leg is added. The sprite stays put, but onEnd still
    // runs, with its present position.
    if (expect(sprite->getParent() && speed > 0)) {
        const Vec2 start = sprite->getWorldPosition();
        for (const Vec2 wall : CreateBulletPath::create(start, start, angle, reflections, obstaclesBlock).points) {
            // The path is in world coordinates and the move in the parent's, so each point is
            // converted before the leg is measured.
            const Vec2 leg = sprite->getParent()->toLocal(wall) - at;
            at += leg;
            // The sprite turns as each leg begins. The time follows from the length: a leg of
            // (300, 400) is 500 long and takes half a second at a speed of 1000.
            flight += {call([sprite, leg] { sprite->setAngle(leg.heading()); }), moveTo(leg.length() / speed, at)};
        }
    }
    flight += call([sprite, onEnd, at, removeAtEnd] {
        // Called before the removal, while the sprite is still in its place.
        onEnd(at);
        if (removeAtEnd)
            sprite->removeSelf();
    });
    sprite->run(flight);
}

void BattleHelper::runCountActions(int count, const Function<void()>& function, float delay)
{
    if (count > 0)
        current::room()->run(repeat(count, {call(function), wait(delay)}));
}
