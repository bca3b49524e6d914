/*
 * Once a frame decide() sums the enemies' health, replans the route at intervals, gets from the
 * floor the heading along it, and lets dodge() overrule that wish in view of the lookout's
 * threats. The count of frames without a hit ties the rest together: it sets how near he goes,
 * whether he fetches runes and when he stops evading. The route and the last move are kept between
 * frames.
 */
#include "tools/robot/Fighter.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/PlayerSkillRuneMgr.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneNode.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "engine/app/Loop.h"
#include <algorithm>

namespace robot {
namespace {

constexpr int framesBetweenLooks = 4; // it takes two to see where a shot goes: about a player's reaction
constexpr int framesBetweenPlans = 24;
constexpr float runeReach = 80;
constexpr float guardReach = 250; // a rune so near to an enemy is left lying

// The longer he hits nobody, the nearer he goes: his shots may be missing, or he may have none but orbs.
constexpr float ranges[] = {800, 550, 350, 200};
constexpr int framesForEachRange = 4 * 60;
constexpr int framesUntilDespair = 20 * 60;
constexpr int framesOfDespair = 3 * 60;

} // namespace

Fighter::Fighter(bool dodges) : m_dodges(dodges) { m_floor.look(); }

Move Fighter::decide()
{
    const Vec2 feet = current::mage()->getPosition();
    watchEnemyHP();
    if (m_frames % framesBetweenPlans == 0)
        m_route = planRoute();
    const Move wish = m_floor.follow(m_route, feet);

    if (m_frames++ % framesBetweenLooks == 0 && m_dodges) {
        // The counter goes up even if he does not dodge, as planning hangs on it too. The lookout
        // needs the time between two looks to turn distances into speeds.
        m_move = dodge(m_floor, m_lookout.look(framesBetweenLooks * frameInterval), feet,
                       current::player()->getPlayerMoveVelocity(), wish, m_move);
        m_evading = m_move != wish;
        if (m_evading && m_move)
            m_route.clear(); // it began elsewhere
    }
    // An evading move holds until the next look; any other follows the wish afresh in each frame.
    if (!m_evading || isDesperate())
        m_move = wish;
    return m_move;
}

void Fighter::watchEnemyHP()
{
    long hp = 0;
    for (const BaseEnemy* enemy : current::room()->getLiveEnemyies())
        hp += enemy->getCurrentHP();
    // A sum that falls counts as a hit, also when an enemy drops out of the list. One that rises
    // only sets the new mark.
    m_framesWithoutHit = hp < std::exchange(m_enemyHP, hp) ? 0 : m_framesWithoutHit + 1;
}

bool Fighter::canHitFrom(Vec2 feet, float range) const
{
    const Vec2 staff = feet + current::mage()->getShootPoint() - current::mage()->getPosition();
    return std::ranges::any_of(current::room()->getLiveEnemyies(), [&](const BaseEnemy* enemy) {
        if (!enemy->getEnemyConfig()->shootAble || feet.distance(enemy->getPosition()) > range)
            return false;
        // Its side is enough: its middle may be behind the edge of a brick.
        const Vec2 middle = enemy->getAimedPoint();
        const Vec2 target = middle + (staff - middle).normalized() * enemy->getPhysicsSize().width / 2;
        return m_floor.hasLineOfFire(staff, target) && m_floor.hasLineOfFire(feet, target);
    });
}

// There may be no way to the enemies but through thorns or shots.
bool Fighter::isDesperate() const
{
    // This holds from 1021 to 1199 frames without a hit, and again from 2221 on.
    return m_framesWithoutHit % framesUntilDespair > framesUntilDespair - framesOfDespair;
}

Floor::Route Fighter::findRouteToRune() const
{
    std::vector<Vec2> runes;
    for (const SkillRuneNode* rune : current::battle()->getPlayerSkillRuneMgr()->getSkillRuneNodes()) {
        const auto guards = [rune](const BaseEnemy* enemy) {
            return enemy->getPosition().distance(rune->getPosition()) < guardReach;
        };
        if (rune->getReady() && !rune->getObsorbing() &&
            std::ranges::none_of(current::room()->getLiveEnemyies(), guards))
            runes.push_back(rune->getPosition());
    }
    const auto takesOne = [&](Vec2 point) {
        return !m_floor.isThorny(point) &&
               std::ranges::any_of(runes, [=](Vec2 rune) { return point.distance(rune) < runeReach; });
    };
    // Without a rune the search would go over all the floor within reach and find nothing.
    return runes.empty() ? Floor::Route() : m_floor.findRoute(current::mage()->getPosition(), takesOne);
}

Floor::Route Fighter::planRoute() const
{
    if (m_framesWithoutHit < framesForEachRange)
        if (Floor::Route route = findRouteToRune(); !route.empty())
            return route;

    const Vec2 feet = current::mage()->getPosition();
    // After 500 frames without a hit, 500 / 240 gives 2 and so 350; from 960 on it begins again
    // with 800.
    const float range = ranges[m_framesWithoutHit / framesForEachRange % std::size(ranges)];
    const auto isGoodPlace = [&](Vec2 point) { return !m_floor.isThorny(point) && canHitFrom(point, range); };
    const std::vector<BaseEnemy*>& enemies = current::room()->getLiveEnemyies();
    // findRoute() does not test the place where he stands, so that is done here. An empty route
    // means that he stays.
    if (enemies.empty() || isGoodPlace(feet))
        return {};
    if (Floor::Route route = m_floor.findRoute(feet, isGoodPlace); !route.empty())
        return route;
    // No place offers a clear shot, so he just goes near the first enemy. The list is not empty
    // here.
    return m_floor.findRoute(feet, [&](Vec2 point) {
        return !m_floor.isThorny(point) && point.distance(enemies[0]->getPosition()) < range;
    });
}

} // namespace robot
