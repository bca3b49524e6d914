#pragma once
#include <vector>

class NegaArtiPlayerHoldingMgr;
class NegativeArtifactConfigMgr;

// Draws the curses of a new lap: among those that the lap allows and that can still rise, by their weights.
class NegaArtiSelector {
public:
    NegaArtiSelector(const NegativeArtifactConfigMgr& configs, const NegaArtiPlayerHoldingMgr& holdings)
        : m_configs(configs), m_holdings(holdings)
    {
    }

    std::vector<int> drawNegaArtifacts(int count, int turn) const; // ids; fewer when the curses run out

private:
    const NegativeArtifactConfigMgr& m_configs;
    const NegaArtiPlayerHoldingMgr& m_holdings;
};
