/*
 * Pushes enemies away when they are hit. normalRepel and laserRepel both go through
 * repelWithDuration, which pauses the enemy, slides it and resumes it after the same time, and
 * then lets it flinch. Push and flinch have separate conditions, so one can come without the
 * other. deadRepel skips all this and leaves the slide to a node of its own. The barrage and repel
 * flags tested here are set for each step by prepare in EnemyLoopSteps.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyRepelHelper.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyContactObstacleCallback.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Test/TestData.h"

namespace {

constexpr double typeFactors[] = {1, 1.5, 1, 3, 6, 30};
constexpr float normalSeconds = 0.25f;
constexpr float livingDistance = 30; // at a ratio of 1
constexpr float dyingDistance = 40;

// Carries the slide of a dying enemy. At each wall it gets a fresh push along the reflection, until its time is up.
class EnemyDeadRepelAction : public BaseNode {
public:
    EnemyDeadRepelAction(BaseEnemy* enemy, float distance, float angle, float seconds)
        : m_enemy(enemy), m_distance(distance), m_seconds(seconds)
    {
        moveForEnemy(angle);
        runFuncActionWithDelay([this] { stop(); }, seconds);
    }

private:
    // Each push is made for the full distance and time, but stop() was timed once, in the
    // constructor. If a slide of 0.3 s meets a wall after 0.1 s, the new push gets only the
    // remaining 0.2 s.
    void moveForEnemy(float angle)
    {
        if (BaseEnemy* enemy = m_enemy) {
            enemy->runMoveAction(Vec2::polar(angle, m_distance), m_seconds, true);
            enemy->getContactObstacleCallback()->setContactObstacleCallback(
                {this, [this](Vec2, float reflected) { moveForEnemy(reflected); }});
        }
    }

    void stop()
    {
        if (BaseEnemy* enemy = m_enemy) {
            // The callback holds this node, so it has to go before the node does.
            enemy->getContactObstacleCallback()->removeContactObstacleCallback();
            enemy->stopMoveAction(false);
        }
        removeSelf();
    }

    // The node belongs to the battle, not to the enemy, which may be gone first. Then the node
    // only removes itself.
    Weak<BaseEnemy> m_enemy;
    float m_distance;
    float m_seconds;
};

// The mage's plain shots must not keep an enemy from ever firing.
bool givesWay(const BaseEnemy* enemy, RepelType type)
{
    if (enemy->getInBarrageLoop() && (type == RepelType::normal || type == RepelType::light))
        return false;
    return enemy->getEnemyConfig()->repelEnabled && enemy->getEnableRepelInLoop() && !enemy->getJumping();
}

// Stricter than givesWay about barrages: a strong shot can push a firing enemy, but the hurt
// animation doesn't break into its attack.
void flinch(BaseEnemy* enemy, float angle)
{
    BaseAnimController* skeleton = enemy->getAnimController();
    if (!enemy->getEnableRepelInLoop() || enemy->getInBarrageLoop() || !skeleton->isStateExisted(CharacterState::hurt))
        return;
    skeleton->setCharacterState(CharacterState::hurt);
    if (enemy->getEnemyConfig()->hurtFlip) {
        enemy->setForcedFlipAble(true);
        // The opposite of the push, which is where the blow came from: a push at angle 0 passes
        // pi.
        enemy->setFlippedXWithAngle(angle + pi);
        enemy->setForcedFlipAble(false);
    }
}

} // namespace

// A strength of 2 with a factor of 3 gives 1.5 * 3 = 4.5, which is 135 for a living enemy and 180
// for a dying one. A type beyond the table counts as 1.
float EnemyRepelHelper::computeRepelRatio(RepelType type, int strength)
{
    const double factor = std::size_t(type) < std::size(typeFactors) ? typeFactors[int(type)] : 1;
    return float((1 + 0.25 * strength) * factor);
}

void EnemyRepelHelper::normalRepel(BaseEnemy* enemy, RepelType type, float angle)
{
    repelWithDuration(enemy, type, angle, normalSeconds);
}

void EnemyRepelHelper::laserRepel(BaseEnemy* enemy, RepelType type, float angle, float seconds)
{
    repelWithDuration(enemy, type, angle, seconds);
    // Set only after the push, since repelWithDuration turns away an enemy that has this flag.
    // Until it is cleared, further repels do nothing.
    enemy->setLaserRepeling(true);
    enemy->runFuncActionWithDelay([enemy] { enemy->setLaserRepeling(false); }, seconds);
}

void EnemyRepelHelper::repelWithDuration(BaseEnemy* enemy, RepelType type, float angle, float seconds)
{
    if (type == RepelType::none || TestData::s_disableRepel || enemy->isSheep() || enemy->getLaserRepeling())
        return;
    if (givesWay(enemy, type)) {
        const float distance = computeRepelRatio(type, enemy->getEnemyConfig()->normalRepel) * livingDistance;
        // This also holds the step that the enemy's loop is playing, which goes on when the slide
        // is over.
        enemy->pauseAll(true);
        enemy->runMoveAction(Vec2::polar(angle, distance), seconds);
        enemy->runFuncActionWithDelay([enemy] { enemy->resumeAll(); }, seconds);
    }
    flinch(enemy, angle);
}

void EnemyRepelHelper::deadRepel(BaseEnemy* enemy, RepelType type, float angle, float seconds)
{
    const int strength = enemy->getEnemyConfig()->deadRepel;
    // A strength of 0 or less means that the enemy doesn't slide when it dies.
    if (strength > 0)
        current::battle()->add(
            make<EnemyDeadRepelAction>(enemy, computeRepelRatio(type, strength) * dyingDistance, angle, seconds));
}
