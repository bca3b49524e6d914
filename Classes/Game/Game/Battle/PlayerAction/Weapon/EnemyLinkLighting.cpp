/*
 * Lays one bolt anew in every frame between the points that two functions return, until the delay
 * removes the effect. The constructor for characters makes these functions with followPointOf, so
 * an end stays at the last known place of a character that has gone.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/EnemyLinkLighting.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/FollowPoint.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/LightingSprite.h"
#include "Classes/Game/Game/Entity/CharacterEntity.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"

EnemyLinkLighting::EnemyLinkLighting(Function<Vec2()> from, Function<Vec2()> to, float seconds, bool withBody)
    : m_from(std::move(from)), m_to(std::move(to)),
      m_bolt(add(make<LightingSprite>(AnimType::superLightning, withBody)))
{
    removeSelfWithDelay(seconds);
    // Laid at once, so that the bolt has its place and length before the first frame's call.
    stretch();
    everyFrame("stretch", [this] { stretch(); });
}

EnemyLinkLighting::EnemyLinkLighting(CharacterEntity* from, CharacterEntity* to, float seconds, bool withBody)
    : EnemyLinkLighting(followPointOf(from, &CharacterEntity::getBodyCenterPoint),
                        followPointOf(to, &CharacterEntity::getBodyCenterPoint), seconds, withBody)
{
    GameEffectHelper::createBodyLightingOnCharacter(from, seconds);
    GameEffectHelper::createBodyLightingOnCharacter(to, seconds);
}

void EnemyLinkLighting::stretch()
{
    // Both points are used unchanged as places inside this node, which is why it has to sit at the
    // origin.
    const Vec2 from = m_from();
    const Vec2 way = m_to() - from;
    m_bolt->setPosition(from);
    m_bolt->setLightingInfo(way.length(), way.heading());
}
