#pragma once
#include "Classes/Service/Types/SkillAttribute.h"
#include "engine/core/Object.h"
#include <deque>

class PlayerSkillEffectBase;

// Plays spells one after another, each after a short charge at the mage's feet. No room uses it at present: the skill
// manager plays every spell at once.
class PlayerSkillQueue : public Object {
public:
    void pushPlayerSkillEffect(PlayerSkillEffectBase* effect, SkillAttribute element);
    void stop() { m_stopped = true; } // the spell that has begun is completed

private:
    struct Entry {
        Strong<PlayerSkillEffectBase> effect;
        SkillAttribute element;
    };
    void checkToPlay();
    void playFirst();
    void onSkillComplete();

    std::deque<Entry> m_entries; // the first is charging or playing
    bool m_stopped = false;
};
