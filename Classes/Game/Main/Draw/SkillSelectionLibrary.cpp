/*
 * Keeps two parallel lists, skills and weights, that resetDataOnNewGame fills from the tables, the
 * first-run flag and the current skill book. It has to run before the first draw, since empty
 * lists give no skill. Draws work on a copy of the weights, so what is left out of one draw can
 * still come in the next.
 */
#include "Classes/Game/Main/Draw/SkillSelectionLibrary.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>

namespace {

constexpr int commonWeight = 100;
constexpr int weightPerBookPoint = 10;

std::vector<SkillType> skillsOfBook(const PlayerSkillBookInfo* book)
{
    // A book of the general strategy favours nothing, just like no book.
    if (!book || book->getStrategyType() == StrategyType::general)
        return {};
    std::vector<SkillType> skills = ResConfigSer::getInstance()->getSkillTypesWithStragety(book->getStrategyType());
    if (book->getStrategyType() == StrategyType::magicArrow)
        skills.insert(skills.end(), {SkillType::attackUp, SkillType::critChanceUp});
    return skills;
}

} // namespace

void SkillSelectionLibrary::resetDataOnNewGame()
{
    const ResConfigSer* tables = ResConfigSer::getInstance();
    const bool firstRun = LocalDataSer::getInstance()->getValue(LocalDataType::firstRun);
    const PlayerSkillBookInfo* book = CommonData::getInstance()->getCurrentSkillBookInfo();
    const std::vector<SkillType> favoured = skillsOfBook(book);

    m_types = tables->getAllNormalSkillTypes();
    m_weights.clear();
    for (const SkillType type : m_types) {
        int weight = firstRun && !tables->getSkillConfig(type)->novice ? 0 : commonWeight;
        // Without a book the favoured list is empty, so the pointer is used here only when there
        // is one. A book value of 5 lifts a skill from 100 to 150.
        if (std::ranges::count(favoured, type))
            weight += weightPerBookPoint * book->getCurrentValue(0);
        m_weights.push_back(weight);
    }
}

std::optional<SkillType> SkillSelectionLibrary::createRandSkillTypeFromWeight(const std::set<SkillType>& leftOut) const
{
    std::vector<int> weights = m_weights;
    for (const SkillType type : leftOut)
        if (const auto found = std::ranges::find(m_types, type); found != m_types.end())
            weights[found - m_types.begin()] = 0;
    const int index = KprCommon::getIndexFromVecWeight(weights);
    // The emptiness test must come first, as the index means nothing in an empty list. A weight of
    // 0 at the index means that nothing was left to draw.
    if (weights.empty() || weights[index] <= 0)
        return {};
    return m_types[index];
}

int SkillSelectionLibrary::getWeight(SkillType type) const
{
    const auto found = std::ranges::find(m_types, type);
    return found == m_types.end() ? 0 : m_weights[found - m_types.begin()];
}

void SkillSelectionLibrary::printData() const
{
    std::string text;
    for (const SkillType type : m_types)
        text += ResConfigSer::getInstance()->getSkillConfig(type)->displayName + ":" + std::to_string(getWeight(type)) +
                "__";
    LogUtil::log("SkillSelectionLibrary:%s", text.c_str());
}
