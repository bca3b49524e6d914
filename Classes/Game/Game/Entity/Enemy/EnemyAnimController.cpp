/*
 * Loads the skeleton named in the enemy's configuration and copies its state tables into the
 * controller. Each change of state is then passed on to the shadow, and may set the enemy upright
 * again. Attacks ask it for the delay between the start of a state and the moment to shoot.
 */
#include "Classes/Game/Game/Entity/Enemy/EnemyAnimController.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Util/LogUtil.h"

namespace {

// The length that a boss's die animation is stretched or shortened to.
constexpr float bossDyingSeconds = 2;

} // namespace

float getEnemyScale(const BaseEnemy* enemy) { return enemy->getEnemyConfig()->animScale; }

// The skeleton must be loaded first, because resetAnimDatas measures the length of an animation.
EnemyAnimController::EnemyAnimController(BaseEnemy* enemy) : m_enemy(enemy)
{
    initWithAnimFilename(enemy->getEnemyConfig()->animName, getEnemyScale(enemy));
    initCenterBone("center");
    resetAnimDatas();
}

void EnemyAnimController::resetAnimDatas()
{
    const EnemyConfig* config = m_enemy->getEnemyConfig();
    if (config->traits.turnsOnlyToRush)
        m_turningStates = {CharacterState::aim, CharacterState::rush};
    m_returnStates = config->rereAnims;
    m_followUps = config->appendAnims;
    m_timeFactors = config->animTimeScales;

    // For a boss this replaces the configured factor: a measured 4 seconds gives 2 / 4 = 0.5. The
    // check for a positive length avoids dividing by zero.
    const float dying = getStateAnimDuration(CharacterState::die);
    if (m_enemy->getEnemyType() == EnemyType::boss && dying > 0) {
        const float factor = m_timeFactors[CharacterState::die] = bossDyingSeconds / dying;
        LogUtil::log("boss enemy_name:%s dieDuration:%.2f timeMult:%.2f", config->name.c_str(), dying, factor);
    }
}

Vec2 EnemyAnimController::getShootCenterPoint() const
{
    return {0, m_enemy->getEnemyConfig()->shootCenterRatio * getAnimSize().height};
}

void EnemyAnimController::attackWithAngle(float angle) { m_enemy->setGunAngle(angle); }

float EnemyAnimController::getCharacterStateAttackDelay(CharacterState state) const
{
    const auto& delays = m_enemy->getEnemyConfig()->animDelays;
    const auto delay = delays.find(state);
    // A faster state reaches its attack sooner: 0.6 seconds at a time scale of 2 becomes 0.3. A
    // state without a delay attacks at once.
    return delay != delays.end() ? delay->second / getStateTimeScale(state) : 0;
}

void EnemyAnimController::onCharacterStateChanged(CharacterState, CharacterState to, float)
{
    if (CharacterShadowMgr* shadow = m_enemy->getCharacterShadowMgr()) {
        const CharacterStateInfo info = getCharacterStateInfo(to);
        shadow->setAnimation(info.name, info.loop);
    }
    // An empty set means that no state resets the angle.
    if (!m_turningStates.empty() && !m_turningStates.contains(to))
        m_enemy->setTowardAngle(pi / 2);
}
