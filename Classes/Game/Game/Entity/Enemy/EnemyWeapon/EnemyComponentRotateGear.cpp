/*
 * Builds a ring of gears as children of a node that follows an enemy, and moves them by tagged
 * actions. The spin runs on by itself, while orbit and attack both move a gear, so expandGear()
 * and attack() stop the orbit first. In both, the last gear starts the orbit again for the whole
 * ring.
 */
#include "Classes/Game/Game/Entity/Enemy/EnemyWeapon/EnemyComponentRotateGear.h"
#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/QzVarActions.h"

namespace {

constexpr float bodyOfWidth = 0.25f; // a gear's radius, of its picture
constexpr float spinOfRound = 900;   // degrees
constexpr float breathOfSingleRing = 1.25f;
constexpr float extraSwell = 200;
constexpr float dartLength = 1000;
constexpr float dartSeconds = 0.75f;

// Of a gear's actions.
constexpr int spinTag = 1;
constexpr int orbitTag = 2;
constexpr int attackTag = 3;

} // namespace

EnemyComponentRotateGear::EnemyComponentRotateGear(int weaponCount, float period, int hurt, float radius,
                                                   bool severalGears, bool clockwise)
    : m_period(period), m_radius(radius), m_severalGears(severalGears), m_clockwise(clockwise)
{
    for (int i = 0; i < weaponCount; ++i) {
        // Spaced evenly: 4 gears stand at 0, 90, 180 and 270 degrees.
        const Vec2 point = Vec2::polar(2 * pi * float(i) / float(weaponCount), radius);
        EnemyWeapon* weapon = add(EnemyWeapon::create("enemy_doupeng_gear.png", hurt), {.at = point});
        weapon->tiePhysicsCircle(weapon->getWidth() * bodyOfWidth);
        runRotateSelfAction(weapon);
        m_weapons.emplace_back(weapon);
    }
    runRotateAction();
}

std::vector<EnemyWeapon*> EnemyComponentRotateGear::getWeapons() const { return {m_weapons.begin(), m_weapons.end()}; }

void EnemyComponentRotateGear::runRotateSelfAction(EnemyWeapon* weapon)
{
    weapon->stopActions(spinTag);
    weapon->run(forever(rotateBy(m_period, m_clockwise ? spinOfRound : -spinOfRound)), spinTag);
}

void EnemyComponentRotateGear::runRotateAction()
{
    stopRotateAction();
    // Alone, a ring of radius 200 reaches 250 after half a round and is back at 200 after the
    // next. As one of several it keeps to 200.
    const float far = m_severalGears ? m_radius : m_radius * breathOfSingleRing;
    for (EnemyWeapon* weapon : m_weapons)
        weapon->run(forever({halfRound(m_radius, far), halfRound(far, m_radius)}), orbitTag);
}

void EnemyComponentRotateGear::stopRotateAction()
{
    for (EnemyWeapon* weapon : m_weapons)
        weapon->stopActions(orbitTag);
}

void EnemyComponentRotateGear::expandGear(float ratio, Function<void()> onComplete)
{
    stopRotateAction();
    // For a radius of 200, a ratio of 0.5 gives 200 + 400 * 0.5 = 400.
    const float far = m_radius + (m_radius + extraSwell) * ratio;
    for (EnemyWeapon* weapon : m_weapons) {
        // Starts from the gear's present distance, as a breathing ring can be stopped anywhere
        // between its two radii.
        Action round = {halfRound(weapon->getPosition().length(), far), halfRound(far, m_radius)};
        // All gears take one period, so the last one can speak for the ring. The orbit runs again
        // before onComplete is called.
        if (weapon == m_weapons.back())
            round += {call([this] { runRotateAction(); }), call(onComplete)};
        weapon->run(round, attackTag);
    }
}

void EnemyComponentRotateGear::attack()
{
    stopRotateAction();
    // In the ring's own coordinates, like the gears' positions.
    const Vec2 mage = toLocal(current::mage()->getWorldPosition());
    for (EnemyWeapon* weapon : m_weapons) {
        // The length is fixed: a gear 300 away from the mage flies 700 past him.
        const Vec2 way = Vec2::polar((mage - weapon->getPosition()).heading(), dartLength);
        // Out and back by the same vector, so each gear ends where its orbit was stopped.
        Action dart = {QzMoveVarBy::create(dartSeconds, way, QzVarAction::DECELERATE), moveBy(dartSeconds, -way)};
        if (weapon == m_weapons.back())
            dart += call([this] { runRotateAction(); });
        weapon->run(dart, attackTag);
    }
}

void EnemyComponentRotateGear::onEnemyDead()
{
    for (EnemyWeapon* weapon : m_weapons) {
        // The base only hides the ring, and a hidden gear would keep its body.
        weapon->removePhysics();
        weapon->stopActions();
    }
}

Action EnemyComponentRotateGear::halfRound(float fromRadius, float toRadius) const
{
    // The empty centre is the ring's origin, which lies on the enemy's centre bone.
    return QzCircleVarBy::create(m_period / 2, {}, fromRadius, toRadius, m_clockwise ? 180 : -180,
                                 QzVarAction::UNIFORM);
}
