/*
 * Lays the given number of poison layers on the living enemies through a repeating one-second
 * action.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerWanouxia.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"
#include "Classes/Service/Types/SkillAttribute.h"

PlayerWanouxia::PlayerWanouxia(int layers) : m_layers(layers)
{
    if (!current::room()->getEnemyies().empty())
        every(1, "poison", [this] { updatePoison(); });
}

void PlayerWanouxia::updatePoison()
{
    // The enemies are looked up at each tick, so later arrivals are poisoned too.
    for (BaseEnemy* enemy : GameHelper::getLiveEnemies())
        enemy->onAttriAdditionalHurt(SkillAttribute::poison, m_layers, 0, 0, false);
}
