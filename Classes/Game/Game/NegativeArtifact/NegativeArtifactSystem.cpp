/*
 * Owns the parts of the curse system and runs them in order: a run with curses clears modifiers
 * and holdings, fills the list from the record or the test ranks, and then applies each holding. A
 * later curse is drawn, pushed and applied in the same way. The modifiers are derived from the
 * holdings, so whoever changes the list through the holding manager has to call
 * activePlayerHolding() afterwards.
 */
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Game/NegativeArtifact/NegaArtiTestData.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/Assertion.h"
#include "engine/node/Events.h"

NegativeArtifactSystem::NegativeArtifactSystem()
{
    notices::observe(this, GameEvent::SAVE_GAME_PROGRESS, [this] { onEventSaveGameProgressData(); });
}

void NegativeArtifactSystem::clearDataOnNewGame(bool resume, bool modeHasCurses)
{
    // Both are cleared before the mode is looked at, so a mode without curses starts with zeros
    // and not with the last run's handicaps.
    m_playerData.setDataOnNewGame();
    m_playerHoldingMgr.clearDataOnNewGame();
    if (!modeHasCurses)
        return;

    if (resume) {
        m_playerHoldingMgr.loadData();
    } else {
        onEventSaveGameProgressData(); // so that this run cannot be resumed with the curses of the last
        const CommonData& game = *CommonData::getInstance();
        if (game.isTestingGame() || (game.isEndlessMode() && TestData::s_useTestDataForEndless))
            setDataFromTest();
    }
    activePlayerHolding();
    m_playerHoldingMgr.printData();
    m_playerData.printData();
}

int NegativeArtifactSystem::createRandNegaArtifact(int turn) const
{
    const std::vector<int> drawn = m_selector.drawNegaArtifacts(1, turn);
    return drawn.empty() ? -1 : drawn.front();
}

const NegaArtiPlayerHolding* NegativeArtifactSystem::addRandNegaArtifact(int turn)
{
    const int id = createRandNegaArtifact(turn);
    return id == -1 ? nullptr : addNegaArtifactWithID(id);
}

const NegaArtiPlayerHolding* NegativeArtifactSystem::addNegaArtifactWithID(int id)
{
    const NegaArtiPlayerHolding* holding = m_playerHoldingMgr.pushNegaArtifact(id, 1);
    // Applies the whole list again, which is harmless as effects set their values; the list itself
    // does not change, so the pointer stays good.
    activePlayerHolding();
    return holding;
}

void NegativeArtifactSystem::activePlayerHolding()
{
    for (const NegaArtiPlayerHolding& holding : m_playerHoldingMgr.getVecNegaArtiPlayerHolding()) {
        // Ranks start at 1; with init 10 and upgrade 5, rank 0 would come out as 5.
        expect(holding.rank >= 1);
        m_functions.activeNegaArtifactFunc(holding);
    }
}

void NegativeArtifactSystem::setDataFromTest()
{
    // A rank of 0 means not held and is skipped, or the assertion above would fail.
    for (const NegaArtiPlayerHolding& holding : NegaArtiTestData::getInstance()->getVecPlayerHolding())
        if (holding.rank > 0)
            m_playerHoldingMgr.pushNegaArtifact(holding.negaArtiID, holding.rank);
}

void NegativeArtifactSystem::onEventSaveGameProgressData()
{
    // In other games the difficulty is left over from the last normal one, whose record must stay.
    if (CommonData::getInstance()->isNormalGame())
        m_playerHoldingMgr.saveData();
}

int getNegaArtiValue(const NegaArtiPlayerHolding& holding)
{
    const NegativeArtifactConfig* curse =
        NegativeArtifactSystem::getInstance()->getNegativeArtifactConfig(holding.negaArtiID);
    return curse ? curse->getValue(holding.rank) : 0;
}

// Converted before the division: 25 gives 0.25, where whole numbers would give 0.
float getNegaArtiRatioValue(const NegaArtiPlayerHolding& holding) { return float(getNegaArtiValue(holding)) / 100; }
