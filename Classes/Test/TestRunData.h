#pragma once
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Object.h"
#include <set>
#include <vector>

struct PlayerGuankiaData;

// What a developer has chosen for a test game. The game root keeps one of each; in play they are empty.

// The skills that the bag starts with, by slot.
class TestSkillData : public Object {
public:
    struct Skill {
        SkillType type;
        int rank;
    };
    const std::vector<Skill>& getSkills() const { return m_skills; }
    void setSkills(std::vector<Skill> skills) { m_skills = std::move(skills); }

private:
    std::vector<Skill> m_skills;
};

// The artifacts that the mage starts with, or that the boards offer first.
class TestArtifactData : public Object {
public:
    const std::set<ArtifactType>& getArtifactTypes() const { return m_types; }
    void setArtifactTypes(std::set<ArtifactType> types) { m_types = std::move(types); }

private:
    std::set<ArtifactType> m_types;
};

// The rooms that follow one another, round and round. Without any, the game walks up the level table.
class TestGuankiaData : public Object {
public:
    void setGuankiaIDs(std::vector<int> ids) { m_ids = std::move(ids); }
    void dealNextGuankiaData(PlayerGuankiaData& room) const; // turns it into the next one

private:
    std::vector<int> m_ids;
};
