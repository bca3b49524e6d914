/*
 * Swaps an enemy for a sheep for some seconds and then back. turnSheep() makes the change and
 * starts the timer that ends in recover(), which undoes it; a death brings recover() forward.
 * m_sheep doubles as the state: it is set for as long as the change lasts.
 */
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusSheep.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float sheepScale = 0.6f;
constexpr Vec2 hitBoxRatios = {0.25f, 0.3f};
constexpr float stepBack = 50;

} // namespace

// The body that the node has at this moment is the one that recover() puts back.
EnemyStatusSheep::EnemyStatusSheep(BaseEnemy* enemy)
    : EnemyStatusBase(enemy), m_ownBody(enemy->getBodyPhysicsNode()->getBody())
{
}

bool EnemyStatusSheep::isSheepState() const { return m_sheep; }

void EnemyStatusSheep::turnSheep(float seconds)
{
    // A second becomeSheep() would store the sheep's place as m_enemyPoint and lose the way back.
    if (!isSheepState())
        becomeSheep();
    // With 2 s left and 5 asked for, it recovers in 5 s, not in 7.
    stopTimer("recover");
    after(seconds, "recover", [this] { recover(); });
}

void EnemyStatusSheep::becomeSheep()
{
    // Comes first, because the sheep is added at the enemy's position.
    adjustEnemyPointBeforeTurnSheep();
    m_sheep = m_enemy->getParent()->add(BaseSkeletonAnimation::create("sheep", sheepScale),
                                        {.at = m_enemy->getPosition(), .z = m_enemy->getZ()});
    m_sheep->setOnceAnimation("appear", "stay");
    showEnemy(false);
    m_enemy->pauseAll(true);
    m_enemy->stopPhysicsBody(); // a knock-back would carry the hit box away from the sheep
    resetPhysicsBody();
}

// A parasol may stick in the wall that it has rushed at. Its sheep stands where it came from, on the floor.
void EnemyStatusSheep::adjustEnemyPointBeforeTurnSheep()
{
    const Rect floor = current::map()->getMapCharacterBoundBox(false);
    Vec2 point = m_enemyPoint = m_enemy->getPosition();
    // Enough steps to cross the floor's diagonal: 600 by 800 gives 1000 / 50 = 20. A point already
    // on the floor takes none.
    const int mostSteps = int(std::ceil(Vec2(floor.size).length() / stepBack));
    for (int step = 0; step < mostSteps && !floor.contains(point); ++step)
        point -= Vec2::polar(m_enemy->getTowardAngle(), stepBack);
    if (!floor.contains(point)) // that way does not lead in: the nearest place then
        point = {std::clamp(m_enemyPoint.x, floor.minX(), floor.maxX()),
                 std::clamp(m_enemyPoint.y, floor.minY(), floor.maxY())};
    m_enemy->setPosition(point);
}

void EnemyStatusSheep::resetPhysicsBody()
{
    const Size skeleton = m_sheep->getSkeletonSize();
    const Size box = {skeleton.width * hitBoxRatios.x, skeleton.height * hitBoxRatios.y};
    Node* node = m_enemy->getBodyPhysicsNode();
    PhysicsSer::tiePhysicsBox(node, BitmaskHelper::getBitmask(PhysicsKind::enemyBody), PhysicsKind::enemyBody, box);
    // A skeleton of 200 by 100 gives a box of 50 by 30 and a centre at (0, 30).
    m_bodyCenter = {0, box.height};
    node->setPosition(m_bodyCenter);
    m_enemy->setEnableUpdateBodyPhysicsPosition(false);
}

void EnemyStatusSheep::showEnemy(bool visible)
{
    m_enemy->setVisible(visible);
    if (Node* shadow = m_enemy->getCharacterShadowMgr())
        shadow->setVisible(visible);
}

void EnemyStatusSheep::onEnemyHurted()
{
    if (isSheepState())
        m_sheep->setOnceAnimation("hit", "stay");
}

void EnemyStatusSheep::onEnemyWillDead()
{
    // recover() calls through m_sheep unchecked, so it needs a sheep.
    if (isSheepState())
        recover();
}

void EnemyStatusSheep::recover()
{
    // On a death before the time is up, the timer would otherwise call recover() again, with
    // m_sheep null.
    stopTimer("recover");
    m_enemy->setPosition(m_enemyPoint);
    // Emptied before the animation ends, so the enemy no longer counts as a sheep while the old
    // one disappears.
    std::exchange(m_sheep, nullptr)->setOnceAnimationAndRemove("disappear");
    showEnemy(true);
    m_enemy->getBodyPhysicsNode()->setBody(m_ownBody);
    m_enemy->setEnableUpdateBodyPhysicsPosition(true);
    m_enemy->resumeAll();
}
