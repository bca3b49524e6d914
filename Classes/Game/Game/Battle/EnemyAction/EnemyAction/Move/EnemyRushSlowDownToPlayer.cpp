/*
 * Plans a rush as a list of leg ends, shows it on the floor during the ready delay, then moves the
 * enemy along it with even braking. show creates the node and hangs it on the enemy, getReady
 * builds the path and the warning, and rush turns the legs into one sequence. That sequence gives
 * back foot physics, reports completion and removes the node, in this order. Without reflection
 * the path is cut to a single leg, or to none when there is no room. Barrages at the bounces and
 * bullets along the way are optional extras.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyRushSlowDownToPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/FindRandMoveAngleForEnemy.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyActionCreateLineBullet.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Battle/Helper/FindCollisionLength.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/BattleWatchdogs.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzVarActions.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float roomToStart = 50;
constexpr float audibleLength = 1000; // a boss is always heard
constexpr float lineLightDelay = 0.5f;

// The lines on the floor that show the path of a rush while its enemy crouches.
class EnemyRushTowardReady : public EnemyActionBase {
public:
    // Each line starts where the last one ended. A boss with a single leg gets one broad line that
    // covers the way of its touch area.
    EnemyRushTowardReady(BaseEnemy* enemy, float seconds, const std::vector<Vec2>& points) : EnemyActionBase(enemy)
    {
        const bool broad = points.size() == 1 && enemy->getEnemyConfig()->isBoss();
        Vec2 from = enemy->getPosition();
        for (const Vec2 to : points) {
            auto* line = add(make<HintLine>(broad ? HintLine::RED : HintLine::AIM));
            if (broad)
                line->coverWayOf(getTouchArea(enemy), from, to);
            else
                line->setLineInfo(std::exchange(from, to), to);
            line->runFuncActionWithDelay([line] { line->runLightAction(); }, lineLightDelay);
        }
        // The timer runs on the enemy and is held by its pauses, so the lines stay as long as the
        // crouch does.
        enemy->runDelayFuncWithPauseTag(seconds, {this, &Node::removeSelf});
    }

private:
    // The lines hang on the map and not on the enemy, so they have to go by themselves when it
    // dies.
    void onEnemyWillDead() override { removeSelf(); }
};

// `player` turns the enemy first and then reads its angle, while `facing` takes the angle as it
// is. The other kinds look for a direction with at least `roomToStart` free.
float chooseAngle(BaseEnemy* enemy, EnemyRushSlowDownAngle kind)
{
    using enum EnemyRushSlowDownAngle;
    using AngleType = FindRandMoveAngleForEnemy::AngleType;
    if (kind == player)
        enemy->setTowardToPlayer();
    if (kind == player || kind == facing)
        return enemy->getTowardAngle();
    return FindRandMoveAngleForEnemy::find(enemy, roomToStart,
                                           kind == freeDiagonal ? AngleType::diagonals : AngleType::any);
}

} // namespace

void EnemyRushSlowDownToPlayer::show(BaseEnemy* enemy, float length, float duration, const EnemyRushSlowDownPara& para,
                                     Function<void()> onComplete)
{
    // Completion is reported at once, within this call. The check also keeps `duration` from being
    // zero when the mean speed is worked out.
    if (length <= 0 || duration <= 0)
        return onComplete();
    auto* rush = make<EnemyRushSlowDownToPlayer>(enemy, para, onComplete);
    // The parent must be set before getReady, which may already remove the node.
    rush->setTargetEnemyAsParent();
    rush->getReady(length, duration);
}

EnemyRushSlowDownToPlayer::EnemyRushSlowDownToPlayer(BaseEnemy* enemy, const EnemyRushSlowDownPara& para,
                                                     Function<void()> onComplete)
    : EnemyActionBase(enemy), m_para(para), m_onComplete(std::move(onComplete))
{
}

void EnemyRushSlowDownToPlayer::getReady(float length, float duration)
{
    const float angle = chooseAngle(enemy(), m_para.pathKind);
    ReflectPathResult path =
        CreateReflectPathPoints::create(enemy()->getGroundBoundBox(), length, angle, !enemy()->isGroundEntity());
    if (path.points.empty()) {
        m_onComplete();
        return removeSelf();
    }
    m_points = std::move(path.points);
    m_length = path.totalLength;
    // Taken from the length asked for and not from the path found. A rush of 600 in 2 seconds has
    // a mean speed of 300, so a path of only 300 takes 1 second.
    m_meanSpeed = length / duration;
    m_playSound = length > audibleLength || enemy()->getEnemyConfig()->isBoss();
    // This may leave no points at all. rush then has no legs, and completion follows right after
    // the ready delay.
    if (!m_para.reflect)
        stopShortOfTheWall();

    const bool straight = !m_para.reflect && !m_points.empty();
    enemy()->setFlippedXWithAngle(straight ? (m_points[0] - enemy()->getPosition()).heading() : angle);
    enemy()->getAnimController()->setCharacterState(m_para.readyState);
    // Made after the path has been cut, so the lines show the way that is really taken.
    if (m_para.showReadyHint)
        current::mapParent()->add(make<EnemyRushTowardReady>(enemy(), m_para.readyDelay, m_points),
                                  {.z = mapZ::floorMarks});
    if (m_para.readyDelay > 0)
        enemy()->runDelayFuncWithPauseTag(m_para.readyDelay, {this, &EnemyRushSlowDownToPlayer::rush});
    else
        rush();
}

// Straight at the first point that is worth the trouble; without one it stays where it is.
void EnemyRushSlowDownToPlayer::stopShortOfTheWall()
{
    const Vec2 from = enemy()->getPosition();
    const auto wall = std::ranges::find_if(m_points, [=](Vec2 point) { return from.distance(point) > roomToStart; });
    if (wall == m_points.end())
        return m_points.clear();
    const Vec2 way = *wall - from;
    // A wall 500 away leaves a leg of 400, and one 300 away a leg of 290. Since the way is longer
    // than `roomToStart`, the result stays positive.
    m_length = way.length() - (way.length() > 400 ? 100 : 10);
    m_points = {from + way.normalized() * m_length};
}

// It sets off at twice its mean speed. With r of its way left, its speed is the root of 2 r times the braking.
void EnemyRushSlowDownToPlayer::rush()
{
    BaseEnemy* enemy = this->enemy();
    const float duration = m_length / m_meanSpeed;
    // With a length of 600 and a mean speed of 300, the duration is 2 and the braking 300. The
    // start speed is then the root of 2 * 300 * 600, which is 600, and it falls to 0 in just those
    // 2 seconds.
    const float braking = 2 * m_meanSpeed / duration;
    // Subtracting the legs may leave a tiny rest, even below zero, and the limit of 1 keeps that
    // away from the root.
    const auto speedWith = [=](float wayLeft) { return wayLeft > 1 ? std::sqrt(2 * braking * wayLeft) : 0; };

    Action legs;
    Vec2 from = enemy->getPosition();
    float wayLeft = m_length;
    for (const Vec2& to : m_points) {
        const Vec2 leg = to - std::exchange(from, to);
        // Read before the leg is taken off. The speed after it closes this leg and opens the next,
        // so the enemy does not jerk at a bounce.
        const float entrySpeed = speedWith(wayLeft);
        wayLeft -= leg.length();
        legs += call([=] { enemy->setFlippedXWithAngle(leg.heading()); });
        if (entrySpeed > 0)
            legs += QzMoveVarBy::create(entrySpeed, speedWith(wayLeft), -braking, leg.normalized());
        // The last point is where the rush stops, not a bounce. Comparing addresses works because
        // `to` refers into `m_points`; a copy would never match.
        if (m_para.barrageId > 0 && &to != &m_points.back())
            legs += call([id = m_para.barrageId, to] {
                current::battle()->getEnemyBarrageManager()->createDefaultBarrage(id, to);
            });
    }
    // The action holds its own copies of the enemy pointer and the callback, so this step does not
    // need the node's members.
    legs += call([enemy, onComplete = m_onComplete] {
        enemy->recoverFootPhysics();
        onComplete();
    });

    enemy->getAnimController()->setCharacterState(m_para.rushState);
    enemy->disableFootPhysics();
    // With `true`, the removal of this node is added behind the steps above, so it comes after
    // `onComplete`.
    createSpeedActionForTargetEnemy(legs, true);
    if (m_playSound)
        AudioSer::getInstance()->playEffect(EffectType::enemyRush);
    dropLineBullets(duration);
}

void EnemyRushSlowDownToPlayer::dropLineBullets(float duration)
{
    if (m_para.lineBulletId <= 0 || m_points.empty())
        return;
    expect(!m_para.reflect); // they are all laid out for the first leg
    // Measured from where the enemy stands, so this belongs at the very start of the rush.
    const Vec2 way = m_points[0] - enemy()->getPosition();
    EnemyActionCreateLineBullet::show(enemy(), m_para.lineBulletId, way.heading(), way.length(), duration,
                                      m_para.lineBulletSpacing);
}
