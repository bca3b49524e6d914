/*
 * Keeps the list of held curses, raises their ranks and stores the list as one fixed-size record.
 * loadData() goes through pushNegaArtifact() too, so a saved list is checked against the current
 * table. Nothing here puts a curse into force; the caller has to apply the list afterwards.
 */
#include "Classes/Game/Game/NegativeArtifact/NegaArtiPlayerHolding.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactConfig.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/StoredRecord.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>

namespace {

constexpr int capacity = NegaArtiPlayerHoldingMgr::s_maxSavedKinds;

struct SavedCurses {
    NegaArtiPlayerHolding holdings[capacity];
    std::int32_t count = 0;
};
// Twenty holdings of 8 bytes and a 4-byte count make 164. The build stops if a changed field or
// capacity alters the size of the stored record.
static_assert(sizeof(SavedCurses) == 164);

} // namespace

std::string getNegaArtiPlayerHoldingKey()
{
    // Reads the difficulty at the moment of the call, so saving and loading meet in one record
    // only under the same difficulty.
    return "NegaArtiPlayerHoldingKey_2_" + std::to_string(int(CommonData::getInstance()->getGameDifficulty()));
}

const NegaArtiPlayerHolding* NegaArtiPlayerHoldingMgr::getPlayerHolding(int id) const
{
    const auto found = std::ranges::find(m_holdings, id, &NegaArtiPlayerHolding::negaArtiID);
    return found != m_holdings.end() ? &*found : nullptr;
}

int NegaArtiPlayerHoldingMgr::getHoldingRankTotal() const
{
    int total = 0;
    for (const NegaArtiPlayerHolding& holding : m_holdings)
        total += holding.rank;
    return total;
}

const NegaArtiPlayerHolding* NegaArtiPlayerHoldingMgr::pushNegaArtifact(int id, int ranks)
{
    const NegativeArtifactConfig* curse = m_configs.getNegativeArtifactConfig(id);
    if (!curse)
        return nullptr;
    const auto held = std::ranges::find(m_holdings, id, &NegaArtiPlayerHolding::negaArtiID);
    if (held == m_holdings.end())
        return &m_holdings.emplace_back(NegaArtiPlayerHolding{id, ranks});
    // Caps the sum: rank 2 plus 2 with a top of 3 gives 3. A first push stores its ranks as they
    // come, which is why loadData() lowers them beforehand.
    held->rank = std::min(held->rank + ranks, curse->maxRank);
    return &*held;
}

void NegaArtiPlayerHoldingMgr::saveData() const
{
    SavedCurses saved;
    // The record has room for twenty kinds; of a longer list the earliest twenty are kept.
    saved.count = std::min(int(m_holdings.size()), capacity);
    std::copy_n(m_holdings.begin(), saved.count, saved.holdings);
    writeStoredRecord(getNegaArtiPlayerHoldingKey(), saved);
}

void NegaArtiPlayerHoldingMgr::loadData()
{
    m_holdings.clear();
    const std::optional<SavedCurses> saved = readStoredRecord<SavedCurses>(getNegaArtiPlayerHoldingKey());
    // The count is checked before the span is built on it, as a bad one would read past the array.
    if (!saved || saved->count < 0 || saved->count > capacity)
        return;
    // An update may have taken a curse out of the table since the run was saved, or lowered its top.
    for (const auto& [id, rank] : std::span(saved->holdings, saved->count))
        if (rank >= 1 && m_configs.hasNegativeArtifactConfig(id))
            pushNegaArtifact(id, std::min(rank, m_configs.getNegativeArtifactConfig(id)->maxRank));
}

void NegaArtiPlayerHoldingMgr::printData() const
{
    for (const NegaArtiPlayerHolding& holding : m_holdings)
        if (const NegativeArtifactConfig* curse = m_configs.getNegativeArtifactConfig(holding.negaArtiID))
            LogUtil::log("NegaArti name:%s rank:%d", curse->displayName.c_str(), holding.rank);
}
