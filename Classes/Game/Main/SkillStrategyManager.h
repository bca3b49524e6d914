#pragma once
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Object.h"
#include <string>
#include <vector>

struct StrategyInfo {
    std::string name; // simplified Chinese
    std::vector<SkillType> skillTypes;
    std::vector<ArtifactType> artifactTypes;
};

// The strategies that a developer can pick to try one out: artifact draws then offer its artifacts first.
// In play the first row is picked, which has none. An index is a place in this list, not a StrategyType.
class SkillStrategyManager : public Object {
public:
    static SkillStrategyManager* getInstance() { return service<SkillStrategyManager>(); }
    SkillStrategyManager();

    int getStrategyCount() const { return int(m_rows.size()); }
    const StrategyInfo& getStrategyInfo(int index) const; // the nearest one when there is none
    int getCurrentIndex() const { return m_current; }
    void setCurrentIndex(int index) { m_current = index; }

    const StrategyInfo& getCurStrategyInfo() const { return getStrategyInfo(m_current); }
    bool hasSkillStrategy() const { return !getCurStrategyInfo().skillTypes.empty(); }
    bool hasArtifactStrategy() const { return !getCurStrategyInfo().artifactTypes.empty(); }

private:
    std::vector<StrategyInfo> m_rows;
    int m_current = 0;
};
