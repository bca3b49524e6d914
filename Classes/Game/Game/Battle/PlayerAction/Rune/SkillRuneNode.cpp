/*
 * Carries a rune from popping up to its end, which is either going off or fading. Each end stops
 * the running actions first, stay timer included. Going off and expiring report the removal to the
 * owner, while a fade ordered from outside does not.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneNode.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneLogo.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Service/Tables/ResConfigSer.h"

SkillRuneNode::SkillRuneNode(SkillType skill, Function<void()> onTrigger, Function<void(SkillRuneNode*)> onRemove)
    : m_skill(skill), m_onTrigger(std::move(onTrigger)), m_onRemove(std::move(onRemove)),
      m_logo(add(SkillRuneLogoBase::create(skill))),
      m_runeType(ResConfigSer::getInstance()->getSkillConfig(skill)->containsStrategyType(StrategyType::rune))
{
}

void SkillRuneNode::runAppearAction()
{
    runFuncActionWithDelay([this] { m_ready = true; }, m_logo->runAppearAction());
}

void SkillRuneNode::setStayTime(float seconds)
{
    // Kept apart from the other actions, so that it alone can be paused or stopped.
    m_stay = run(callAfter(seconds, [this] { onStayOver(); }));
}

void SkillRuneNode::onStayOver()
{
    // Reported before the fade, so the next rune need not wait for it.
    reportRemoval();
    fadeOut();
}

void SkillRuneNode::setObsorbing(bool absorbing)
{
    m_absorbing = absorbing;
    if (absorbing)
        m_stay.stop();
}

void SkillRuneNode::absorbByPlayer()
{
    if (m_ready)
        setObsorbing(true);
}

void SkillRuneNode::onPlayerTriggerSelf()
{
    if (!m_onTrigger)
        return;
    // Emptied before the call, so a second trigger, even from within the effect, does nothing.
    std::exchange(m_onTrigger, nullptr)();
    disappearOnTrigger();
}

void SkillRuneNode::disappearOnTrigger()
{
    stopActions();
    reportRemoval();
    // An absorbed rune has already reached the mage and needs no farewell on the floor.
    if (m_absorbing)
        removeSelfNextFrame();
    else
        removeSelfWithDelay(m_logo->runDisappearAction());
}

void SkillRuneNode::fadeOut()
{
    stopActions();
    // A late trigger now ends at once and cannot report the removal a second time.
    m_onTrigger = nullptr;
    m_ready = false; // nothing is left to take
    run({::fadeOut(0.25f), leave()});
}
