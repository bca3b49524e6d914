/*
 * Carries a spell from play() to its finish and gives it flash, sound and shaking. play() resets
 * the node and starts its lifetime; a subclass then adds its attack and reports the end through
 * onActionFinished(), either directly or by setActionFinishDelay(). Finishing only sets a flag and
 * stops a long shake: the node itself stays until its lifetime is over.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/node/Stage.h"
#include "engine/picture/Sprite.h"

namespace {

constexpr float lifeSeconds = 10;

} // namespace

void PlayerSkillEffectBase::play()
{
    // Children, timers and actions all go, so that nothing an earlier play has scheduled can act
    // on, or finish, the new one.
    removeChildren();
    stopTimers();
    stopActions();
    m_actionFinished = false;
    // On a second play the node is still on the map and must not be added again.
    if (!getParent())
        addSelfToMap({0, 0});
    removeSelfWithDelay(lifeSeconds);
}

void PlayerSkillEffectBase::checkPlayEffect(SkillAttribute attribute)
{
    if (!m_flashEnabled)
        return;
    flash(attribute);
    if (m_soundEnabled)
        playSound(attribute);
}

// It lies under all that stands or flies, so only the floor lights up.
void PlayerSkillEffectBase::flash(SkillAttribute attribute)
{
    Sprite* light = current::mapParent()->add(make<Sprite>("ha_line.png"),
                                              {.at = current::map()->getMapCenter(), .z = mapZ::movingShadows});
    light->setScale(scaleForWidth(light, 2 * stage::size().width), scaleForHeight(light, 2 * stage::size().height));
    light->setColor(GameHelper::getAttributeColor(attribute));
    light->setBlend(Blend::brighten);
    // Starts unseen, rises to 155 in an eighth of a second and fades as fast: a quarter of a
    // second in all.
    light->setOpacity(0);
    light->run({fadeTo(0.125f, 155), fadeOut(0.125f), leave()});
}

void PlayerSkillEffectBase::playSound(SkillAttribute attribute)
{
    // A sound set by the subclass wins. Otherwise the element's is used, and an element without a
    // config stays silent.
    if (m_soundEffect != EffectType::none) {
        AudioSer::getInstance()->playEffect(m_soundEffect);
    } else if (const AttributeConfig* element = ResConfigSer::getInstance()->getAttributeConfig(attribute)) {
        const AttributeSoundTypes& sounds = element->soundTypes;
        AudioSer::getInstance()->playEffect(m_useBigSkillSound ? sounds.bigTriggerSound : sounds.triggerSound, false,
                                            1);
    }
}

void PlayerSkillEffectBase::onActionFinished()
{
    m_actionFinished = true;
    if (m_longShakeId != ShakeScreen::noShake)
        ShakeScreen::stopShake(m_longShakeId);
}

void PlayerSkillEffectBase::setActionFinishDelay(float seconds)
{
    runFuncActionWithDelay([this] { onActionFinished(); }, seconds == 0 ? 1 : seconds);
}

void PlayerSkillEffectBase::shakeShort()
{
    ShakeScreen::shake(ShakeScreen::WEAK, ShakeScreen::HORIZONTAL, ShakeScreen::SHORT);
}

void PlayerSkillEffectBase::shakeLong(ShakeScreen::StrengthType strength, ShakeScreen::TowardType toward, float angle)
{
    // The id is kept because onActionFinished() needs it to end the shake.
    m_longShakeId = ShakeScreen::shake(strength, toward, ShakeScreen::LONG, 0, angle);
}
