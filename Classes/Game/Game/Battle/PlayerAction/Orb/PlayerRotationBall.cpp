/*
 * Builds an orb from its kind: picture, size, touch body and the effect of a hit, and gives it a
 * tail of particles on the map. Its hurt and repel change while it lives: setAttacking() restores
 * them at each start and end of an attack, and the hit callback lowers them during one.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationBall.h"
#include "Classes/Base/BaseParticle.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/AnimationSer.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float orbWidth = 60;
constexpr float bodyRadius = 60; // in the measure of its picture
constexpr int spentHurtDivisor = 4;
constexpr float tailShare = 0.8f; // of the size, number and life that its file gives the particles

struct OrbLook {
    SkillType skill;
    AnimType animation;
    float scale = 1;
};

// A skill that is not in the table gets the lightning animation at plain size.
OrbLook lookOf(SkillType skill)
{
    static constexpr OrbLook looks[] = {
        {SkillType::fireOrb, AnimType::fireOrb},     {SkillType::iceOrb, AnimType::iceOrb},
        {SkillType::poisonOrb, AnimType::poisonOrb}, {SkillType::thunderOrb, AnimType::thunderOrb, 1.5f},
        {SkillType::darkOrb, AnimType::darkOrb},
    };
    const OrbLook* look = std::ranges::find(looks, skill, &OrbLook::skill);
    return look == std::end(looks) ? OrbLook{skill, AnimType::lightning} : *look;
}

} // namespace

PlayerRotationBall::PlayerRotationBall(const RotationBallInfo& kind)
    : m_skillType(kind.skillType), m_baseHurt(kind.hurt)
{
    const OrbLook look = lookOf(kind.skillType);
    setFrame(AnimationSer::getInstance()->getAnimationFrame(look.animation, 1));
    run(AnimationSer::getInstance()->getRepeatForever(look.animation));
    // With a size value of 1.5 an orb is 90 wide, and the thunder orb 135.
    setScale(scaleForWidth(this, orbWidth * roomValue(PDTypeRotationBallSize)) * look.scale);
    tiePhysicsCircle(bodyRadius);

    // Also gives the orb its first hurt and repel type.
    setAttacking(false);
    // The element's function is copied into the callback, since the kind need not outlive the
    // constructor. A spent orb with a base hurt of 100 deals 25 from its second hit on and no
    // longer pushes.
    setOnHitEnemyFunc({this, [this, element = kind.onHitEnemy](BaseEnemy* enemy) {
                           element(enemy);
                           if (m_attacking) {
                               setHurt(m_baseHurt / spentHurtDivisor);
                               setRepelType(RepelType::none);
                           }
                       }});
}

// The reset serves both ways: an orb leaves at full strength and has it again when it is back on
// its seat.
void PlayerRotationBall::setAttacking(bool attacking)
{
    m_attacking = attacking;
    setHurt(m_baseHurt);
    setRepelType(RepelType::light);
}

void PlayerRotationBall::createTail()
{
    auto* tail = BaseParticle::create("raball_fire_tail.plist", false);
    const Color3B color = GameHelper::getSkillColor(m_skillType);
    // The particles stay where they were born, which draws the trail as the orb moves on.
    tail->movesWithNode = false;
    tail->speed = 0;
    tail->count = int(std::lround(float(tail->count) * tailShare));
    tail->life *= tailShare;
    tail->lifeVariance *= tailShare;
    tail->startColor = tail->endColor = {color.r, color.g, color.b, 255};
    current::mapParent()->add(
        tail, {.at = getPosition(), .z = mapZ::orbTails, .scale = roomValue(PDTypeRotationBallSize) * tailShare});
    // The tail lies on the map beside the orb and not under it, so it has to be led along each
    // frame and bound to the orb's end.
    tail->everyFrame("updateTailPosition", {this, [this, tail] { tail->setPosition(getPosition()); }});
    appendBoundObjectOnDead(tail);
}
