/*
 * Pauses the enemy, thaws it by timer or at its death, and then starts the immunity.
 */
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusFrozen.h"
#include "Classes/Game/Game/Entity/CharacterShader.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"

namespace {

constexpr float immuneSeconds = 3; // after the thaw

} // namespace

void EnemyStatusFrozen::turnFrozen(float seconds)
{
    // Stays false from the freeze until the immunity ends, so a second call meanwhile changes
    // nothing.
    if (!std::exchange(m_frozenAble, false))
        return;
    m_frozen = true;
    m_enemy->pauseAll(true);
    m_enemy->getCharacterShader()->setShaderForever(ShaderType::frozen);
    after(seconds, "recover", [this] { recover(); });
}

void EnemyStatusFrozen::onEnemyWillDead()
{
    if (m_frozen)
        recover();
}

void EnemyStatusFrozen::recover()
{
    // Death can come before the timer, which would otherwise thaw the enemy again.
    stopTimer("recover");
    m_frozen = false;
    after(immuneSeconds, "disableFrozenDelayFunc", [this] { m_frozenAble = true; });
    m_enemy->resumeAll();
    m_enemy->getCharacterShader()->recoverToOrginShader();
}
