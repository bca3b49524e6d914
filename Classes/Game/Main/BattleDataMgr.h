#pragma once
#include "engine/core/Function.h"
#include <vector>

// What must happen when the battle of a room begins. Artifacts hand their functions in for the whole run, skills for
// one room; the battle room calls them.
class BattleDataMgr : public Object {
public:
    static BattleDataMgr* getInstance() { return service<BattleDataMgr>(); }

    void pushArtifactBattleStartFunc(Function<void()> function) { m_ofArtifacts.push_back(std::move(function)); }
    void pushSkillBattleStartFunc(Function<void()> function) { m_ofSkills.push_back(std::move(function)); }
    void onBattleStart(); // the artifacts' first; one that is handed in meanwhile is called too

    void clearOnGameStart() { m_ofArtifacts.clear(); }
    void clearOnGuankiaStart() { m_ofSkills.clear(); }

private:
    std::vector<Function<void()>> m_ofArtifacts;
    std::vector<Function<void()>> m_ofSkills;
};
