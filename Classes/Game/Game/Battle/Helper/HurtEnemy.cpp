/*
 * Carries one hit through from the check to its effects. A hit that is let in plays its sound, has
 * its damage adjusted, shows the number, takes HP, and then ends in a knock-back or a death,
 * followed by the caller's onHitEnemy and the flash. The order matters: the number shown is the
 * adjusted one, and the callback sees the enemy after its loss.
 */
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyRepelHelper.h"
#include "Classes/Game/Game/Effect/Hit/EnemyHurtEffect.h"
#include "Classes/Game/Game/Effect/HurtEnemyNumberEffect.h"
#include "Classes/Game/Game/Entity/CharacterShader.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusSheep.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/Cells/MarkNodeMgr.h"
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ShaderType.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Test/TestData.h"

namespace {

constexpr float flashSeconds = 0.05f;
constexpr float crumbSeconds = 0.25f; // for so long a burst counts toward the few that an enemy may have

void showHintText(BaseEnemy* enemy, HurtEnemyType type, int hurt)
{
    HurtEnemyNumberEffect* numbers = enemy->getHurtEnemyNumberEffect();
    if (!numbers || TestData::s_disableShowScoreText)
        return;
    // The player's setting hides every number but the critical one; the test switch above hides
    // them all, and the screen shake of a critical with them.
    if (type != HurtEnemyType::critical && !LocalDataSer::getInstance()->getValue(LocalDataType::damageNumbersOn))
        return;
    switch (type) {
    case HurtEnemyType::normal:
        return numbers->showHurtText(hurt, {255, 255, 255}, 1);
    case HurtEnemyType::poison:
        return numbers->showStatusText(hurt, GameHelper::getAttributeColor(SkillAttribute::poison));
    case HurtEnemyType::fire:
        return numbers->showStatusText(hurt, GameHelper::getAttributeColor(SkillAttribute::fire));
    case HurtEnemyType::critical:
        ShakeScreen::rotateShake();
        return numbers->showCritEffect(hurt);
    case HurtEnemyType::oneKill:
        return numbers->showSpecialText(LanguageService::getText("击杀!"));
    }
}

// Limits the bursts on one enemy. Each mark is taken back after 0.25 seconds by a timer on the
// room, so every markNode needs its unmarkNode or the enemy would stay full.
void showParticle(BaseEnemy* enemy, float angle)
{
    GameLayerBattle* battle = current::battle();
    MarkNodeCountMgr* bursts = battle->getMarkHurtEnemyParticleMgr();
    if (bursts->isFullMarkNode(enemy))
        return;
    bursts->markNode(enemy);
    EnemyHurtEffect::show(enemy, angle);
    battle->run(callAfter(crumbSeconds, [bursts, enemy] { bursts->unmarkNode(enemy); }));
}

} // namespace

bool HurtEnemy::hurtEnemyWithAngle(BaseEnemy* enemy, const HurtEnemyInfo& info, float angle)
{
    if (info.hurt <= 0 || !enemy->isEnableHurt() || enemy->isDead())
        return false;
    if (info.playSound)
        AudioSer::getInstance()->playEffect(EffectType::enemyHit);
    // An enemy still arriving counts as hit, with the sound, but shows no number, loses no HP and
    // does not set off onHitEnemy.
    if (!enemy->getLoopStarted())
        return true;

    int hurt = info.hurt;
    // Ticks of poison and fire skip the bonuses and also do not report to the sheep status; every
    // other type does both.
    if (info.hurtType != HurtEnemyType::poison && info.hurtType != HurtEnemyType::fire) {
        GameHelper::adjustEnemyBodyHurtHP(hurt);
        if (enemy->isSheep())
            enemy->getEnemyStatusSheep()->onEnemyHurted();
    }
    showHintText(enemy, info.hurtType, hurt);

    // A result above 0 means that the enemy lives on and is pushed. Otherwise it dies, and is
    // thrown only if deadWithType returns a positive value, which deadRepel receives.
    if (enemy->subHp(hurt) > 0)
        EnemyRepelHelper::normalRepel(enemy, info.repelType, angle);
    else if (const float dying = enemy->deadWithType(BaseEnemy::DeadType::killed, angle); dying > 0)
        EnemyRepelHelper::deadRepel(enemy, info.repelType, angle, dying);

    // Runs for survivors and kills alike, and enemy is used again below, so the object has to
    // outlast its own death here.
    info.onHitEnemy(enemy);
    if (info.showLight) {
        enemy->getCharacterShader()->setShader(ShaderType::bloom, flashSeconds);
        showParticle(enemy, angle);
    }
    return true;
}

bool HurtEnemy::hurtEnemyWithContactPoint(BaseEnemy* enemy, const HurtEnemyInfo& info, Vec2 contact)
{
    // Points from the contact to the middle of the body, so the push leads away from the hit: a
    // contact straight below the middle sends the enemy upwards.
    return hurtEnemyWithAngle(enemy, info, (enemy->getBodyCenterPoint() - contact).heading());
}
