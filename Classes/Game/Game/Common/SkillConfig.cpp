/*
 * Reads a skill's row and answers what the skill does at a given rank. Cells with one value per
 * rank become lists, and the getters look up entry rank - 1 and convert units on the way out, so
 * the lists keep the table's own milliseconds and percents. The texts for the player are put
 * together from the same getters, and a developer's check reports missing pictures.
 */
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/data/Files.h"
#include "engine/picture/Picture.h"
#include <algorithm>

namespace {

// The dash is the full-width one that the table writes for none; an ASCII hyphen would not match.
constexpr Word<SkillAttackType> attackTypes[] = {
    {"－", SkillAttackType::none}, {"ac", SkillAttackType::attackCount}, {"tc", SkillAttackType::timeCount}};

constexpr Word<SkillClass> classes[] = {{"－", SkillClass::none},
                                        {"魔法箭", SkillClass::magicArrow},
                                        {"符文", SkillClass::rune},
                                        {"时间", SkillClass::timed}};

std::string floatToString(float value) { return QzStringUtil::format("%.2f", value); }

// A picture may be a file of its own or one that is already known to the picture store under that
// name.
bool pictureExists(const std::string& name) { return files::exists(name) || pictures::find(name); }

} // namespace

std::vector<int> cutStarValues(std::string_view text)
{
    // The full-width dash takes three bytes in UTF-8, which sets this limit. A lone number below
    // 1000 falls under it too and gives an empty list.
    if (text.size() <= 3)
        return {};
    // "10|20|30#remark" is cut at the # and gives 10, 20, 30. Without a # find returns npos, and
    // substr then takes the whole cell.
    return QzStringUtil::cutStringToVectorInt(text.substr(0, text.find('#')), "|");
}

SkillConfig::SkillConfig(const TableRow& row)
{
    skillType = row.word("name", skillTypeNames);
    attribute = row.word("attribute", attributeNames);
    name = row.text("name");
    displayName = row.translated("display_name");
    displayNameCn = row.text("display_name");
    attackType = row.word("type", Vocabulary<SkillAttackType>{"trigger", attackTypes});
    skillClass = row.word("class", Vocabulary<SkillClass>{"class", classes});
    priority = row.integer("priority");
    baseDescription = row.translated("base_description");
    upgradeDescription = row.translated("upgreade_description");

    costs = cutStarValues(row.text("cost"));
    typeStarArgs = cutStarValues(row.text("type_star_arg"));
    starHurts = cutStarValues(row.text("star_hurt"));
    starAddHurts = cutStarValues(row.text("star_add_hurt"));
    starNumbers = cutStarValues(row.text("star_number"));
    starChances = cutStarValues(row.text("star_chance"));
    starTimes = cutStarValues(row.text("star_time"));

    // 80 becomes 0.8. A cell of 0 or less is reported and hitRate stays 1, so dividing by it
    // remains possible.
    if (const int percent = row.integer("hit_rate"); percent > 0)
        hitRate = float(percent) / 100;
    else
        row.report("hit_rate", "must be above 0");
    novice = row.flag("novice");

    strategies = row.words("strategy", "|", strategyTypeNames);
    // A skill also belongs to the group of its element, even if the row does not say so. This
    // needs both attribute and the listed strategies to be read already, and the check keeps a
    // group that the row does name from standing there twice.
    if (const StrategyType ofElement = ResConfigSer::getStrategyTypeWithAttribute(attribute);
        !containsStrategyType(ofElement))
        strategies.push_back(ofElement);
}

int SkillConfig::getRankAttackCount(int rank) const { return getVecValue(typeStarArgs, rank - 1); }

// An entry is milliseconds here but a number of shots in getRankAttackCount, so callers choose
// between the two by attackType.
float SkillConfig::getRankTimeCount(int rank) const { return float(getVecValue(typeStarArgs, rank - 1)) / 1000; }

int SkillConfig::getRankHurt(int rank) const { return getVecValue(starHurts, rank - 1); }

int SkillConfig::getRanKAdditionHurt(int rank) const { return getVecValue(starAddHurts, rank - 1); }

int SkillConfig::getRankNumber(int rank) const { return getVecValue(starNumbers, rank - 1); }

float SkillConfig::getRankChance(int rank) const { return float(getRankChancePercent(rank)) / 100; }

int SkillConfig::getRankChancePercent(int rank) const { return getVecValue(starChances, rank - 1); }

float SkillConfig::getRankTime(int rank) const { return float(getVecValue(starTimes, rank - 1)) / 1000; }

// A list of fewer than three costs counts as no price at all: every rank is then free, even those
// that it names.
int SkillConfig::getRankCost(int rank) const { return costs.size() < 3 ? 0 : getVecValue(costs, rank - 1); }

int SkillConfig::getSumCostWithRank(int rank) const
{
    // Adds up what it takes to get from nothing to this rank: with costs 10, 20, 30, rank 2 gives
    // 30. Rank 0 gives 0, and ranks beyond the list add nothing.
    int sum = 0;
    for (int step = 1; step <= rank; ++step)
        sum += getRankCost(step);
    return sum;
}

std::string SkillConfig::getDetailedDescription(int rank) const
{
    std::string text = detailedDescription;
    // Placeholders are named like the table's columns. Each call works on the result of the one
    // before.
    const auto fill = [&text](std::string_view placeholder, const std::string& value) {
        text = QzStringUtil::replaceString(text, placeholder, value);
    };
    // The same placeholder turns into seconds with two decimals or into a whole count. For a skill
    // with neither trigger it stays in the text.
    if (attackType == SkillAttackType::timeCount)
        fill("type_star_arg", floatToString(getRankTimeCount(rank)));
    else if (attackType == SkillAttackType::attackCount)
        fill("type_star_arg", std::to_string(getRankAttackCount(rank)));
    fill("star_hurt", std::to_string(getRankHurt(rank)));
    fill("star_add_hurt", std::to_string(getRanKAdditionHurt(rank)));
    fill("star_number", std::to_string(getRankNumber(rank)));
    // Inserted as a whole percentage, 35 and not 0.35, and without a percent sign.
    fill("star_chance", std::to_string(getRankChancePercent(rank)));
    fill("star_time", floatToString(getRankTime(rank)));
    return text;
}

std::string SkillConfig::getStrategyText() const
{
    std::string text;
    for (StrategyType strategy : strategies)
        if (strategy != StrategyType::general)
            text += (text.empty() ? "" : " | ") + ResConfigSer::getStrategyName(strategy);
    return text;
}

bool SkillConfig::containsStrategyType(StrategyType strategy) const
{
    return std::ranges::count(strategies, strategy) > 0;
}

void outputFileMissInfo(const SkillConfig& config)
{
    if (!pictureExists(config.name + ".png"))
        LogUtil::log("##法术 %s不存在", config.name.c_str());
    // A rune needs a second picture besides the one that every skill has.
    if (config.skillClass == SkillClass::rune && !pictureExists("rune_" + config.name + ".png"))
        LogUtil::log("##符文 %s", config.name.c_str());
}
