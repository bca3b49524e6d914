/*
 * Chooses targets by taking the room's live enemies, dropping those that may not be aimed at, and
 * picking from the rest by distance, configured HP or chance. getEnemies is the gate that every
 * search here passes through, so a change to its rules reaches them all. Nothing is remembered
 * between calls: each search starts from a fresh list and from where the mage and the enemies are
 * now. Filters work by exclusion, so callers combine them with "or".
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/Helper/CreateBulletPath.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

using Enemies = EnemyTargetFinder::Enemies;

constexpr int wholeRoom = 10000; // farther than any two points of a map
constexpr float bossReach = 1000;

bool isBoss(const BaseEnemy* enemy) { return enemy->getEnemyType() == EnemyType::boss; }

int configuredHp(const BaseEnemy* enemy) { return enemy->getEnemyConfig()->hp; }

// The list must not be empty, or the upper bound would be -1; both callers check that first.
BaseEnemy* anyOf(const Enemies& enemies) { return enemies[RandUtil::randInt(0, int(enemies.size()) - 1)]; }

bool isInLineOfFire(const BaseEnemy* enemy, const PlayerEntity* mage)
{
    // The direction comes from positions and the ray starts from a world point, so comparing the
    // two lengths counts on both spaces having the same scale.
    const Vec2 way = enemy->getAimedPoint() - mage->getPosition();
    const Vec2 from = mage->getWorldPosition();
    const BulletPathResult path = CreateBulletPath::create(from, from, way.heading(), 0, true);
    // The shot is clear if the path's first point lies beyond the enemy: with the enemy 400 away,
    // a first point at 550 passes and one at 300 blocks. hasPath comes first, so that front() is
    // read only when there is a path.
    return path.hasPath && from.distance(path.points.front()) > way.length();
}

} // namespace

bool compareEnemyDistance(BaseEnemy* a, BaseEnemy* b)
{
    const Vec2 mage = current::mage()->getBodyCenterPoint();
    return mage.distance(a->getBodyCenterPoint()) < mage.distance(b->getBodyCenterPoint());
}

Enemies EnemyTargetFinder::getEnemies(bool includeUnhurtable) const
{
    Enemies enemies = current::room()->getLiveEnemyies();
    std::erase_if(enemies, [=](const BaseEnemy* enemy) {
        // An enemy that can be hurt passes even when it is not visible; visibility counts only for
        // the unhurtable ones, and only if they were asked for.
        return !enemy->getEnemyConfig()->shootAble || !(enemy->getLoopStarted() || isBoss(enemy)) ||
               !(enemy->isEnableHurt() || (includeUnhurtable && enemy->isVisible()));
    });
    return enemies;
}

BaseEnemy* EnemyTargetFinder::getNearestEnemy(Vec2 point, bool includeUnhurtable, const Filter& leaveOut,
                                              float maxDistance, bool useShadowPoint) const
{
    BaseEnemy* nearest = nullptr;
    float least = wholeRoom;
    for (BaseEnemy* enemy : getEnemies(includeUnhurtable)) {
        if (leaveOut(enemy))
            continue;
        const float distance = point.distance(useShadowPoint ? enemy->getShadowPoint() : enemy->getBodyCenterPoint());
        // The limit itself still counts as near enough, and of two equally near enemies the first
        // in the list stays. Since `least` starts at wholeRoom, a larger maxDistance finds nothing
        // more.
        if (distance <= maxDistance && distance < least) {
            nearest = enemy;
            least = distance;
        }
    }
    return nearest;
}

BaseEnemy* EnemyTargetFinder::getNearestBossEnemy(Vec2 point, bool includeUnhurtable, const Filter& leaveOut) const
{
    // A true answer excludes, so the test for bosses is turned round here.
    const auto others = [&](BaseEnemy* enemy) { return !isBoss(enemy) || leaveOut(enemy); };
    return getNearestEnemy(point, includeUnhurtable, others, bossReach, true);
}

BaseEnemy* EnemyTargetFinder::getSkillDefaultAttackEnemy(bool includeUnhurtable, const Filter& leaveOut) const
{
    const Vec2 mage = current::mage()->getBodyCenterPoint();
    if (CommonData::getInstance()->getGuankiaType() == GuankiaType::boss)
        if (BaseEnemy* boss = getNearestBossEnemy(mage, false, leaveOut))
            return boss;
    return getNearestEnemy(mage, includeUnhurtable, leaveOut, wholeRoom, true);
}

// Asked in every frame: rays are cast nearest first, and only until one gets through.
BaseEnemy* EnemyTargetFinder::getMainBulletTargetEnemy() const
{
    const PlayerEntity* mage = current::mage();
    const auto distance = [mage](const BaseEnemy* enemy) {
        return mage->getPosition().distance(enemy->getAimedPoint());
    };

    Enemies enemies = getEnemies(false);
    BaseEnemy* nearest = nullptr;
    while (!enemies.empty()) {
        // Looking for the minimum again in each round spares a full sort: if the nearest enemy is
        // in the line of fire, one scan and one ray are enough.
        const auto next = std::ranges::min_element(enemies, {}, distance);
        if (isInLineOfFire(*next, mage))
            return *next;
        // Only the first round sets this, so it stays the nearest of all and serves as the answer
        // when every ray is blocked.
        if (!nearest)
            nearest = *next;
        enemies.erase(next);
    }
    return nearest;
}

BaseEnemy* EnemyTargetFinder::getBianxingshuTargetEnemy(const Filter& leaveOut) const
{
    Enemies enemies = getEnemies(false);
    std::erase_if(enemies, [&](BaseEnemy* enemy) {
        // getLoopStarted is asked again because getEnemies lets bosses through before their loop
        // has started.
        return leaveOut(enemy) || enemy->isSheep() || !enemy->getLoopStarted() || !enemy->getEnablePause() ||
               configuredHp(enemy) <= 0;
    });
    // On an empty list max_element returns end(), which must not be dereferenced.
    return enemies.empty() ? nullptr : *std::ranges::max_element(enemies, {}, configuredHp);
}

BaseEnemy* EnemyTargetFinder::getMinHPEnemy(bool includeUnhurtable) const
{
    const Enemies enemies = getEnemies(includeUnhurtable);
    return enemies.empty() ? nullptr : *std::ranges::min_element(enemies, {}, configuredHp);
}

BaseEnemy* EnemyTargetFinder::getRandEnemy(bool includeUnhurtable) const
{
    const Enemies enemies = getEnemies(includeUnhurtable);
    return enemies.empty() ? nullptr : anyOf(enemies);
}

Enemies EnemyTargetFinder::getRandEnemys(int count, bool fillUp, bool includeUnhurtable) const
{
    const Enemies enemies = getEnemies(includeUnhurtable);
    Enemies chosen = enemies;
    // With three enemies, a count of 2 gives two different ones at random. A count of 5 gives all
    // three in the room's order, and with fillUp two random repeats after them.
    if (count < std::ssize(enemies)) {
        RandUtil::shuffle(chosen);
        // resize takes an unsigned size, so a negative count has to become 0 first.
        chosen.resize(std::max(count, 0));
    }
    while (fillUp && !enemies.empty() && std::ssize(chosen) < count)
        chosen.push_back(anyOf(enemies));
    return chosen;
}

Enemies EnemyTargetFinder::getNearEnemys(Vec2 point, int radius, const Filter& leaveOut, bool includeUnhurtable) const
{
    Enemies enemies = getEnemies(includeUnhurtable);
    std::erase_if(enemies, [&](BaseEnemy* enemy) {
        // The radius is exclusive, unlike maxDistance in getNearestEnemy: an enemy exactly at it
        // is left out.
        return leaveOut(enemy) || point.distance(enemy->getShadowPoint()) >= float(radius);
    });
    return enemies;
}

Enemies EnemyTargetFinder::getNearEnemys(Vec2 point, int radius, BaseEnemy* leaveOut, bool includeUnhurtable) const
{
    return getNearEnemys(
        point, radius, [leaveOut](BaseEnemy* enemy) { return enemy == leaveOut; }, includeUnhurtable);
}

Enemies EnemyTargetFinder::getNearEnemysWithinScreen(int count, bool includeUnhurtable) const
{
    const Vec2 mage = current::mage()->getBodyCenterPoint();
    BaseEnemy* boss = getNearestBossEnemy(mage, includeUnhurtable);
    const auto leaveOut = [boss](BaseEnemy* enemy) {
        const float y = enemy->getWorldPosition().y;
        // The boss is left out here because it is put back in front below, and so it may stand
        // outside the screen's height. Only y is checked, not x.
        return enemy == boss || y < 0 || y > stage::size().height;
    };

    Enemies enemies = getNearEnemys(mage, wholeRoom, leaveOut, includeUnhurtable);
    std::ranges::sort(enemies, compareEnemyDistance);
    // This has to follow the sort, which would otherwise move the boss to its place by distance.
    // It also comes before the cut, so a count of 3 means the boss and the two nearest others.
    if (boss)
        enemies.insert(enemies.begin(), boss);
    if (count < std::ssize(enemies))
        enemies.resize(std::max(count, 0));
    return enemies;
}
