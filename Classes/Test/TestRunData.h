#pragma once
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Object.h"
#include <set>
#include <vector>

struct PlayerGuankiaData;

// What a developer has chosen for a test game. The game root keeps one of each. They are stored as they
// change, and play never looks at them.

// The skills that the bag starts with, by slot.
class TestSkillData : public Object {
public:
    struct Skill {
        SkillType type;
        int rank;
    };
    static constexpr std::size_t s_bagSize = 8;

    TestSkillData();
    const std::vector<Skill>& getSkills() const { return m_skills; }
    void setSkills(std::vector<Skill> skills);

private:
    std::vector<Skill> m_skills;
};

// The artifacts that the mage starts with, or that the boards offer first.
class TestArtifactData : public Object {
public:
    TestArtifactData();
    const std::set<ArtifactType>& getArtifactTypes() const { return m_types; }
    void setArtifactTypes(std::set<ArtifactType> types);

private:
    std::set<ArtifactType> m_types;
};

// The rooms that follow one another, round and round. Without any, the game walks up the level table.
class TestGuankiaData : public Object {
public:
    TestGuankiaData();
    const std::vector<int>& getGuankiaIDs() const { return m_ids; }
    void setGuankiaIDs(std::vector<int> ids);
    void dealNextGuankiaData(PlayerGuankiaData& room) const; // turns it into the next one

private:
    std::vector<int> m_ids;
};
