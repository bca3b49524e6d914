/*
 * Runs a separate repeating timer for each fire, while one sum of remaining ticks decides whether
 * the flame shows.
 */
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusFire.h"
#include "Classes/Base/BaseParticle.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include <algorithm>

namespace {

constexpr float tickInterval = 0.5f;
constexpr float drawnFlameWidth = 100;
constexpr float mostFlameScale = 2.5f;

} // namespace

void EnemyStatusFire::addFireHurt(int hurtOfTick, int ticks)
{
    if (ticks < 1)
        return;
    // Two fires of 3 ticks make 6 here, and each tick of either takes one off.
    m_ticksLeft += ticks;
    const auto tick = [this, hurtOfTick] {
        --m_ticksLeft;
        hurtByTick(hurtOfTick, HurtEnemyType::fire);
    };
    // The counter gives each fire its own timer name, so a new one does not clash with those still
    // running.
    every(tickInterval, "updateFireHurt" + std::to_string(++m_fireCount), tick, {.times = ticks});
    if (!m_flame)
        createFireParticle();
}

void EnemyStatusFire::createFireParticle()
{
    m_flame = m_enemy->addChildRetainOnDead(BaseParticle::create("enemy_onfire.plist", false));
    m_flame->setScale(std::min(m_enemy->getRealBodySize().width / drawnFlameWidth, mostFlameScale));
    // Places the flame at once, before the first regular update.
    update(0);
    startUpdates();
}

void EnemyStatusFire::update(float)
{
    m_flame->setVisible(isFired() && !m_enemy->isDead());
    m_flame->setPosition(m_enemy->getChildCenterBonePoint());
}
