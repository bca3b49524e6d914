#pragma once
#include "Classes/Main/Gemstone/GSFAMatrixGemstoneInfo.h"
#include <map>
#include <optional>

// The one door to the gemstones: lasting bonuses for endless runs. The endless page and the store raise them, every
// change is saved at once, and the start of a run takes their bonuses from getPlayerData().
class GemstoneSystem : public Object {
public:
    static GemstoneSystem* getInstance() { return service<GemstoneSystem>(); }
    static void init() { getInstance(); } // reads the table and the holdings now rather than at the first use
    GemstoneSystem();

    GSFAMatrixGemstoneInfo* getUsingFAMatrixGemstoneInfo() const { return m_matrix; }
    // Raises one gemstone that is not full by one rank, and answers its hole. Nothing when all are full.
    std::optional<int> upgradeRandomGemstone();

    void refreshDataOnNewGame(bool modeHasGemstones);
    const std::map<PDType, float>& getPlayerData() const { return m_runBonuses; }

    // For the developer's menu.
    void clearAll() { setAllRanks(0); }
    void setFullGemstones() { setAllRanks(GSGemstoneConfig::s_fullRank); }

private:
    void loadTable();
    void loadNames();
    void loadRanks();
    void saveRanks() const;
    void setAllRanks(int rank);

    Strong<GSFAMatrixGemstoneInfo> m_matrix = make<GSFAMatrixGemstoneInfo>();
    std::map<PDType, float> m_runBonuses;
};
