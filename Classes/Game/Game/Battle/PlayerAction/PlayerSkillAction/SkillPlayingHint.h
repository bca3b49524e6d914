#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include <array>

// Three rings of an element at the mage's feet. They all show while he casts; as a charge they come one by one.
class SkillReadyEffect : public BaseNode {
public:
    explicit SkillReadyEffect(SkillAttribute attribute);

    void charge(Function<void()> onCharged); // then it fades away
    void update(float dt) override;

private:
    void updateCount();

    std::array<Node*, 3> m_rings;
    Function<void()> m_onCharged;
    int m_count = 0;
};

// Shows that the mage is casting: a glow of the element on his chest and its rings at his feet. Add it to the map at
// the origin; it leaves when the spell is over.
class SkillPlayingHint : public BaseNode {
public:
    SkillPlayingHint(SkillAttribute attribute, Function<bool()> isOver);
    SkillPlayingHint(SkillAttribute attribute, float seconds);

    void finish();
    void update(float dt) override;

private:
    Function<bool()> m_isOver;
    Node* m_energy;
    Weak<SkillReadyEffect> m_ready; // lies on the floor, far below this node
};
