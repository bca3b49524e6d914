/*
 * Throws crumbs from an enemy's body to random points on the floor around it, and supplies the
 * area and landing points that the other death effects use. The timed show turns its duration into
 * a count and calls the counted one, which keeps the area and the enemy in members and queues one
 * throwPiece for each crumb, all at once or three frames apart. As throwPiece reads the enemy only
 * when it runs, later crumbs start from wherever the enemy is by then.
 */
#include "Classes/Game/Game/Effect/Hit/EnemyExplosiveEffect.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Util/QzMathUtil.h"
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Loop.h"
#include "engine/core/Log.h"
#include "engine/picture/Picture.h"
#include <algorithm>
#include <cmath>
#include <set>

namespace {

constexpr float pieceInterval = 3 * frameInterval;

struct EnemiesWithoutCrumbs : Object {
    std::set<int> reported;
};

bool hasCrumbs(const EnemyConfig& config)
{
    // The set's insert succeeds only for a new id, so each kind of enemy is logged once, however
    // many die.
    if (config.particles.empty() && service<EnemiesWithoutCrumbs>()->reported.insert(config.monsterId).second)
        writeLog("The enemy %d names no particle", config.monsterId);
    return !config.particles.empty();
}

// Needs at least one particle name to choose from; show makes sure of it with hasCrumbs before it
// queues a throw.
Sprite* getParticleSprite(const EnemyConfig& config)
{
    const auto drawPicture = [&names = config.particles] {
        return "enemy_particle_" + names[RandUtil::randInt(0, int(names.size()) - 1)] + ".png";
    };
    SpriteFrame* frame = pictures::find(drawPicture());
    return frame ? make<Sprite>(frame) : make<Sprite>(drawPicture());
}

Action moveAlong(QzMoveVarBy::UpdateMode axis, float seconds, Vec2 way, QzVarAction::VarType pace)
{
    QzMoveVarBy* move = QzMoveVarBy::create(seconds, way, pace);
    // Limits the move to one axis, so that rising and falling can run together with the sideways
    // flight without either overwriting the other.
    move->updateMode = axis;
    return move;
}

Action rise(float seconds, float height)
{
    return moveAlong(QzMoveVarBy::Y_ONLY, seconds, {0, height}, QzVarAction::DECELERATE);
}

Action fall(float seconds, float height)
{
    return moveAlong(QzMoveVarBy::Y_ONLY, seconds, {0, -height}, QzVarAction::ACCELERATE);
}

// Rises and falls by the same height, so the crumb comes back to the floor; it has already faded
// out halfway through the fall.
Action bounce()
{
    const float seconds = 0.2f * RandUtil::randFloat(0.8f, 1.2f);
    const float height = RandUtil::randFloat(0, 60);
    return {rise(seconds, height), together({fall(seconds, height), fadeOut(seconds / 2)})};
}

} // namespace

// Keeps the effect in proportion to the enemy's rank when its body is very small or large: an
// ordinary enemy 60 wide counts as 100, a boss 400 wide as 250.
float getEnemyDeadAreaWidth(BaseEnemy* enemy)
{
    const float width = enemy->getRealBodySize().width;
    switch (enemy->getEnemyType()) {
    case EnemyType::elite:
        return std::clamp(width, 150.f, 200.f);
    case EnemyType::boss:
        return std::clamp(width, 220.f, 250.f);
    default:
        return std::clamp(width, 100.f, 150.f);
    }
}

Rect getEnemyDeadArea(BaseEnemy* enemy)
{
    return Rect::around(enemy->getPosition(), Size(2, 1.34f) * getEnemyDeadAreaWidth(enemy));
}

Vec2 drawLandingPoint(const Rect& area, int index)
{
    // Even indices land in the left half and odd ones in the right, so even a few pieces fall on
    // both sides.
    const float left = index % 2 == 0 ? area.minX() : area.midX();
    return {left + RandUtil::randFloat(0, area.size.width / 2), RandUtil::randFloat(area.minY(), area.maxY())};
}

