/*
 * Stores one rank per curse under a key made from its id, and walks the current table to load
 * them, so a curse without a stored rank starts at 0 and ids that left the table are ignored.
 */
#include "Classes/Game/Game/NegativeArtifact/NegaArtiTestData.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Service/LocalDataSer.h"

namespace {

std::string getNegaArtiTestDataKey(int id) { return "nega_arti_testkey_" + std::to_string(id); }

} // namespace

void NegaArtiTestData::loadData()
{
    m_holdings.clear();
    for (int id : NegativeArtifactSystem::getInstance()->getConfigMgr()->getAllNegaArtiIDs())
        m_holdings.push_back({id, LocalDataSer::getInstance()->getValue(getNegaArtiTestDataKey(id), 0)});
}

void NegaArtiTestData::saveData() const
{
    for (const NegaArtiPlayerHolding& holding : m_holdings)
        LocalDataSer::getInstance()->setValue(getNegaArtiTestDataKey(holding.negaArtiID), holding.rank);
}
