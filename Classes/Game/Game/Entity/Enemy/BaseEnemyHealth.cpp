// What happens to an enemy: its HP, the statuses that the elements lay on it, and its death.
#include "Classes/Game/Game/Battle/EnemyAction/EnemyFastFlash.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopManager.h"
#include "Classes/Game/Game/Battle/Helper/EnemyLightingMgr.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/Hit/EnemyDeadEffect.h"
#include "Classes/Game/Game/Effect/Hit/EnemyDyingEffect.h"
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyLimitedTimeAction.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusFire.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusFrozen.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusPoison.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusSheep.h"
#include "Classes/Game/Game/GameNode/Hud/HPBarEnemyHP.h"
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Game/Game/Helper/WaitingCondition.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Events.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float hpBarGap = 30; // above the body
// Multiplies the chance, not the duration: a chance of 0.5 becomes 0.05 for a boss.
constexpr float bossFreezeFactor = 0.1f;
// The division is between integers, so a hit of 30 burns for 10 a tick and a hit of 2 burns for 0.
constexpr int fireHurtDivisor = 3; // a tick burns by this part of the hit
constexpr float dyingScale = 0.75f;
// Taken off the length of the die animation to get the length of the shake. An animation of 2
// seconds shakes for 1.8.
constexpr float calmBeforeBossBursts = 0.2f; // seconds
// Used when no die animation gives a length, so that the shadow still lingers before it vanishes.
constexpr float shadowSecondsWithoutDying = 1;

void playDeadSound(const EnemyConfig& config)
{
    const EffectType bossSound = config.soft ? EffectType::softBossBursts : EffectType::hardBossBursts;
    AudioSer::getInstance()->playEffect(config.isBoss() ? bossSound : EffectType::enemyDies);
}

} // namespace

// Can be called again on a living enemy: both HP values start over, and an old bar is removed
// before a new one is made for the new maximum.
void BaseEnemy::initOrResetFullHP(int hp)
{
    m_fullHp = m_hp = hp;
    if (m_hpBar)
        std::exchange(m_hpBar, nullptr)->removeSelf();
    // The bar at the top of the screen stands for bosses, and for the small hearts that one of them splits into.
    if (m_config->isBoss() || m_config->traits.sharesBossBar || !m_config->shootAble)
        return;
    m_hpBar = addChildRetainOnDead(make<HPBarEnemyHPNormal>(this, hp));
    m_hpBar->setPosition({0, getRealBodySize().height + hpBarGap});
}

// While a death is put off until the landing, the bar shows 0 although m_hp is still 1.
void BaseEnemy::setCurrentHp(int hp)
{
    m_hp = hp;
    if (m_hpBar)
        m_hpBar->setHP(m_willDieAfterJumping ? 0 : m_hp, false);
}

// A fatal hit during a jump does not kill: HP stops at 1 and m_willDieAfterJumping records the
// debt. With 30 HP, a hit of 30 leaves 0 on the ground and 1 in the air. The flag must be set
// before setCurrentHp, which reads it to draw the bar.
int BaseEnemy::subHp(int hurt)
{
    const bool fatal = hurt >= m_hp;
    if (fatal && m_jumping)
        m_willDieAfterJumping = true;
    setCurrentHp(!fatal ? m_hp - hurt : m_jumping ? 1 : 0);
    return m_hp;
}

bool BaseEnemy::enableHurtPlayer() const { return !isSheep() && !m_jumping && isEnableHurt(); }

// Takes the member pointer by reference, so that the status made on first use is stored there and
// found again by later calls.
template <class T>
T* BaseEnemy::getOrAdd(T*& status)
{
    if (!status)
        status = addChildRetainOnDead(make<T>(this));
    return status;
}

// Only ice uses the chance and the time; the other elements use the hurt. The sound comes before
// the check for death, so a hit on a dead enemy is still heard but lays no status on it.
void BaseEnemy::onAttriAdditionalHurt(SkillAttribute element, int hurt, float chance, float time, bool playSound)
{
    if (const AttributeConfig* config = ResConfigSer::getInstance()->getAttributeConfig(element); config && playSound)
        AudioSer::getInstance()->playEffect(config->soundTypes.hitSound);
    if (isDead())
        return;
    if (element == SkillAttribute::ice)
        checkTurnFrozen(chance, time);
    else if (element == SkillAttribute::poison)
        onPoisoned(hurt);
    else if (element == SkillAttribute::fire)
        onFired(hurt);
    else if (element == SkillAttribute::thunder)
        onLighting(hurt);
}

// Once it is dying it is too late to freeze it or to change it: nothing would undo that before its last animation.
void BaseEnemy::checkTurnFrozen(float chance, float seconds)
{
    if (!m_enablePause || m_jumping || m_dying)
        return;
    if (m_config->isBoss() && !TestData::s_freezeBossEasily)
        chance *= bossFreezeFactor;
    // A chance of 0 can never pass, as the roll is not below 0. The roll comes first, so a failed
    // one does not create the status. Asking getFrozenAble here keeps the sound from playing for
    // an enemy that is already frozen or still immune.
    if (chance <= RandUtil::randFloat(0, 1) || !getOrAdd(m_frozen)->getFrozenAble())
        return;
    AudioSer::getInstance()->playEffect(EffectType::enemyFrozen);
    m_frozen->turnFrozen(seconds);
}

