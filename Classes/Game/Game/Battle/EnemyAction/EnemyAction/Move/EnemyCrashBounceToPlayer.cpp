/*
 * Strings together an aim, a dash to the wall, the crash and a bounce back. EnemyAimPlayer does
 * the aiming and then calls charge with the head and the wall point, whose difference is the dash.
 * The rest runs as one chain on the enemy, with foot physics and pausing off until the bounce has
 * ended.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/EnemyCrashBounceToPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyAimPlayer.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Util/LogUtil.h"

namespace {

constexpr float shortestBounce = 200;
constexpr float bounceStep = 50;
constexpr float bounceSeconds = 0.2f;
constexpr float barrageWallGap = 20;

// Far enough to stand in the room again, and at most back to where the dash began.
Vec2 findBounce(Vec2 crashPoint, Vec2 dash)
{
    // Tries 200, 250, 300 and so on while that is shorter than the dash, and takes the first that
    // ends inside the room. A dash of 320 can fail three times and then goes all the way back; one
    // of 200 or less goes back in full without a test.
    float length = shortestBounce;
    for (; length < dash.length(); length += bounceStep) {
        const Vec2 bounce = -dash.normalized() * length;
        if (GameHelper::isEntityPointInSaveMapArea(GameHelper::convertMapPointToWorldPoint(crashPoint + bounce)))
            return bounce;
    }
    if (length > shortestBounce)
        LogUtil::log("##EnemyCrashBounceToPlayer 回到了原点...%.2f", length);
    return -dash;
}

void crash(const BaseEnemy* enemy, Vec2 wallPoint, Vec2 dash, int barrageId)
{
    if (enemy->getEnemyType() == EnemyType::boss)
        ShakeScreen::shakeWeak(GameHelper::isWallPointInHorSide(wallPoint) ? 0 : pi / 2);
    if (barrageId > 0)
        current::battle()->getEnemyBarrageManager()->createDefaultBarrage(barrageId, wallPoint - dash.normalized() *
                                                                                                     barrageWallGap);
    if (enemy->getEnemyConfig()->isBoss())
        AudioSer::getInstance()->playEffect(CommonSoundFilename::ENEMY_CRASH_WALL_FILE);
}

} // namespace

void EnemyCrashBounceToPlayer::show(BaseEnemy* enemy, float speed, Function<void()> onComplete, int barrageId)
{
    enemy->getAnimController()->setCharacterState(CharacterState::aim);
    enemy->setUseBodyToTestContactPlayer(true);

    // Captures by value, since show() has returned long before the aim ends.
    const auto charge = [=](Vec2 head, Vec2 wallPoint) {
        const Vec2 dash = wallPoint - head;
        enemy->getAnimController()->setCharacterState(CharacterState::rush);
        AudioSer::getInstance()->playEffect(EffectType::parasolRush);
        enemy->disableFootPhysics();
        enemy->setEnablePause(false);
        // The bounce is worked out now, before the dash has moved the enemy, hence its position
        // plus the dash as the crash point. The speed must be above 0: a dash of 900 at 1500 takes
        // 0.6 seconds.
        enemy->runActionWithPauseTag({
            moveBy(dash.length() / speed, dash),
            call([=] { crash(enemy, wallPoint, dash, barrageId); }),
            moveBy(bounceSeconds, findBounce(enemy->getPosition() + dash, dash)),
            call([=] {
                // Both are restored before the owner is told, as it may start the next action at
                // once.
                enemy->recoverFootPhysics();
                enemy->setEnablePause(true);
                onComplete();
            }),
        });
    };
    make<EnemyAimPlayer>(enemy, charge)->setTargetEnemyAsParent();
}
