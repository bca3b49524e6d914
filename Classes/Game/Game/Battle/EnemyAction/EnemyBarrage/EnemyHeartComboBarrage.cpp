/*
 * Draws warning lines between neighbouring hearts, then turns the lines that survive the wind-up
 * into bullets around one moving centre. The lines travel by value from the first half to the
 * second, and their weak warnings carry the news of which still count. The hearts matter only
 * until the bullets appear; from then on the centre node alone moves the figure.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyHeartComboBarrage.h"
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BulletFollowAroundCenterNode.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Effect/HintLine.h"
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
    Weak<HintLine> warning; // goes when one of its hearts falls out, and then no bullets come
};

bool takesPart(const BaseEnemy* heart) { return heart && !heart->isDead() && !heart->isSheep(); }

// Both hearts must exist here. The points are taken once, so the bullets appear where the warning
// was drawn even if a heart has moved since.
QzLine connect(Node* windUp, const Weak<BaseEnemy>& heart, const Weak<BaseEnemy>& next)
{
    auto* warning = windUp->add(make<HintLine>(HintLine::AIM));
    const QzLine line = {heart.get()->getBodyCenterPoint(), next.get()->getBodyCenterPoint(), warning};
    warning->setLineInfo(line.start, line.end);
    warning->runLightAction();
    warning->everyFrame("hearts", [=] {
        if (!takesPart(heart) || !takesPart(next))
            warning->removeSelf();
    });
    return line;
}

void chase(BaseNode* center)
{
    center->add(make<FollowActionNode>(
        center, [] { return current::mage()->getBodyCenterPoint(); }, chaseSpeed, chaseTurnRate, chaseSeconds));
    // The turning has no end of its own and stops with the node. By the time the shrinking is done
    // it has turned 270 degrees.
    center->run(forever(rotateBy(1, degreesPerSecond)));
    center->run(scaleTo(chaseSeconds, 0.5f));
}

void showComboBarrageWithLines(std::vector<QzLine> lines)
{
    std::erase_if(lines, [](const QzLine& line) { return !line.warning; });
    if (lines.empty())
        return;

    std::vector<BaseBullet*> bullets;
    Vec2 middle;
    for (const QzLine& line : lines) {
        // The mean of the lines' midpoints: two lines with midpoints (0, 0) and (100, 40) give
        // (50, 20). Lines that fell out have no say in it.
        middle += (line.start + line.end) / 2 / float(lines.size());
        for (int i = 0; i < bulletsPerLine; ++i) {
            // Dividing by 9 puts bullet 0 on the start and bullet 9 on the end.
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
    auto* windUp = make<BaseNode>();
    std::vector<QzLine> lines;
    // The list is a closed ring: three hearts give 0-1, 1-2 and 2-0. If heart 1 is out, 2-0 alone
    // is left.
    for (std::size_t i = 0; i < hearts.size(); ++i)
        if (BaseEnemy* next = hearts[(i + 1) % hearts.size()]; takesPart(hearts[i]) && takesPart(next))
            lines.push_back(connect(windUp, hearts[i], next));
    if (lines.empty())
        return;

    float delay = 0;
    // The delay of the last heart that takes part counts for all lines.
    for (BaseEnemy* heart : hearts) {
        if (!takesPart(heart))
            continue;
        heart->getAnimController()->setCharacterState(CharacterState::attack, CharacterState::stay);
        delay = heart->getEnemyAnimController()->getCharacterStateAttackDelay(CharacterState::attack);
    }
    current::mapParent()->add(windUp, {.z = mapZ::hintLines});
    // The bullets must come before leave(): once the wind-up node has taken its warnings along, no
    // line would count any more.
    windUp->run({callAfter(delay, [lines] { showComboBarrageWithLines(lines); }), leave()});
}
