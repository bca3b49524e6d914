/*
 * Fills the magic array from the gemstone table, lays the saved ranks over it, and sums up the
 * bonuses of the held gemstones when a run starts. Ranks are saved as pairs of id and rank, so
 * they survive a new order of the rows. A change of rank goes into the array first and is then
 * written out as a whole record. The run bonuses are a separate sum, which a later change of rank
 * does not touch until the next refresh.
 */
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/StoredRecord.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

using Hole = GSFAMatrixGemstoneInfo::Hole;

constexpr const char* tableFile = "gemstone_config.xml";
constexpr const char* storeKey = "GSGemstonePlayerHoldingKey_4";
constexpr int recordVersion = 1;
constexpr int capacity = 32;

struct SavedGemstones {
    struct Holding {
        std::int32_t id = 0;
        std::int32_t rank = 0;
    };

    std::int32_t version = recordVersion;
    std::int32_t count = 0;
    Holding holdings[capacity];
};
// The struct is stored as it lies in memory: two ints of 4 bytes and 32 holdings of 8 make 264. A
// change of layout needs a new recordVersion.
static_assert(sizeof(SavedGemstones) == 264);

} // namespace

GemstoneSystem::GemstoneSystem()
{
    // The table comes first, because ranks are given only to holes that exist.
    loadTable();
    loadRanks();
    LanguageService::getInstance()->pushLanguageChangeFunc({this, &GemstoneSystem::loadNames});
}

void GemstoneSystem::loadTable()
{
    for (const TableRow& row : Table(tableFile)) {
        auto* gemstone = make<GSGemstoneConfig>(row);
        if (m_matrix->findHole(gemstone->id))
            row.report("id", "an earlier row has %d too", gemstone->id);
        else if (m_matrix->m_holes.size() == capacity)
            row.report("id", "only %d gemstones can be saved", capacity);
        else
            m_matrix->m_holes.push_back({gemstone});
    }
}

void GemstoneSystem::loadNames()
{
    // Only the names are replaced, so ranks and references to the gemstones stay valid.
    for (const TableRow& row : Table(tableFile))
        if (Hole* hole = m_matrix->findHole(row.integer("id")))
            hole->gemstone->name = row.translated("name");
}

void GemstoneSystem::loadRanks()
{
    const std::optional<SavedGemstones> saved = readStoredRecord<SavedGemstones>(storeKey);
    if (!saved || saved->version != recordVersion)
        return;
    // The count is clamped so that a damaged record cannot lead past the array. Ids without a hole
    // are passed over.
    for (const auto& [id, rank] : std::span(saved->holdings, std::clamp(saved->count, 0, capacity)))
        if (Hole* hole = m_matrix->findHole(id))
            hole->rank = std::clamp(rank, 0, GSGemstoneConfig::s_fullRank);
}

void GemstoneSystem::saveRanks() const
{
    SavedGemstones saved;
    for (const Hole& hole : m_matrix->getHoles())
        if (hole.rank > 0)
            saved.holdings[saved.count++] = {hole.gemstone->id, hole.rank};
    writeStoredRecord(storeKey, saved);
}

std::optional<int> GemstoneSystem::upgradeRandomGemstone()
{
    const std::vector<int> holes = m_matrix->getUpgradableHoles();
    if (holes.empty())
        return {};
    const int hole = holes[RandUtil::randInt(0, int(holes.size()) - 1)];
    ++m_matrix->m_holes[hole].rank;
    saveRanks();
    return hole;
}

void GemstoneSystem::setAllRanks(int rank)
{
    for (Hole& hole : m_matrix->m_holes)
        hole.rank = rank;
    saveRanks();
}

void GemstoneSystem::refreshDataOnNewGame(bool modeHasGemstones)
{
    // Cleared before the mode is checked, so that no bonus of an earlier run carries over.
    m_runBonuses.clear();
    if (!modeHasGemstones)
        return;
    // Gemstones of the same type add up: 10 and 5 percent give 0.15.
    for (const auto& [gemstone, rank] : m_matrix->getHoles())
        if (rank > 0 && gemstone->pdType != PDTypeNone)
            m_runBonuses[gemstone->pdType] += gemstone->getBonus(rank);
}
