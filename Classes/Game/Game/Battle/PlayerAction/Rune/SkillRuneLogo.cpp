/*
 * Draws a rune either as a bobbing picture with a shadow or, for bomb skills, as an animated
 * skeleton. The factory chooses by the skill's strategy types. Both kinds start their idle motion
 * when they are made, and answer the length of their appearing and disappearing, by which the rune
 * node times when it may be taken and when it removes itself.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneLogo.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Effect/DisappearTenEffect.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Service/Tables/ResConfigSer.h"

namespace {

constexpr float bobPeriod = 0.8f;

std::string elementWordOf(SkillType skill)
{
    const AttributeConfig* element = ResConfigSer::getInstance()->getAttributeConfig(skill);
    return element ? element->fileString : "";
}

std::string pictureOf(SkillType skill)
{
    // A skill gets a picture of its own as soon as a file with its name exists; no table has to
    // list it.
    const std::string own = "rune_" + ResConfigSer::getInstance()->getSkillConfig(skill)->name + ".png";
    return CommonHelper::isFileExist(own) ? own : "rune_" + elementWordOf(skill) + ".png";
}

} // namespace

SkillRuneLogoBase* SkillRuneLogoBase::create(SkillType skill)
{
    if (ResConfigSer::getInstance()->getSkillConfig(skill)->containsStrategyType(StrategyType::bomb))
        return make<SkillRuneLogoSkeleton>(skill);
    return make<SkillRuneLogoSprite>(skill);
}

SkillRuneLogoSprite::SkillRuneLogoSprite(SkillType skill)
    : m_skill(skill), m_picture(add(BaseSprite::create(pictureOf(skill)), {.anchor = {0.5f, 0}}))
{
    // Bobbing, breathing and the shadow share one period, so that they stay in step.
    CommonActionHelper::runMoveAndBackAction(m_picture, bobPeriod, {0, 20}, true);
    CommonActionHelper::runBreathingAction(m_picture, bobPeriod);

    Node* shadow = add(BaseSprite::create("rune_shadow_" + elementWordOf(skill) + ".png"),
                       {.scale = 1.5f, .anchor = {0.5f, 0.9f}});
    CommonActionHelper::runScaleAction(shadow, bobPeriod, 0.7f);
}

float SkillRuneLogoSprite::runAppearAction()
{
    constexpr float seconds = 0.25f;
    setOpacity(0);
    run(fadeIn(seconds));
    // The node becomes ready only after this time.
    return seconds;
}

float SkillRuneLogoSprite::runDisappearAction()
{
    // The picture widens to 1.25 times its width, then narrows to nothing at full height: 2/15 +
    // 4/15 = 0.4 seconds in all.
    const Action squeeze = {scaleTo(2.f / 15, 1.25f * getScaleX(), getScaleY()), scaleTo(4.f / 15, 0, getScaleY())};
    const Action burst = callAfter(0.2f, [this] {
        // The logo sits inside the rune node, so the place on the map is the node's. The picture
        // stands on its lower edge, hence half its height up to the middle.
        const Vec2 middle = getParent()->getPosition() + Vec2(0, m_picture->getCurrentSize().height / 2);
        make<DisappearTenEffect>()->show(GameHelper::getSkillColor(m_skill), middle, 4, 1);
    });
    run({together({squeeze, burst}), leave()});
    // The burst at 0.2 seconds falls within these 0.4, while the node is still there to give its
    // position.
    return squeeze.getDuration();
}

SkillRuneLogoSkeleton::SkillRuneLogoSkeleton(SkillType skill)
    : m_bomb(add(BaseSkeletonAnimation::create("skill_bomb", 0.8f), {.at = {0, -45}}))
{
    m_bomb->setRepeatAnimation("stay");
    m_bomb->setSkin(elementWordOf(skill));
}

float SkillRuneLogoSkeleton::runAppearAction() { return m_bomb->setOnceAnimation("appear", "stay"); }

// No animation follows, as the node goes when this one is over.
float SkillRuneLogoSkeleton::runDisappearAction() { return m_bomb->setOnceAnimation("disppear"); }
