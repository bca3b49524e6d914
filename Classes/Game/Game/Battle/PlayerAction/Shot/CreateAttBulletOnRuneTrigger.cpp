/*
 * Fires an extra volley in the element of a rune that has gone off. The room's value for the
 * damage is split evenly among the missiles, and a table turns each share into a direct hit and an
 * effect of the element. The matching row goes to the battle's missile manager, which picks the
 * targets.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Shot/CreateAttBulletOnRuneTrigger.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeBulletManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeInfo.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerBarrageManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Types/BulletId.h"

namespace {

constexpr int missileCount = 3;

// Deals the element's own hurt as the direct hit and applies the element to the enemy on impact.
// The element is captured by value, since the missiles land after this call.
template <class Element>
PlayerAttributeInfo missiles(SkillAttribute attribute, int bulletId, Element element)
{
    return {attribute, bulletId, element.hurt, missileCount,
            [element](PlayerBullet*, BaseEnemy* enemy) { element.applyTo(enemy); }};
}

} // namespace

// Each missile is worth the same; all but the dark one spend a part of that on their element.
void CreateAttBulletOnRuneTrigger::show(SkillAttribute attribute)
{
    using enum SkillAttribute;
    const GameLayerBattle* battle = current::battle();
    // With 300 in the room, worth is 100 and third 33: ice hits for 50, poison for 33 plus layers
    // for 66, fire and thunder get 66 and 33, dark hits for 100. Fractions are dropped at each
    // division.
    const int worth = int(roomValue(PDTypeRuneMissileHurt) / missileCount);
    const int third = worth / 3;
    const PlayerAttributeInfo kinds[] = {
        missiles(ice, BulletId::iceMissile, GameSkillIceInfo{.hurt = worth / 2, .chance = 0.25f, .time = 1}),
        missiles(poison, BulletId::poisonMissile,
                 GameSkillPoisonInfo{third, GameNumberalHelper::calPoisonLayerWithDPS(2 * third)}),
        missiles(fire, BulletId::fireMissile, GameSkillFireInfo{2 * third, third}),
        {dark, BulletId::darkMissile, worth, missileCount},
        missiles(thunder, BulletId::thunderMissile, GameSkillThunderInfo{2 * third, third}),
    };
    for (const PlayerAttributeInfo& kind : kinds)
        if (battle && kind.attribute == attribute)
            battle->getPlayerBarrageManager()->getPlayerAttributeBulletManager()->shootWithPlayerAttributeInfo(kind);
}
