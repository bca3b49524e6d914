#pragma once
#include "Classes/Game/Game/NegativeArtifact/NegaArtiPlayerHolding.h"
#include "engine/core/Object.h"

// The curses that a developer's test run starts with: a rank for every kind, 0 for none.
// The curse editor changes and saves them.
class NegaArtiTestData : public Object {
public:
    static NegaArtiTestData* getInstance() { return service<NegaArtiTestData>(); }
    NegaArtiTestData() { loadData(); }

    const std::vector<NegaArtiPlayerHolding>& getVecPlayerHolding() const { return m_holdings; }
    void setVecPlayerHolding(std::vector<NegaArtiPlayerHolding> holdings) { m_holdings = std::move(holdings); }
    void loadData();
    void saveData() const;

private:
    std::vector<NegaArtiPlayerHolding> m_holdings;
};
