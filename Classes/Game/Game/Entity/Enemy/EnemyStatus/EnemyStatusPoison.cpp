/*
 * Keeps a count of layers that one timer, started at creation, turns into damage.
 */
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusPoison.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Entity/CharacterShader.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include <algorithm>

namespace {

constexpr float tickInterval = 0.98f; // seconds, before the mage's factor
constexpr float flashSeconds = 0.25f;

} // namespace

EnemyStatusPoison::EnemyStatusPoison(BaseEnemy* enemy) : EnemyStatusBase(enemy)
{
    // The factor is read once, so later changes do not affect this timer.
    every(tickInterval * roomValue(PDTypePoisonInterval), "tick", [this] { updateSubPoisonLayer(); });
}

int EnemyStatusPoison::addPoisonLayer(int layers)
{
    const int most = int(roomValue(PDTypePoisonLayerMax));
    // With a maximum of 10, adding 5 to 8 layers adds only 2.
    m_layers += std::min(layers, most - m_layers);
    return most;
}

int EnemyStatusPoison::resetPoisonLayer(int layers)
{
    m_layers = 0;
    return addPoisonLayer(layers);
}

void EnemyStatusPoison::updateSubPoisonLayer()
{
    if (!isPoisoned())
        return;
    // Hurts before the layer is taken off, so 3 layers deal 3 + 2 + 1 = 6 in all.
    hurtByTick(m_layers, HurtEnemyType::poison);
    m_enemy->getCharacterShader()->setShader(ShaderType::poison, flashSeconds);
    --m_layers;
}
