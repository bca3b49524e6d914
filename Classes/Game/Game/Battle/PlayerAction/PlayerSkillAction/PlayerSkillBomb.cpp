/*
 * Sets off the bomb spell. After the base play() has cleared the node, blast() shows the explosion
 * at the mage and hands its BlastGrowth to createPhysics(), so the hitting ring grows in step with
 * the picture and the spell finishes with it. If the run's value for it is set, makeBurst() adds a
 * second attack in the bomb's element, with damage derived from the same SkillDetails.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillBomb.h"
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SkillComEffects.h"
#include "Classes/Game/Game/Effect/BombBlastNew.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/Types/RepelType.h"
#include "Classes/Util/Assertion.h"
#include <cmath>

namespace {

constexpr float baseRadius = 300;

// The damage of one of so many parts.
SkillDetails adjustHurtValue(SkillDetails details, int parts)
{
    // Both values are divided and rounded to the nearest whole: 100 over 6 parts gives 17. The
    // check comes first because 0 parts would divide by zero.
    if (expect(parts >= 1))
        for (int* value : {&details.hurt, &details.additionHurt})
            *value = int(std::lround(float(*value) * (1 / float(parts))));
    return details;
}

// Null for an element without one.
Node* makeBurst(const SkillDetails& bomb)
{
    switch (bomb.attribute) {
    case SkillAttribute::ice: {
        const int arrows = 4 * bomb.rank + 2;
        return make<SkillComEffectIce>(arrows, adjustHurtValue(bomb, arrows).getGameSkillIceInfo());
    }
    case SkillAttribute::poison: {
        // The damage is split by rows, not by thorns: rank 1 gives 3 rows of 4, and every thorn
        // carries a third.
        constexpr int thornsPerRow = 4;
        const int rows = bomb.rank + 2;
        const GameSkillPoisonInfo poison = adjustHurtValue(bomb, rows).getGameSkillPoisonInfo();
        // A small value can round away to nothing: 1 over 3 rows is 0.
        expect(poison.additionHurt >= 1);
        return make<SkillComEffectPoison>(rows, thornsPerRow, poison);
    }
    case SkillAttribute::fire: {
        const int balls = 2 * bomb.rank + 2;
        return make<SkillComEffectFire>(balls, adjustHurtValue(bomb, balls).getGameSkillFireInfo());
    }
    case SkillAttribute::thunder: {
        constexpr int balls = 6;
        // The divisor grows with the rank while the balls stay at 6: each carries a fifth at rank
        // 1, an eighth at rank 2.
        return make<SkillComAttEffectThunder>(balls,
                                              adjustHurtValue(bomb, 3 * bomb.rank + 2).getGameSkillThunderInfo());
    }
    case SkillAttribute::dark: {
        const float reach = 150 * float(bomb.rank) + 250;
        return make<SkillComEffectDark>(adjustHurtValue(bomb, 5).hurt, reach);
    }
    default:
        return nullptr;
    }
}

} // namespace

PlayerSkillBomb::PlayerSkillBomb(const SkillDetails& details)
    : m_details(details), m_blastRadius(baseRadius * (1 + roomValue(PDTypeBombSkillUp)))
{
    m_soundEffect = EffectType::bomb;
}

void PlayerSkillBomb::play()
{
    PlayerSkillEffectBase::play();
    run(call([this] { blast(); }));
    if (runValue(PDTypeBombAttEffect) != 0)
        createAttEffect();
    ShakeScreen::rotateShake();
}

void PlayerSkillBomb::blast()
{
    const Vec2 point = current::mage()->getPosition();
    const BlastGrowth growth = make<BombBlastNew>()->show(point, m_blastRadius, m_details.attribute);
    createPhysics(point, growth);
    setActionFinishDelay(growth.seconds);
}

void PlayerSkillBomb::createPhysics(Vec2 point, const BlastGrowth& growth)
{
    PlayerWeapon* ring = add(make<PlayerWeapon>(m_details.hurt, true), {.at = point});
    ring->setRepelType(RepelType::heavy);
    ring->setHurtAngleFromCenter(true);
    ring->setOnHitEnemyFunc(m_details.getSkillHurtInfo().onHitEnemy);
    ring->tiePhysicsCircle(growth.startRadius, true);
    // The circle is tied at the start radius, so the scale has to be the ratio of the two: from 50
    // to 300 it is 6.
    ring->run({scaleTo(growth.seconds, growth.endRadius / growth.startRadius), leave()});

    // A child of the ring, so it grows and leaves with it and needs no action of its own.
    Node* sweeper = ring->add(make<Node>());
    PhysicsSer::tiePhysicsCircle(sweeper, BitmaskHelper::getBitmask(PhysicsKind::bomb), PhysicsKind::bomb,
                                 growth.startRadius);
}

void PlayerSkillBomb::createAttEffect()
{
    if (Node* burst = makeBurst(m_details))
        add(burst);
}