void BaseEnemy::turnSheep(float seconds)
{
    if (m_dying)
        return;
    // An enemy that cannot change now is not skipped: a waiting node calls turnSheep again once
    // the condition holds. That call repeats the check for dying, and the seconds count in full
    // from the actual change.
    const auto canChange = [this] { return isEnableHurt() && !m_jumping; };
    if (!canChange()) {
        addChildRemoveOnDead(make<WaitingCondition>(canChange, [this, seconds] { turnSheep(seconds); }));
        return;
    }
    getOrAdd(m_sheep)->turnSheep(seconds);
    AudioSer::getInstance()->playEffect(EffectType::turnedIntoSheep);
}

void BaseEnemy::onPoisoned(int hurt)
{
    // The rounded product is the number of layers, not a direct loss of HP. A hurt of 3 with a
    // factor of 1.5 gives 4.5 and so 5 layers. A hurt of 0 does not even create the status.
    if (hurt != 0)
        getOrAdd(m_poison)->addPoisonLayer(int(std::lround(float(hurt) * runValue(PDTypePoisonHurtTimes))));
}

void BaseEnemy::onFired(int hurt)
{
    // The second argument is the number of ticks; the first is what each of them takes off.
    getOrAdd(m_fire)->addFireHurt(hurt / fireHurtDivisor, int(roomValue(PDTypeFireHurtTimes)));
}

void BaseEnemy::onLighting(int hurt) { current::battle()->getEnemyLightingMgr()->scatterLightingFromEnmey(this, hurt); }

void BaseEnemy::doublePoisonLayer()
{
    // Without a status there are no layers to double, so none is created. The cap on layers still
    // applies.
    if (m_poison)
        m_poison->doublePoisonLayer();
}

// A null status means that the enemy has never been frozen. The three questions below work the
// same way.
bool BaseEnemy::isFrozen() const { return m_frozen && m_frozen->getFrozen(); }

bool BaseEnemy::isPoisoned() const { return m_poison && m_poison->isPoisoned(); }

bool BaseEnemy::isFired() const { return m_fire && m_fire->isFired(); }

bool BaseEnemy::isSheep() const { return m_sheep && m_sheep->isSheepState(); }

// Answers the length of the die animation, or 0 if there is none or the death was already under
// way. Only a killed enemy plays it; for other types deadComplete runs at once, before enemyDead.
float BaseEnemy::deadWithType(DeadType type, float)
{
    // Those who hear of its death may hit it once more, and the room must count it only once.
    if (isDead() || std::exchange(m_dying, true))
        return 0;
    // m_dying is already set here, so a listener that calls back into this method gets 0. The
    // frozen status thaws on this notice, and it must do so before playDeath starts the animation.
    notices::post(GameEvent::ENEMY_WILL_DEAD, this);
    current::battle()->onEnemyWillDead(this);
    playDeadSound(*m_config);

    // Must be set before deadComplete, which chooses the effect and the visibility by it.
    m_deadType = type;
    float seconds = 0;
    if (type == DeadType::killed)
        seconds = playDeath();
    else
        deadComplete();
    enemyDead(seconds > 0 ? seconds : shadowSecondsWithoutDying);
    if (m_config->isBoss())
        EnemyDyingEffect::show(this);
    return seconds;
}

// Starts the animation and schedules deadComplete for its end. The caller stops all actions under
// pausableTag right afterwards, so what is started here must not carry that tag.
float BaseEnemy::playDeath()
{
    m_controller->resumeAnimation();
    m_controller->setSpeed(1); // it may still hold the first frame of its entrance
    const float seconds = m_controller->setCharacterState(CharacterState::die);
    if (seconds > 0 && m_config->isBoss())
        ShakeScreen::shake(ShakeScreen::WEAK, ShakeScreen::VERTICAL, ShakeScreen::TIMED,
                           seconds - calmBeforeBossBursts);

    if (m_chapterConfig->dieTriggerType != DieTriggerType::none) // warns of what it leaves behind
        EnemyFastFlash::show(this, seconds);
    else
        run(scaleTo(seconds, dyingScale));
    runFuncActionWithDelay([this] { deadComplete(); }, seconds);
    return seconds;
}

// Marks the enemy as dead and takes away what drives it, while the body stays for its last
// animation. A second call changes nothing.
void BaseEnemy::enemyDead(float shadowDelay)
{
    if (isDead())
        return;
    setCharacterDead();
    stopActions(pausableTag);
    m_limitedActions->forgetAll(); // stopping them would end the push of the killing hit
    if (m_hpBar)
        m_hpBar->setVisible(false);
    // The member is cleared before the node is removed, so nothing reached from the removal finds
    // the old manager through it.
    if (m_loopManager)
        std::exchange(m_loopManager, nullptr)->removeSelf();
    // The shadow may be gone already, hence the check. It outlasts the call by shadowDelay, which
    // is the length of the die animation if there is one.
    if (Node* shadow = m_shadow.get())
        shadow->run({wait(shadowDelay), vanish()});
    pauseAll(false);
}

// The battle hears of the end first. Only a killed enemy bursts, and a dropped one stays visible.
void BaseEnemy::deadComplete()
{
    current::battle()->onEnemyDeadComplete(this);
    if (m_deadType == DeadType::killed)
        EnemyDeadEffect::show(this);
    if (m_deadType != DeadType::dropped)
        setVisible(false);
    if (m_config->isBoss())
        ShakeScreen::shakeStrong(pi / 2);
}
