/*
 * Shows three rings at the mage's feet and, while he casts, a glow at his energy point. Both nodes
 * move to his current position on their updates. The rings are a node of their own on the map, so
 * the hint holds them weakly and has to take them away itself when it finishes. Used alone, the
 * rings can also count up a charge and then call back.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SkillPlayingHint.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/Tables/ResConfigSer.h"

namespace {

constexpr float chargeStep = 0.25f;

// An attribute without a config gives an empty word, and the file name is then built without it.
std::string wordOf(SkillAttribute attribute)
{
    const AttributeConfig* element = ResConfigSer::getInstance()->getAttributeConfig(attribute);
    return element ? element->fileString : "";
}

} // namespace

SkillReadyEffect::SkillReadyEffect(SkillAttribute attribute)
{
    // The files are numbered from 1, and the first ring lies on top: the z values are 10, 9 and 8.
    for (int i = 0; i < int(m_rings.size()); ++i)
        m_rings[i] =
            add(make<Sprite>("skill_ready_" + wordOf(attribute) + "_" + std::to_string(i + 1) + ".png"), {.z = 10 - i});
    setPosition(current::mage()->getPosition());
    startUpdates(-1);
}

void SkillReadyEffect::update(float) { setPosition(current::mage()->getPosition()); }

void SkillReadyEffect::charge(Function<void()> onCharged)
{
    m_onCharged = std::move(onCharged);
    // The first ring shows at once instead of after the first step.
    updateCount();
    every(chargeStep, "charge", [this] { updateCount(); });
}

void SkillReadyEffect::updateCount()
{
    // Counts 1, 2 and 3 show that many rings, at 0, 0.25 and 0.5 seconds. The fourth call, at 0.75
    // seconds, finds no ring left to show and ends the charge.
    ++m_count;
    for (int i = 0; i < int(m_rings.size()); ++i)
        m_rings[i]->setVisible(i < m_count);
    if (m_count <= int(m_rings.size()))
        return;
    // Without this the timer would go on during the fade and call m_onCharged again.
    stopTimer("charge");
    run({fadeOut(0.1f), leave()});
    // The callback comes as the fade begins, not when it is over.
    m_onCharged();
}

SkillPlayingHint::SkillPlayingHint(SkillAttribute attribute, Function<bool()> isOver)
    : m_isOver(std::move(isOver)), m_energy(add(make<Sprite>("skill_energy_" + wordOf(attribute) + ".png"),
                                                {.at = current::mage()->getSkillEnergyPoint()})),
      m_ready(current::mapParent()->add(make<SkillReadyEffect>(attribute), {.z = mapZ::flyingShadows}))
{
    startUpdates(-1);
}

SkillPlayingHint::SkillPlayingHint(SkillAttribute attribute, float seconds)
    : SkillPlayingHint(attribute, Function<bool()>())
{
    runFuncActionWithDelay([this] { finish(); }, seconds);
}

void SkillPlayingHint::update(float)
{
    m_energy->setPosition(current::mage()->getSkillEnergyPoint());
    if (m_isOver())
        finish();
}

void SkillPlayingHint::finish()
{
    // The rings may already have gone with the map, which leaves the weak pointer null.
    if (SkillReadyEffect* ready = m_ready)
        ready->removeSelf();
    removeSelf();
}
