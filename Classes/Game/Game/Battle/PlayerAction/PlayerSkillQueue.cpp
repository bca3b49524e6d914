/*
 * Plays spells strictly one at a time: a push into an idle queue charges rings of the spell's
 * element, then the effect plays, and two seconds later the next entry gets its turn. The first
 * entry stays in the deque until then, so its length also tells whether a spell is under way.
 * Stopping is looked at only before a charge.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillQueue.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SkillPlayingHint.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"

namespace {

constexpr float pauseBetweenSpells = 2;

} // namespace

void PlayerSkillQueue::pushPlayerSkillEffect(PlayerSkillEffectBase* effect, SkillAttribute element)
{
    m_entries.push_back({effect, element});
    if (m_entries.size() == 1)
        checkToPlay();
}

void PlayerSkillQueue::checkToPlay()
{
    if (m_stopped || m_entries.empty())
        return;
    auto* rings =
        current::mapParent()->add(make<SkillReadyEffect>(m_entries.front().element), {.z = mapZ::movingShadows});
    rings->charge({this, &PlayerSkillQueue::playFirst});
}

void PlayerSkillQueue::playFirst()
{
    const auto& [effect, element] = m_entries.front();
    effect->play();
    effect->runFuncActionWithDelay({this, &PlayerSkillQueue::onSkillComplete}, pauseBetweenSpells);
    PlayerSkillManager::showSkillPlayingHint(element, 0.f);
}

void PlayerSkillQueue::onSkillComplete()
{
    // Popped only now: earlier, a push during the pause would find the queue empty and start a
    // second charge.
    m_entries.pop_front();
    checkToPlay();
}
