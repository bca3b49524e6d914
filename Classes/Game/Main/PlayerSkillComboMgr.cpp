/*
 * Turns the number of skills held of each strategy into combo ranks, and the ranks into bonuses on
 * the room's progress values. refreshOnSkillChanged rebuilds the list of combos, and
 * setAllComboData works from that list as it stands. The bonuses are added, not set, so the
 * progress values must be copied afresh from the base ones before each call, or the bonuses pile
 * up.
 */
#include "Classes/Game/Main/PlayerSkillComboMgr.h"
#include "Classes/Game/Game/Common/StrategyConfig.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include <algorithm>

namespace {

// The strategies that are not listed only light their tag on the skill page.
struct ComboBonus {
    StrategyType strategy;
    PDType value;
    // The config gives percents where the value holds a ratio, so 15 is added as 0.15. Flat
    // amounts go in as they are.
    bool percent = true;
};
constexpr ComboBonus comboBonuses[] = {
    {StrategyType::missile, PDTypeMissileHurtUp}, {StrategyType::magicArrow, PDTypeAttack, false},
    {StrategyType::ring, PDTypeRingHurtUp},       {StrategyType::armor, PDTypeAutoRecoverArmor, false},
    {StrategyType::bomb, PDTypeBombSkillUp},      {StrategyType::rune, PDTypeTimeCountCut, false},
    {StrategyType::poison, PDTypePoisonHurtUp},   {StrategyType::fire, PDTypeFireHurtUp},
    {StrategyType::ice, PDTypeIceHurtUp},         {StrategyType::ice, PDTypeIceChanceUp},
    {StrategyType::ice, PDTypeIceTimeUp},         {StrategyType::thunder, PDTypeThunderHurtUp},
    {StrategyType::dark, PDTypeDarkHurtUp},       {StrategyType::elf, PDTypeElfHurtUp},
};

void setComboDataForStrategy(const SkillComboData& combo)
{
    const StrategyConfig* config = ResConfigSer::getInstance()->getStrategyConfig(combo.strategy);
    const double amount = config ? config->getBuffSkillValue(combo.rank) : 0;
    // The loop goes on after a match, since a strategy may have several rows: ice has three, and
    // each gets the same amount.
    for (const ComboBonus& bonus : comboBonuses)
        if (bonus.strategy == combo.strategy)
            PlayerDataRe::getInstance()->addProgressPDTypeValue(bonus.value,
                                                                float(bonus.percent ? amount / 100 : amount));
}

} // namespace

int getComboRank(StrategyType strategy, int skillCount)
{
    const StrategyConfig* config = ResConfigSer::getInstance()->getStrategyConfig(strategy);
    if (!config || strategy == StrategyType::general)
        return 0;
    // Goes down from the top rank to the first whose need is met, so the needs must rise with the
    // rank. With needs of 2, 4 and 6, five skills give rank 2.
    int rank = int(config->buffRankSkillCounts.size());
    while (rank > 0 && skillCount < config->buffRankSkillCounts[rank - 1])
        --rank;
    return rank;
}

void PlayerSkillComboMgr::refreshOnSkillChanged()
{
    m_combos.clear();
    for (const auto& [strategy, skills] : CommonHelper::getPlayerStrategySkillCount())
        if (const int rank = getComboRank(strategy, skills))
            m_combos.push_back({strategy, rank});
}

void PlayerSkillComboMgr::setAllComboData() const { std::ranges::for_each(m_combos, setComboDataForStrategy); }

bool PlayerSkillComboMgr::hasCombo(StrategyType strategy) const
{
    return std::ranges::count(m_combos, strategy, &SkillComboData::strategy);
}
