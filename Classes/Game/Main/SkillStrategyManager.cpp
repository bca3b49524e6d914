/*
 * Builds the list of strategies when it is constructed, with the skills and artifacts that the
 * tables give for each, and hands out its rows by index.
 */
#include "Classes/Game/Main/SkillStrategyManager.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include <algorithm>

SkillStrategyManager::SkillStrategyManager()
{
    using enum StrategyType;
    constexpr std::pair<StrategyType, const char*> strategies[] = {
        {missile, "飞弹"}, {magicArrow, "弹道"}, {ring, "环"},  {armor, "护甲"},
        {bomb, "炸弹"},    {rune, "符文"},       {poison, "毒"}};

    const ResConfigSer* tables = ResConfigSer::getInstance();
    // m_current starts at this row, whose empty lists make hasSkillStrategy and
    // hasArtifactStrategy false until another is picked.
    m_rows.push_back({"无套路", {}, {}});
    for (const auto& [strategy, name] : strategies)
        m_rows.push_back(
            {name, tables->getSkillTypesWithStragety(strategy), tables->getArtifactTypesWithStragety(strategy)});
}

const StrategyInfo& SkillStrategyManager::getStrategyInfo(int index) const
{
    expect(index >= 0 && index < getStrategyCount());
    return m_rows[std::clamp(index, 0, getStrategyCount() - 1)];
}
