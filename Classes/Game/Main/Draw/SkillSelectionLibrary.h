#pragma once
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Object.h"
#include <optional>
#include <set>
#include <vector>

// The skills that this run can be offered, each with its weight; the mage's skill book favours its own.
// The skill selector draws from it, and drawing changes nothing.
class SkillSelectionLibrary : public Object {
public:
    void resetDataOnNewGame();
    // Nothing when every skill that has weight is left out.
    std::optional<SkillType> createRandSkillTypeFromWeight(const std::set<SkillType>& leftOut = {}) const;
    int getWeight(SkillType type) const;
    void printData() const;

private:
    std::vector<SkillType> m_types;
    std::vector<int> m_weights;
};