EnemyExplosiveEffect* EnemyExplosiveEffect::show(const AreaInfo& info, BaseEnemy* enemy, int count, bool instant, int z)
{
    m_info = info;
    m_enemy = enemy;
    // Standing at the map's origin makes the crumbs' positions plain map points.
    addSelfToMapAndRomoveWithDelay(3, {0, 0}, z);
    if (!hasCrumbs(*enemy->getEnemyConfig()))
        return this;

    Action pieces;
    for (int i = 0; i < count; ++i) {
        pieces += call([this, i] { throwPiece(i); });
        if (!instant)
            pieces += wait(pieceInterval);
    }
    run(pieces);
    return this;
}

EnemyExplosiveEffect* EnemyExplosiveEffect::show(const AreaInfo& info, BaseEnemy* enemy, float seconds, int z)
{
    // The extra one is for both ends: a time of 20 intervals gives 21 crumbs, the first at once
    // and the last as the time runs out.
    return show(info, enemy, int(std::lround(seconds / pieceInterval)) + 1, false, z);
}

void EnemyExplosiveEffect::throwPiece(int index)
{
    BaseEnemy* enemy = m_enemy;
    // Checked for each crumb, since the throws are spread over time; without an enemy the crumb is
    // skipped.
    if (!enemy)
        return;
    const Rect& area = m_info.area;
    const Vec2 start = enemy->getBodyCenterPoint() + Vec2::polar(RandUtil::randFloat(0, 2 * pi), 10);
    const Vec2 target = drawLandingPoint(area, index);
    const Vec2 way = target - start;

    Sprite* piece = getParticleSprite(*enemy->getEnemyConfig());
    const float scale = scaleForWidth(piece, RandUtil::randFloat(15, 25));
    const float endScale = scale * RandUtil::randFloat(0.5f, 0.75f);
    add(piece, {.at = start, .scale = scale})->setOpacity(int(RandUtil::randFloat(0.75f, 1) * 255));

    // Crumbs that land near the middle fly slightly higher. In an area 300 wide the middle adds
    // 1.5 to the base of 60, the rim nothing.
    const float fromRim = area.size.width / 2 - std::abs(target.x - area.midX());
    float up = (fromRim / 100 + 60 + 40 * std::sin(m_info.angle)) * RandUtil::randFloat(0.7f, 1.3f);
    // The peak has to lie above the target, or the fall below would have a negative height. A
    // target 100 above the start with a peak of 70 gets a peak of 150 and a fall of 50.
    if (up < way.y)
        up = way.y + 50;
    const float down = up - way.y;
    const float gravity = RandUtil::randFloat(1500, 2000);
    const float rising = QzMathUtil::getFallingDuration(gravity, 1, up);
    const float falling = QzMathUtil::getFallingDuration(gravity, 1, down);
    // The sideways move lasts for rise and fall together, so the crumb reaches the target's x just
    // as it comes down to its y.
    const float seconds = rising + falling;

    // One flutter stretches the crumb to three times its height and back in half the flight; the
    // two in the list below fill all of it, the second at the smaller end size.
    const auto flutter = [seconds](float size) {
        return Action{scaleTo(seconds / 4, size, 3 * size), scaleTo(seconds / 4, size)};
    };
    // Only crumbs that land on an active point may bounce, and chance decides which. The rest fade
    // out during the last quarter of their flight.
    const bool bounces = GameHelper::isActivePoint(target) && RandUtil::rand0_1();
    piece->run({
        together({
            {rise(rising, up), fall(falling, down)},
            moveAlong(QzMoveVarBy::X_ONLY, seconds, {way.x, 0}, QzVarAction::UNIFORM),
            {flutter(scale), flutter(endScale)},
            bounces ? Action() : Action{wait(0.75f * seconds), fadeOut(0.25f * seconds)},
        }),
        bounces ? bounce() : Action(),
        leave(),
    });
}
