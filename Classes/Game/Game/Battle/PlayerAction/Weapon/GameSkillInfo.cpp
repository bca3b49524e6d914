/*
 * Passes each element's extra values to the enemy in one call: ice fills chance and time, the
 * others the first number; `hurt` is not dealt here, so the weapon or the caller has to do it.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Service/Types/SkillAttribute.h"

void GameSkillFireInfo::applyTo(BaseEnemy* enemy) const
{
    enemy->onAttriAdditionalHurt(SkillAttribute::fire, additionHurt, 0, 0, true);
}

void GameSkillIceInfo::applyTo(BaseEnemy* enemy) const
{
    enemy->onAttriAdditionalHurt(SkillAttribute::ice, 0, chance, time, true);
}

void GameSkillThunderInfo::applyTo(BaseEnemy* enemy) const
{
    enemy->onAttriAdditionalHurt(SkillAttribute::thunder, additionHurt, 0, 0, true);
}

void GameSkillPoisonInfo::applyTo(BaseEnemy* enemy) const
{
    enemy->onAttriAdditionalHurt(SkillAttribute::poison, additionHurt, 0, 0, true);
}
