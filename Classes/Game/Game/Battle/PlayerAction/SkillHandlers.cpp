/*
 * Maps each kind of skill to a handler that sets up what it does in this room. runSkillHandler
 * picks the row by the kind's number and calls it; most handlers do not act themselves but leave a
 * record or a callback with the manager or the room's data for later. The callbacks carry their
 * own copy of the numbers, since the details come in by reference and may be gone by then. Spells
 * share three small templates that differ in where the callback is left.
 */
#include "Classes/Game/Game/Battle/PlayerAction/SkillHandlers.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/RotationBallInfo.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerArmorNodes.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SkillEffectFactory.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeInfo.h"
#include "Classes/Game/Game/Battle/PlayerAction/SkillDetails.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/Types/BulletId.h"
#include <algorithm>

namespace {

using Manager = PlayerSkillManager&;
using Skill = const SkillDetails&;
using Handler = void (*)(Manager, Skill);

template <int bulletId>
void missiles(Manager, Skill skill)
{
    const auto onHit = [element = skill.getSkillHurtInfo().onHitEnemy](PlayerBullet*, BaseEnemy* enemy) {
        element(enemy);
    };
    current::roomData()->getPlayerAttributeInfos().push_back(
        {skill.attribute, bulletId, skill.hurt, skill.number, onHit});
}

void orbs(Manager manager, Skill skill)
{
    manager.pushRotationBallInfo({skill.skillType, skill.number, skill.hurt, skill.getSkillHurtInfo().onHitEnemy});
}

void elf(Manager manager, Skill skill) { manager.pushElfHurtInfo(skill.getSkillHurtInfo()); }

// PlayerBarrageConfig reads these from the bag.
void changesTheArrows(Manager, Skill) {}
// walkingArmor and poisonShock register nothing, but the table needs a row for each kind, so they
// need a handler too.
void neverOffered(Manager, Skill) {}

// A spell is an effect on the map, made anew for each use. The next three say what sets it off.
using EffectMaker = PlayerSkillEffectBase* (*)(Skill);

// makeEffect runs inside the callback, not here, so each cast gets a new effect. The capture
// copies the whole SkillDetails although skill is a reference; manager stays a reference and must
// outlive the callback.
Function<void()> casting(Manager manager, Skill skill, EffectMaker makeEffect)
{
    return {&manager,
            [&manager, skill, makeEffect] { manager.playPlayerSkillEffect(makeEffect(skill), skill.skillType); }};
}

// The maker is a template argument, because a Handler has no third parameter to pass it in.
template <EffectMaker effect>
void rune(Manager manager, Skill skill)
{
    manager.onCommonRuneSkill(skill, casting(manager, skill, effect));
}

template <EffectMaker effect>
void onArmorLoss(Manager manager, Skill skill)
{
    // The list belongs to the room's data and can hold the spells of several armour skills side by
    // side.
    current::roomData()->getOnArmorLoseFuncList().push_back(casting(manager, skill, effect));
}

template <EffectMaker effect>
void timed(Manager manager, Skill skill)
{
    manager.pushTimeCountAction(casting(manager, skill, effect), skill.timeCount);
}

void onSkillHuifuhujia(Manager manager, Skill skill)
{
    // [=] copies all of skill, not the reference, so the number is still there at each later turn.
    manager.pushTimeCountAction([=] { giveArmorWithHint(skill.number, true); }, skill.timeCount);
}

void onSkillZengjiahujia(Manager manager, Skill skill) { manager.pushArmor(skill.number); }

void onSkillHuixue(Manager manager, Skill skill)
{
    manager.pushTimeCountAction([=] { current::player()->addCurrentHP(skill.number, true); }, skill.timeCount);
}

void onSkillJisuhujia(Manager, Skill skill) { make<PlayerAutoRecoverArmor>()->show(skill.time, skill.number); }

void onSkillZengjiashanbi(Manager, Skill skill)
{
    // Adds to a stored value and registers nothing: running this twice with a chance of 0.1 would
    // add 0.2.
    PlayerDataRe::getInstance()->addProgressPDTypeValue(PDTypeDodgeRate, skill.chance);
}

void onSkillChongnenghujia(Manager manager, Skill skill)
{
    manager.pushAttackCountAction([=] { giveArmorWithHint(skill.number); }, skill.attackCount);
}

void onSkillWudihujia(Manager manager, Skill skill)
{
    manager.pushTimeCountAction([=] { current::mage()->turnInvincible(skill.time, true); }, skill.timeCount);
}

// Only the compile-time check reads type; the lookup goes by place.
struct Row {
    SkillType type;
    Handler handler;
};

using enum SkillType;

constexpr Row handlers[] = {
    {fireMissile, missiles<BulletId::fireMissile>},
    {fireOrb, orbs},
    {frontArrow, changesTheArrows},
    {burstArmor, onArmorLoss<spell::fireBallRing>},
    {fireBomb, rune<spell::bomb>},
    {attackUp, changesTheArrows},
    {fireballSpell, rune<spell::bigFireBalls>},
    {restoreArmor, onSkillHuifuhujia},
    {dragonSlash, rune<spell::fireBallLoops>},

    {iceMissile, missiles<BulletId::iceMissile>},
    {iceOrb, orbs},
    {wallBounce, changesTheArrows},
    {frostArmor, onArmorLoss<spell::iceArrowBurst>},
    {walkingArmor, neverOffered},
    {iceBomb, rune<spell::bomb>},
    {armorUp, onSkillZengjiahujia},
    {iceArrow, rune<spell::iceArrowVolley>},
    {regenerate, onSkillHuixue},
    {blizzard, rune<spell::iceRain>},
    {iceWheel, rune<spell::snowflakes>},

    {poisonMissile, missiles<BulletId::poisonMissile>},
    {poisonOrb, orbs},
    {ricochet, changesTheArrows},
    {poisonArmor, onArmorLoss<spell::thornStar>},
    {swiftArmor, onSkillJisuhujia},
    {poisonBomb, rune<spell::bomb>},
    {dodgeUp, onSkillZengjiashanbi},
    {poisonPotion, rune<spell::leapingLeaf>},
    {poisonShock, neverOffered},
    {polymorph, rune<spell::sheep>},
    {thornSpikes, rune<spell::thornField>},

    {thunderMissile, missiles<BulletId::thunderMissile>},
    {thunderOrb, orbs},
    {scatterShot, changesTheArrows},
    {chargedArmor, onSkillChongnenghujia},
    {lightningArmor, onArmorLoss<spell::lightningLinks>},
    {thunderBomb, rune<spell::bomb>},
    {attackSpeedUp, changesTheArrows},
    {energySurge, timed<spell::doubleDamage>},
    {lightningNova, rune<spell::thunderBallRing>},
    {thunderWrath, rune<spell::thunderStrikes>},

    {darkMissile, missiles<BulletId::darkMissile>},
    {darkOrb, orbs},
    {rapidFire, changesTheArrows},
    {invincibleArmor, onSkillWudihujia},
    {deathRayArmor, onArmorLoss<spell::holdingBeam>},
    {darkBomb, rune<spell::bomb>},
    {critChanceUp, changesTheArrows},
    {superMissile, rune<spell::boltRing>},
    {arcaneMissile, rune<spell::homingBolts>},
    {shadowRay, rune<spell::sweepingBeams>},

    {fireNecklace, timed<spell::divingFireBalls>},
    {iceNecklace, timed<spell::fallingIce>},
    {poisonNecklace, timed<spell::stabbingThorns>},
    {thunderNecklace, timed<spell::fallingBolts>},
    {darkNecklace, timed<spell::fallingBeams>},

    {fireElf, elf},
    {iceElf, elf},
    {poisonElf, elf},
    {thunderElf, elf},
    {darkElf, elf},
};

constexpr bool hasEveryKindInOrder()
{
    int next = 0;
    // next is compared and then raised, so the first row out of place ends the search with false.
    // The last test catches rows missing at the end, where all the present ones would match.
    // runSkillHandler has no bounds check of its own and relies on this.
    return std::ranges::all_of(handlers, [&](Row row) { return int(row.type) == next++; }) && next == skillTypeCount;
}
static_assert(hasEveryKindInOrder(), "each SkillType needs one row, at the place of its number");

} // namespace

void runSkillHandler(PlayerSkillManager& manager, const SkillDetails& skill)
{
    handlers[int(skill.skillType)].handler(manager, skill); // details exist only for the kinds that the table knows
}
