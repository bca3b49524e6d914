/*
 * Turns a hit into a burst of crumbs: its angle places the landing area and decides whether they
 * are drawn behind or before the enemy, while the body's width sets the size of the area and the
 * count.
 */
#include "Classes/Game/Game/Effect/Hit/EnemyHurtEffect.h"
#include "Classes/Game/Game/Effect/Hit/EnemyExplosiveEffect.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Util/QzVarActions.h"
#include <algorithm>
#include <cmath>

void EnemyHurtEffect::show(BaseEnemy* enemy, float angle)
{
    constexpr int oneRow = 10000; // in the map's drawing order
    const float upward = std::sin(angle);
    const float width = std::clamp(2 * enemy->getRealBodySize().width, 150.f, 300.f);
    // 150 away for a hit straight up, 100 sideways, 50 straight down.
    const Vec2 middle = enemy->getPosition() + Vec2::polar(angle, 100 * (1 + 0.5f * upward));
    const int count = std::clamp(int(width / 40), 5, 12);
    EnemyExplosiveEffect* crumbs =
        make<EnemyExplosiveEffect>()->show({Rect::around(middle, {width, width / 2}), angle}, enemy, count, true,
                                           enemy->getZ() + (upward > 0 ? -oneRow : oneRow));

    // They keep some of the way that the enemy was making.
    const Vec2 velocity = enemy->getCurrentVelocity();
    // A standing enemy has no direction to normalize.
    if (const float speed = velocity.length(); speed > 0)
        crumbs->run(QzMoveVarBy::create(speed, 0, -2 * speed, velocity.normalized()));
}
