/*
 * Plays a timed show on one card: flash and shake together for 0.4 seconds, then a swell of 0.2
 * seconds with particles, then the caller's callback. The steps share the page, which knows the
 * card's resting place and scale, and the card itself. Scaling and shaking both finish at the
 * page's values, whatever the card had before.
 */
#include "Classes/Game/Game/SkillPage/SkillLogoUpgradeEffect.h"
#include "Classes/Game/Component/LightSpotRisingEffect.h"
#include "Classes/Game/Game/Effect/FlastDotGroupEffect.h"
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Service/ShaderSer.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr float flashSeconds = 0.4f;
constexpr float swellSeconds = 0.2f;
constexpr float shakeReach = 25;

} // namespace

void SkillLogoUpgradeEffect::show(SkillLayer* page, SkillLogo* card, Function<void()> onEnd)
{
    // Both are set, and the node is hung on the card, before the steps below, which read them and
    // this node's position.
    m_page = page;
    m_card = card;
    card->add(this, {.at = card->getSize() / 2, .z = 10});
    showBgLight();
    showMaskLight(flashSeconds);
    showShakeAction(flashSeconds);
    run({
        wait(flashSeconds),
        call([this] {
            showSwellAction(swellSeconds);
            showSplashParticle();
        }),
        wait(swellSeconds),
        call(std::move(onEnd)),
    });
    // The node stays about 2.4 seconds after onEnd has run at 0.6.
    removeSelfWithDelay(3);
}

void SkillLogoUpgradeEffect::showBgLight()
{
    // Hangs on the card and not on this node, so that z -1 puts it behind the card's picture; it
    // removes itself after 1.5 seconds.
    Node* light = m_card->add(BaseSprite::create("com_rotate_light.png"), {.at = getPosition(), .z = -1, .scale = 2});
    light->run(forever(rotateBy(1, 90)));
    light->run({wait(1), fadeOut(0.5f), leave()});
}

void SkillLogoUpgradeEffect::showMaskLight(float seconds)
{
    // Of 0.4 seconds, 0.3 go to the rise and 0.1 to the fall, for the flash and the card's scale
    // alike.
    const float rise = seconds * 0.75f;
    auto* flash = add(make<Sprite>(m_card->getFrame()));
    flash->setProgram(ShaderSer::getInstance()->getGLProgram(ShaderType::bloom));
    flash->setOpacity(0);
    flash->run({fadeIn(rise), fadeOut(seconds - rise), leave()});
    m_card->run({scaleTo(rise, m_page->getCardScale() * 1.1f), scaleTo(seconds - rise, m_page->getCardScale())});
}

void SkillLogoUpgradeEffect::showShakeAction(float seconds)
{
    // Counts from the slot's point each time and not from the card's present position, so the
    // random offsets never add up.
    const auto offSlot = [this](Vec2 offset) {
        m_card->setPosition(m_page->getPointWithPointInfo(m_card->getPosInfo()) + offset);
    };
    everyFrame("updateShake", [offSlot] {
        offSlot(Vec2{RandUtil::randFloat(-1, 1), RandUtil::randFloat(-1, 1)} * shakeReach);
    });
    runFuncActionWithDelay(
        [this, offSlot] {
            // The timer stops first, then the card is set exactly on its slot.
            stopTimer("updateShake");
            offSlot({0, 0});
        },
        seconds);
}

void SkillLogoUpgradeEffect::showSwellAction(float seconds)
{
    // Starts as the scaling of showMaskLight ends, so the two do not pull at the card together.
    m_card->run({scaleTo(seconds / 2, m_page->getCardScale() * 1.35f), scaleTo(seconds / 2, m_page->getCardScale())});
}

void SkillLogoUpgradeEffect::showSplashParticle()
{
    FlastDotGroupEffect::show(m_card->getWorldBoundBox(), 2, m_page, 2)->setZ(10);
}
