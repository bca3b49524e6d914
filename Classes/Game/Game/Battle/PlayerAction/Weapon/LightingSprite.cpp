/*
 * Shows a looping bolt on a player weapon, which gets a physics box only if a body is asked for.
 * The constructor measures the bolt's unscaled length, and setLightingInfo scales the weapon
 * against it and turns the whole sprite.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/LightingSprite.h"
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Service/AnimationSer.h"
#include <algorithm>

namespace {

constexpr int boltHurt = 100;
constexpr float crackleSeconds = 0.5f;
constexpr float bodyWidthShare = 0.8f;
constexpr float plainBoltAir = 30; // at the two ends of its picture

} // namespace

LightingSprite::LightingSprite(AnimType animation, bool withBody)
{
    AnimationSer* animations = AnimationSer::getInstance();
    m_weapon = add(PlayerWeapon::createWithSpriteFrame(animations->getAnimationFrame(animation, 1), boltHurt, true));
    m_weapon->run(animations->getRepeatForever(animation));
    m_weapon->setRepelType(RepelType::none);
    m_weapon->setOnHitEnemyFunc(
        [](BaseEnemy* enemy) { GameEffectHelper::createBodyLightingOnCharacter(enemy, crackleSeconds); });

    const bool plain = animation == AnimType::lightning;
    // A plain picture 230 high counts as a bolt of 200. The floor of 1 keeps setLightingInfo from
    // dividing by zero.
    m_bodyLength = std::max(m_weapon->getHeight() - (plain ? plainBoltAir : 0), 1.f);
    m_minWidthScale = plain ? 0.6f : 0.7f;
    if (withBody)
        m_weapon->tiePhysicsBox({m_weapon->getWidth() * bodyWidthShare, m_bodyLength});
}

void LightingSprite::setLightingInfo(float length, float angle)
{
    const float stretch = length / m_bodyLength;
    // For a body length of 200, a length of 100 gives a stretch of 0.5, with a width of 0.6 for
    // the plain bolt and 0.7 for others. A length of 400 doubles the stretch, but the width stays
    // at 1.
    m_weapon->setScale(std::clamp(stretch, m_minWidthScale, 1.f), stretch); // a short bolt is thinner too
    m_weapon->setPosition({0, length / 2});
    setAngle(angle);
}

void LightingSprite::setDiable()
{
    setVisible(false);
    m_weapon->setPhysicsEnable(false);
}
