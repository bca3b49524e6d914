/*
 * Leaves puffs on the map where an entity passes. show() makes the first one at once and a timer
 * makes the rest, while update() checks each frame whether the entity is still alive and otherwise
 * stops the tail. The puffs are children of the tail, not of the entity, so they stay behind and
 * can fade out.
 */
#include "Classes/Game/Game/Effect/ParTailEffect.h"
#include "Classes/Game/Game/Entity/GameEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/RandUtil.h"

namespace {

Vec2 drawWithin(Vec2 most) { return {RandUtil::randFloat(-1, 1) * most.x, RandUtil::randFloat(-1, 1) * most.y}; }

bool isAlive(const GameEntity* entity) { return entity && entity->getParent() && !entity->isDead(); }

} // namespace

ParTailEffect::ParTailEffect(GameEntity* entity, Function<GameEntity*()> makePuff, float updateTime, float life,
                             Vec2 scale)
    : look{.updateTime = updateTime,
           .life = life,
           .lifeVar = life / 2,
           .scale = scale,
           .scaleVar = scale / 2,
           .endScale = scale},
      m_entity(entity), m_makePuff(std::move(makePuff)), m_lastPosition(entity->getPosition())
{
}

void ParTailEffect::show()
{
    addSelfToMap({0, 0}, mapZ::playerBulletTails);
    updateCreateMist();
    every(look.updateTime, "updateCreateMist", [this] { updateCreateMist(); });
    startUpdates();
}

void ParTailEffect::update(float)
{
    if (!isAlive(m_entity))
        stop();
}

void ParTailEffect::stop()
{
    stopTimers();
    removeSelfWithDelay(1);
}

void ParTailEffect::updateCreateMist()
{
    GameEntity* entity = m_entity;
    GameEntity* puff = isAlive(entity) ? m_makePuff() : nullptr;
    if (!puff)
        return;
    add(puff);
    // The hook runs before the look is applied, so position, colour, opacity, scale and rotation
    // set there are overwritten.
    look.onParCreated(puff);

    const Vec2 scale = look.scale + drawWithin(look.scaleVar);
    puff->setPosition(toLocal(entity->getWorldPosition() + drawWithin(look.offset)));
    puff->setColor(look.tailColor);
    puff->setOpacity(look.startAlpha);
    puff->setScale(scale.x, scale.y);
    if (look.randomAngle)
        puff->setRotation(RandUtil::randFloat(0, 360));
    else
        puff->setAngle((entity->getPosition() - std::exchange(m_lastPosition, entity->getPosition())).heading());

    const float life = look.life + RandUtil::randFloat(-1, 1) * look.lifeVar;
    // Holds as long as lifeVar is smaller than life.
    expect(life > 0);
    puff->run({
        together({easeIn(2, fadeTo(life, look.endAlpha)), scaleTo(life, look.endScale.x, look.endScale.y)}),
        call([puff] { puff->setDead(true); }),
    });
}
