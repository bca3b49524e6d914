#include "Classes/Game/Main/BattleDataMgr.h"

void BattleDataMgr::onBattleStart()
{
    for (const std::vector<Function<void()>>* functions : {&m_ofArtifacts, &m_ofSkills})
        for (std::size_t i = 0; i < functions->size(); ++i) // the list may grow under us
            (*functions)[i]();
}
