#pragma once
#include "Classes/Game/Game/NegativeArtifact/NegaArtiPlayerData.h"
#include "Classes/Game/Game/NegativeArtifact/NegaArtiPlayerHolding.h"
#include "Classes/Game/Game/NegativeArtifact/NegaArtiSelector.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactConfig.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactFunction.h"

// The one door to the curses. An endless run gains one with each new lap, the rules read what they do from
// getPlayerData(), and they are saved whenever the run is.
class NegativeArtifactSystem : public Object {
public:
    static NegativeArtifactSystem* getInstance() { return service<NegativeArtifactSystem>(); }
    static void init() { getInstance(); } // reads the table now rather than at the first use
    NegativeArtifactSystem();

    NegativeArtifactConfigMgr* getConfigMgr() const { return m_configMgr; }
    NegativeArtifactFunction* getFunctions() { return &m_functions; }
    NegaArtiPlayerData* getPlayerData() { return &m_playerData; }
    NegaArtiPlayerHoldingMgr* getPlayerHoldingMgr() { return &m_playerHoldingMgr; }
    NegaArtiSelector* getSelector() { return &m_selector; }

    NegativeArtifactConfig* getNegativeArtifactConfig(int id) const
    {
        return m_configMgr->getNegativeArtifactConfig(id);
    }
    int getHoldingRankTotal() const { return m_playerHoldingMgr.getHoldingRankTotal(); }

    // At the start of every run. Only a mode with curses reads or writes their record.
    void clearDataOnNewGame(bool resume, bool modeHasCurses);
    int createRandNegaArtifact(int turn) const; // an id, or -1 when no curse is left
    // One rank more, in force at once. Null when there is none to give.
    const NegaArtiPlayerHolding* addRandNegaArtifact(int turn);
    const NegaArtiPlayerHolding* addNegaArtifactWithID(int id);
    void activePlayerHolding();

private:
    void setDataFromTest();
    void onEventSaveGameProgressData();

    Strong<NegativeArtifactConfigMgr> m_configMgr = make<NegativeArtifactConfigMgr>();
    NegaArtiPlayerData m_playerData;
    NegativeArtifactFunction m_functions{*m_configMgr, m_playerData};
    NegaArtiPlayerHoldingMgr m_playerHoldingMgr{*m_configMgr};
    NegaArtiSelector m_selector{*m_configMgr, m_playerHoldingMgr};
};

// The curse's number at the held rank; as a ratio it is taken for percent.
int getNegaArtiValue(const NegaArtiPlayerHolding& holding);
float getNegaArtiRatioValue(const NegaArtiPlayerHolding& holding);
