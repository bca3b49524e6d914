#pragma once
#include <cstdint>
#include <string>
#include <vector>

class NegativeArtifactConfigMgr;

// One curse that lies on the mage.
struct NegaArtiPlayerHolding {
    std::int32_t negaArtiID = 0;
    std::int32_t rank = 0;

    bool operator==(const NegaArtiPlayerHolding&) const = default;
};

// The curses of this run in the order of their coming, each kind once. They are saved beside the run, one record
// for each difficulty. A pointer to a holding is good until the list changes.
class NegaArtiPlayerHoldingMgr {
public:
    static constexpr int s_maxSavedKinds = 20;

    explicit NegaArtiPlayerHoldingMgr(const NegativeArtifactConfigMgr& configs) : m_configs(configs) {}

    const std::vector<NegaArtiPlayerHolding>& getVecNegaArtiPlayerHolding() const { return m_holdings; }
    const NegaArtiPlayerHolding* getPlayerHolding(int id) const; // null when it is not held
    bool isNegaArtifactExist(int id) const { return getPlayerHolding(id); }
    int getHoldingRankTotal() const;

    const NegaArtiPlayerHolding* pushNegaArtifact(int id, int ranks); // null for an id that the table lacks
    void clearDataOnNewGame() { m_holdings.clear(); }

    void saveData() const;
    void loadData();
    void printData() const;

private:
    const NegativeArtifactConfigMgr& m_configs;
    std::vector<NegaArtiPlayerHolding> m_holdings;
};

std::string getNegaArtiPlayerHoldingKey(); // of the current difficulty
