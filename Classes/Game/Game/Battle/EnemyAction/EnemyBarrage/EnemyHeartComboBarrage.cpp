#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyHeartComboBarrage.h"
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BulletFollowAroundCenterNode.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"

namespace {

constexpr int bulletsPerLine = 10;
constexpr float standSeconds = 0.5f;
constexpr float chaseSeconds = 3;
constexpr float chaseSpeed = 300;
constexpr float chaseTurnRate = 0.5f;
constexpr float degreesPerSecond = 90;

struct QzLine {
    Vec2 start;
    Vec2 end;
};

void chase(BaseNode* center)
{
    center->add(make<FollowActionNode>(
        center, [] { return current::mage()->getBodyCenterPoint(); }, chaseSpeed, chaseTurnRate, chaseSeconds));
    center->run(forever(rotateBy(1, degreesPerSecond)));
    center->run(scaleTo(chaseSeconds, 0.5f));
}

void showComboBarrageWithLines(const std::vector<QzLine>& lines)
{
    std::vector<BaseBullet*> bullets;
    Vec2 middle;
    for (const QzLine& line : lines) {
        middle += (line.start + line.end) / 2 / float(lines.size());
        for (int i = 0; i < bulletsPerLine; ++i) {
            const Vec2 point = line.start + (line.end - line.start) * float(i) / (bulletsPerLine - 1);
            bullets.push_back(
                current::battle()->getEnemyBarrageManager()->createBulletWithAngle(ringBulletId, point, 0));
            bullets.back()->setContactWallTest(true);
        }
    }

    auto* center = current::mapParent()->add(make<BaseNode>(), {.at = middle});
    BulletFollowAroundCenterNode::show(bullets, center, {center, &Node::removeSelf});
    center->runFuncActionWithDelay([center] { chase(center); }, standSeconds);
}

} // namespace

void EnemyHeartComboBarrage::show(const std::vector<BaseEnemy*>& hearts)
{
    std::vector<QzLine> lines;
    for (std::size_t i = 0; i < hearts.size(); ++i)
        if (const BaseEnemy* next = hearts[(i + 1) % hearts.size()]; !hearts[i]->isDead() && !next->isDead())
            lines.push_back({hearts[i]->getBodyCenterPoint(), next->getBodyCenterPoint()});
    if (lines.empty())
        return;

    std::vector<BaseEnemy*> living = hearts;
    std::erase_if(living, [](const BaseEnemy* heart) { return heart->isDead(); });
    for (BaseEnemy* heart : living)
        heart->getAnimController()->setCharacterState(CharacterState::attack, CharacterState::stay);
    const float delay = living.back()->getEnemyAnimController()->getCharacterStateAttackDelay(CharacterState::attack);
    living.front()->runFuncActionWithDelay([lines] { showComboBarrageWithLines(lines); }, delay);
}
