/*
 * Turns an enemy toward the mage, keeps him in aim for a while and reports the line of attack to
 * its owner. update() first searches by turning and, once m_locked is set, follows him; startAim()
 * sets the timer that ends in stopAim(). That one stops the updates, which freezes m_start and
 * m_end, and after a last delay the callback gets these two points.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyAimPlayer.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/Helper/CreateBulletPath.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/QzMathUtil.h"
#include <cmath>
#include <optional>

namespace {

constexpr float turnSpeed = 3 * pi;
constexpr float lockTolerance = pi / 3; // a mage who dodges further than this is lost
constexpr float aimSeconds = 1;
constexpr float bossChargeDelay = 0.25f;
constexpr float chargeDelay = 0.5f;

// From a head that reaches into a wall, the nearest direction that leads anywhere.
std::optional<Vec2> findWallPoint(Vec2 start, float angle)
{
    const Vec2 from = GameHelper::convertMapPointToWorldPoint(start);
    // Tries each whole degree once, fanning out from the wanted angle: 0, 1, -1, 2, -2 and so on
    // up to 180.
    for (int tries = 1; tries <= 360; ++tries) {
        const int degrees = tries % 2 == 0 ? tries / 2 : -(tries / 2);
        const BulletPathResult path = CreateBulletPath::create(from, from, angle + toRadians(float(degrees)), 0, false);
        if (path.hasPath)
            return GameHelper::convertWorldPointToMapPoint(path.points.front());
    }
    return {};
}

} // namespace

EnemyAimPlayer::EnemyAimPlayer(BaseEnemy* enemy, Function<void(Vec2, Vec2)> onAimed)
    : EnemyActionBase(enemy), m_onAimed(std::move(onAimed)), m_start(enemy->getHeadPoint()), m_end(m_start)
{
    auto* line = current::mapParent()->add(make<HintLine>(HintLine::AIM), {.z = mapZ::hintLines});
    line->setVisible(false);
    appendBoundObjectOnDead(line);
    m_line = line;
    startUpdates();
}

void EnemyAimPlayer::update(float dt)
{
    if (enemy()->isPaused())
        return;
    const float toMage = (current::mage()->getBodyCenterPoint() - enemy()->getHeadPoint()).heading();
    const float turn = QzMathUtil::getChangeAngle(enemy()->getTowardAngle(), toMage);
    // The tolerance counts from the present aim, not from the one at the lock, so a mage who walks
    // slowly is followed all the way round. After a leap of 60 degrees or more the aim stands
    // still until he is back within it.
    if (m_locked) {
        if (std::abs(turn) < lockTolerance)
            aimAlong(toMage);
        return;
    }

    // A mage who stands closer than its head reaches is always behind it: after a whole turn it aims from its body.
    const float step = turnSpeed * dt;
    // At 60 updates a second a step is 9 degrees, and the search gives up after about 0.67 seconds
    // of turning.
    m_turned += step;
    if (step < std::abs(turn) && m_turned < 2 * pi)
        return enemy()->setTowardAngle(enemy()->getTowardAngle() + std::copysign(step, turn));
    startAim();
    aimAlong(step >= std::abs(turn) ? toMage : GameHelper::getEnemyToPlayerAngle(enemy(), false));
}

void EnemyAimPlayer::aimAlong(float angle)
{
    enemy()->setTowardAngle(angle);
    m_start = enemy()->getHeadPoint();
    // If no direction has a path the old end stays, which at first is the head itself.
    m_end = findWallPoint(m_start, angle).value_or(m_end);
    if (HintLine* line = m_line) {
        line->setVisible(true);
        line->setLineInfo(m_start, m_end);
    }
}

void EnemyAimPlayer::startAim()
{
    m_locked = true;
    float seconds = aimSeconds;
    BattleHelper::adjustEnemyLoopFrequence(seconds, 1);
    enemy()->runActionWithPauseTag({
        callAfter(seconds / 2, {m_line.get(), &HintLine::runLightAction}),
        callAfter(seconds / 2, {this, &EnemyAimPlayer::stopAim}),
    });
}

// At a death the result never comes: the enemy stops its pausable actions right after it has told of it.
void EnemyAimPlayer::stopAim()
{
    // Both the timer and the enemy's death lead here, and emptying m_line lets no more than one
    // call go on.
    HintLine* line = std::exchange(m_line, {});
    if (!line)
        return;
    line->removeSelf();
    stopUpdates();
    enemy()->runDelayFuncWithPauseTag(enemy()->getEnemyConfig()->isBoss() ? bossChargeDelay : chargeDelay,
                                      {this, [this] {
                                           m_onAimed(m_start, m_end);
                                           removeSelf();
                                       }});
}
