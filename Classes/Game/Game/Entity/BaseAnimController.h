#pragma once
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Service/Types/CharacterState.h"
#include <map>
#include <set>
#include <vector>

struct CharacterStateInfo {
    std::string_view name; // of the animation
    bool loop = false;
};

// A character's skeleton, driven by states instead of animation names. When a state that plays once is over, it
// leads on to the right next one by itself.
class BaseAnimController : public BaseSkeletonAnimation {
public:
    void initWithAnimFilename(const std::string& file, float scale);
    void initCenterBone(std::string_view name) { m_centerBone = getBone(name); }
    const std::string& getAnimName() const { return m_file; }
    float getAnimScale() const { return m_animScale; }
    Size getAnimSize() const { return getSkeletonSize(); }
    Vec2 getCenterBonePoint() const { return m_centerBone ? m_centerBone->point : Vec2(); } // never mirrored

    // Answers the seconds that it will take: 0 when the skeleton lacks the state, or is looping it already.
    float setCharacterState(CharacterState state, CharacterState next = CharacterState::none, float speed = 1);
    CharacterState getCurCharacterState() const { return m_current; }
    CharacterStateInfo getCharacterStateInfo(CharacterState state) const;
    bool isStateExisted(CharacterState state) const;
    float getStateAnimDuration(CharacterState state) const;
    float getStateTimeScale(CharacterState state) const;
    void setStateForever(CharacterState state, bool loop);
    void setStateMix(CharacterState from, CharacterState to);

    void pauseAnimation();
    void resumeAnimation();

protected:
    virtual void onCharacterStateChanged(CharacterState /*from*/, CharacterState /*to*/, float /*seconds*/) {}
    virtual void onCharacterStateComplete(CharacterState state);
    virtual void onOneTimeCharacterStateComplete(CharacterState) {}

    std::map<CharacterState, float> m_timeFactors;        // 2: the state takes twice as long
    std::vector<CharacterState> m_returnStates;           // loops that are taken up again after an interruption
    std::map<CharacterState, CharacterState> m_followUps; // of states that play once

private:
    CharacterState findStateAfter(CharacterState ended) const;

    std::string m_file;
    float m_animScale = 1;
    const Bone* m_centerBone = nullptr;
    CharacterState m_current = CharacterState::none;
    CharacterState m_lastLoop = CharacterState::none;
    CharacterState m_next = CharacterState::none;
    CharacterState m_pausedIn = CharacterState::none;
    std::set<CharacterState> m_loops = {
        CharacterState::stay,      CharacterState::run,   CharacterState::running, CharacterState::spin,
        CharacterState::attacking, CharacterState::trace, CharacterState::dashing, CharacterState::dressing,
    };
};
