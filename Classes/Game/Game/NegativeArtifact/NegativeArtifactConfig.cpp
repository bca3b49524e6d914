/*
 * Reads the curse table into records and answers lookups by id or by Chinese name. The constructor
 * loads it and registers loadData() to run again at a change of language, since the translated
 * texts are fixed when a record is made. A reload swaps the whole list and holds the former
 * records until the next one, so a plain pointer is sure to outlive one reload only.
 */
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactConfig.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>

NegativeArtifactConfig::NegativeArtifactConfig(const TableRow& row)
{
    id = row.integer("id");
    displayName = row.text("display_name");
    name = row.translated("display_name");
    description = row.translated("description");
    init = row.integer("init");
    upgrade = row.integer("upgrade");
    maxRank = row.integer("max_rank");
    // Derived from the top rank, so a curse with 5 ranks weighs five times one with 1; a negative
    // top gives 0, which the draw leaves out.
    weight = std::max(maxRank, 0);
    appearTurn = row.integer("appear_turn");
    rankTexts = row.texts("rank_text", "#");
}

std::string NegativeArtifactConfig::getDescription(int rank) const
{
    // With init 10 and upgrade 5, rank 3 puts 10 + 2 * 5 = 20 for "[n]".
    const std::string text = QzStringUtil::replaceString(description, "[n]", std::to_string(getValue(rank)));
    // Ranks count from 1, the texts from 0. Without a text for the rank, "[s]" stays in the
    // description.
    const bool hasRankText = rank >= 1 && rank <= std::ssize(rankTexts);
    return hasRankText ? QzStringUtil::replaceString(text, "[s]", rankTexts[rank - 1]) : text;
}

NegativeArtifactConfigMgr::NegativeArtifactConfigMgr()
{
    loadData();
    LanguageService::getInstance()->pushLanguageChangeFunc({this, &NegativeArtifactConfigMgr::loadData});
}

void NegativeArtifactConfigMgr::loadData()
{
    const Table table("nega_artifact_config.xml");
    // An incomplete table at a reload leaves the old records in use; at the first load there are
    // none to keep, so what it has is taken.
    if (!table.isWhole() && !m_configs.empty())
        return;

    m_previous = std::exchange(m_configs, {});
    for (const TableRow& row : table) {
        auto* curse = make<NegativeArtifactConfig>(row);
        if (hasNegativeArtifactConfig(curse->id)) {
            row.report("id", "an earlier row has %d too", curse->id);
            continue;
        }
        // Two curses with one name would overwrite each other's effect.
        std::erase_if(m_configs, [curse](const auto& earlier) { return earlier->displayName == curse->displayName; });
        // Of rows with one id the first stays, of rows with one name the last, at its own later
        // place in the order.
        m_configs.push_back(curse);
    }
}

bool NegativeArtifactConfigMgr::hasNegativeArtifactConfig(int id) const
{
    // Asks without asserting, so it suits ids that may have left the table.
    return std::ranges::any_of(m_configs, [id](const auto& curse) { return curse->id == id; });
}

NegativeArtifactConfig* NegativeArtifactConfigMgr::getNegativeArtifactConfig(int id) const
{
    const auto found = std::ranges::find_if(m_configs, [id](const auto& curse) { return curse->id == id; });
    return expect(found != m_configs.end()) ? found->get() : nullptr;
}

NegativeArtifactConfig* NegativeArtifactConfigMgr::getNegativeArtifactConfig(std::string_view displayName) const
{
    const auto found =
        std::ranges::find_if(m_configs, [&](const auto& curse) { return curse->displayName == displayName; });
    return expect(found != m_configs.end()) ? found->get() : nullptr;
}

std::vector<int> NegativeArtifactConfigMgr::getAllNegaArtiIDs() const
{
    std::vector<int> ids;
    for (const NegativeArtifactConfig* curse : m_configs)
        ids.push_back(curse->id);
    return ids;
}

std::vector<std::string> NegativeArtifactConfigMgr::getAllNegaArtiNames() const
{
    std::vector<std::string> names;
    for (const NegativeArtifactConfig* curse : m_configs)
        names.push_back(curse->displayName);
    return names;
}
