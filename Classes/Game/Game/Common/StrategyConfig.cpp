/*
 * Reads a strategy group and looks up the strength of its buff by rank, as a number or set into
 * its description.
 */
#include "Classes/Game/Game/Common/StrategyConfig.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"

StrategyConfig::StrategyConfig(const TableRow& row)
{
    strategyType = row.word("name", strategyTypeNames);
    name = row.text("name");
    tag = row.text("tag");
    buffDescription = row.translated("buff_description");
    buffRankSkillCounts = row.integers("buff_rank_skillcount", "|");
    // Both lists are indexed by rank, so the values are expected to be as many as the skill
    // counts.
    buffRankValues = row.integers("buff_rank_value", "|", buffRankSkillCounts.size());
}

int StrategyConfig::getBuffSkillValue(int rank) const
{
    // Rank 1 reads entry 0; a rank outside the list gives 0.
    return expect(rank >= 1 && rank <= std::ssize(buffRankValues)) ? buffRankValues[rank - 1] : 0;
}

std::string StrategyConfig::getBuffDescription(int rank) const
{
    return QzStringUtil::replaceString(buffDescription, "[n]", std::to_string(getBuffSkillValue(rank)));
}
