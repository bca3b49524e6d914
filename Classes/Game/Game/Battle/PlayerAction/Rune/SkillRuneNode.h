#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/SkillType.h"

class SkillRuneLogoBase;

// A rune or a bomb that lies on the floor and holds one use of a skill. It pops up, waits, and either fades away or
// is drawn in by the mage (PlayerAbsorbRune) and goes off. The rune manager places it.
class SkillRuneNode : public BaseNode {
public:
    SkillRuneNode(SkillType skill, Function<void()> onTrigger, Function<void(SkillRuneNode*)> onRemove);

    SkillType getSkillType() const { return m_skill; }
    bool getRuneType() const { return m_runeType; } // else a bomb, which earns no coins when it is left lying
    bool getReady() const { return m_ready; }       // it has popped up and may be taken
    bool getObsorbing() const { return m_absorbing; }
    void setObsorbing(bool absorbing); // on its way to the mage it does not expire
    void absorbByPlayer();             // the same, if it is ready

    void runAppearAction();
    void setStayTime(float seconds);
    void pauseStay() { m_stay.pause(); }
    void resumeStay() { m_stay.resume(); }

    void onPlayerTriggerSelf(); // goes off, once
    void fadeOut();             // without going off

private:
    void onStayOver();
    void disappearOnTrigger();
    void reportRemoval() { std::exchange(m_onRemove, nullptr)(this); }

    SkillType m_skill;
    Function<void()> m_onTrigger;
    Function<void(SkillRuneNode*)> m_onRemove;
    SkillRuneLogoBase* m_logo;
    RunningAction m_stay;
    bool m_absorbing = false;
    bool m_ready = false;
    bool m_runeType;
};
