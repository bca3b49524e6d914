/*
 * Turns one table row into an artifact and derives what the row does not hold. The level and the
 * bar price come from the two price columns, and the description gets its numbers from the
 * artifact's own strength. All of this happens once, in the constructor, and its order matters:
 * the description is filled from the object that is still being built. The name and colour of a
 * level are looked up on demand from a small table.
 */
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>
#include <cmath>

namespace {

// Applied to the sell price and rounded: a sell price of 25 gives a bar price of 35.
constexpr float barMarkup = 1.4f;
constexpr float pricePerLevel = 8;

constexpr Word<ArtifactOccasion> occasions[] = {
    {"-", ArtifactOccasion::none},      {"common", ArtifactOccasion::common}, {"bar", ArtifactOccasion::bar},
    {"elite", ArtifactOccasion::elite}, {"boss", ArtifactOccasion::boss},     {"demon", ArtifactOccasion::demon},
};

struct LevelLook {
    // Chinese source text, which getLevelName hands to LanguageService for the current language.
    std::string_view name;
    Color3B color;
};

const LevelLook& lookOf(int level)
{
    static constexpr LevelLook looks[] = {
        {"", {0, 0, 0}},          {"普通", {255, 255, 255}}, {"稀有", {56, 107, 249}},
        {"史诗", {197, 31, 232}}, {"传说", {255, 188, 0}},
    };
    // Level 0 and any level out of range share the first entry, an empty name and black, so the
    // index stays inside the array. A higher s_topLevel needs another entry here.
    return looks[level >= 1 && level <= ArtifactConfig::s_topLevel ? level : 0];
}

// Cuts the fraction off instead of rounding: 0.125 gives 12.
int percent(float ratio) { return int(ratio * 100); }

} // namespace

ArtifactConfig::ArtifactConfig(const TableRow& row)
{
    pot = row.text("pot");
    occasion = row.word("pot", Vocabulary<ArtifactOccasion>{"occasion", occasions});
    valuePrice = row.within("value_price", row.integer("value_price"), 0, 1000);
    // Rounds to the nearest level, halves upward: 16 gives 2, 12 is 1.5 and gives 2, 3 gives 0.
    // Prices from 4 to 35 thus give levels 1 to 4; another result is reported but kept.
    level = valuePrice > 0 ? int(std::lround(float(valuePrice) / pricePerLevel)) : 0;
    if (level < 1 || level > s_topLevel)
        row.report("value_price", "%d gives no level from 1 to 4", valuePrice);
    sellPrice = row.within("sell_price", row.integer("sell_price"), 0, 1000);
    barPrice = int(std::lround(float(sellPrice) * barMarkup));

    const std::string& shortName = row.text("desc_name");
    artifactType = artifactTypeNames.find(shortName).value_or(ArtifactType::none);
    if (artifactType == ArtifactType::none)
        row.report("desc_name",
                   "##can't find shortName:%s (each desc_name needs a word in the artifacts of TableWords.cpp)",
                   shortName.c_str());
    name = row.text("name");
    displayName = row.translated("display_name");
    displayNameCn = row.text("display_name");

    value1 = row.within("value1", row.integer("value1"), -100000, 100000);
    value2 = row.within("value2", row.integer("value2"), -100000, 100000);
    priceMult = row.within("price_mult", row.number("price_mult"), -100.f, 100.f);
    rawDescription = row.translated("description");
    // Must come after valuePrice, value1, value2 and priceMult, which the call reads from this
    // object.
    description = adjustArtifactDescription(*this, rawDescription);

    visible = row.flag("visible");
    dayChallenge = row.flag("day_challenge");
    novice = row.flag("novice");
    reusable = row.flag("reusable");
    endlessOnly = row.flag("endless_only");
    weight = row.integer("weight");
    strategies = row.words("strategy", "|", strategyTypeNames);
}

bool ArtifactConfig::containsStrategyType(StrategyType strategy) const
{
    return std::ranges::count(strategies, strategy) > 0;
}

std::string ArtifactConfig::getLevelName() const { return LanguageService::getText(lookOf(level).name); }

Color3B ArtifactConfig::getLevelColor() const { return lookOf(level).color; }

std::string adjustArtifactDescription(const ArtifactConfig& config, std::string text)
{
    const float price = config.getRealValuePrice();
    // The numbers are all worked out on each call, whichever of them the text uses. Only "[A]"
    // goes by half the price: with valuePrice 16 and priceMult 0.5 the price is 8, and "[A]" is
    // computed from 4.
    const std::pair<std::string_view, int> numbers[] = {
        {"[N]", config.value1},
        {"[M]", config.value2},
        {"[HP]", NumericalHelper::getHPWithPrice(price)},
        {"[AR]", NumericalHelper::getArmorWithPrice(price)},
        {"[F]", percent(NumericalHelper::getFinalHurtUpRatio(price))},
        {"[A]", NumericalHelper::getMainBarrageUpValue(price * 0.5f)},
        {"[AS]", percent(NumericalHelper::getBarrageSpeedUpRatio(price))},
        {"[CR]", percent(NumericalHelper::getCritChanceUpRatio(price))},
        {"[CT]", percent(NumericalHelper::getCirtTimeUpRatio(price))},
        {"[S]", percent(NumericalHelper::getCommonStrategyUpRatio(price))},
        {"[FC]", percent(NumericalHelper::getFrozenChanceUpRatio(price))},
        {"[VB]", percent(NumericalHelper::getViceBarrageUpRatio(price))},
        {"[RT]", NumericalHelper::getReduceTCTime(price)},
    };
    // The closing bracket is part of each placeholder, so "[A]" does not match inside "[AR]" or
    // "[AS]" and the order of the list does not matter.
    for (const auto& [placeholder, number] : numbers)
        if (QzStringUtil::isSubStrExisted(text, placeholder))
            text = QzStringUtil::replaceString(text, placeholder, std::to_string(number));
    return text;
}
