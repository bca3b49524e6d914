/*
 * Shows, times and fades the bubble and switches its physics body with it. show() raises it and
 * starts a countdown to hide(), which fades it out and then calls setDisable(). The invincible
 * flag holds from show() until setDisable(), so the fade belongs to the protected time.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerInvincible.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Service/AudioSer.h"

namespace {

constexpr float radius = 100;
constexpr float fadeSeconds = 0.2f;
constexpr float halfBreath = 0.5f; // seconds
constexpr int fadeTag = 1;
constexpr std::string_view countdownKey = "recoverPhysicsFunc";

} // namespace

PlayerInvincible::PlayerInvincible()
{
    m_bubble = add(BaseSprite::create("player_shield.png"), {.anchor = {0.5f, 0}}); // it breathes from its foot
    // The anchor lies at the foot, so the picture is lowered by half its height to centre it on
    // the node.
    m_bubble->setY(-m_bubble->getHeight() / 2);
    const int kind = PhysicsKind::playerShield;
    PhysicsSer::tiePhysicsCircle(m_bubble, BitmaskHelper::getBitmask(kind), kind, radius);
    m_shadow = add(BaseSprite::create("player_shield_shadow.png"), {.at = {0, -150}});
    setDisable();
}

void PlayerInvincible::show(float seconds, bool withSound)
{
    m_soundOnHide = withSound;
    if (withSound)
        AudioSer::getInstance()->playEffect(EffectType::shieldUp);
    // Only a bubble that was down is started; one that is up breathes on without a jump.
    if (!std::exchange(m_invincible, true)) {
        runBreathingAction();
        setVisible(true);
        m_bubble->getBody()->setEnabled(true);
    }
    // A fade under way would end in setDisable() and take down the renewed bubble.
    stopActions(fadeTag);
    setOpacity(255);
    // The new time replaces the old: 3 seconds given at second 4 of 5 end at second 7.
    stopTimer(countdownKey);
    after(seconds, countdownKey, [this] { hide(); });
}

void PlayerInvincible::hide()
{
    run({fadeOut(fadeSeconds), call([this] { setDisable(); })}, fadeTag);
    // Cleared as it is read, so the sound plays once for each show() that asked for it.
    if (std::exchange(m_soundOnHide, false))
        AudioSer::getInstance()->playEffect(EffectType::shieldGone);
}

void PlayerInvincible::setDisable()
{
    m_invincible = false;
    stopBreathingAction();
    setVisible(false);
    m_bubble->getBody()->setEnabled(false);
}

void PlayerInvincible::runBreathingAction()
{
    stopBreathingAction();
    m_bubble->run(forever({scaleTo(halfBreath, 1.1f, 0.9f), scaleTo(halfBreath, 1)}));
    m_shadow->run(forever({scaleTo(halfBreath, 0.9f), scaleTo(halfBreath, 1)}));
}

void PlayerInvincible::stopBreathingAction()
{
    // Stopped halfway, a part would keep an odd size. The fade runs on the parent and is not
    // touched here.
    for (Node* part : {m_bubble, m_shadow}) {
        part->stopActions();
        part->setScale(1);
    }
}
