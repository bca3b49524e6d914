/*
 * Turns a skill's table row and rank into the numbers that a room plays with. getSkillDetails
 * works in a fixed order: points become damage for one use, the hit rate and the bonuses scale it,
 * the number of things made shares it out, and only then do ice and poison get their own values.
 * The damage steps go through changeHurts, which drops the fraction each time, so changing their
 * order can change the results. The test switches come last and leave the damage as it is.
 */
#include "Classes/Game/Game/Battle/PlayerAction/SkillDetails.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float hurtPerPoint = 6;      // the table counts in points; one is this much damage a second
constexpr float secondsPerShot = 0.5f; // at the base attack speed
constexpr float iceChanceShare = 0.8f;

constexpr float orbFactor = 1.5f;
constexpr float missileFactor = 3;
constexpr float rushingElfFactor = 2.5f;
constexpr float shootingElfFactor = 2.2f;

constexpr SkillType instantSkills[] = {
    SkillType::fireOrb,    SkillType::iceOrb,  SkillType::poisonOrb, SkillType::thunderOrb,
    SkillType::darkOrb,    SkillType::fireElf, SkillType::iceElf,    SkillType::poisonElf,
    SkillType::thunderElf, SkillType::darkElf, SkillType::armorUp,
};

// Cuts the fraction off both damage numbers after the change. The bound keeps a wild table within an int.
template <class Change>
void changeHurts(SkillDetails& details, Change change)
{
    for (int* value : {&details.hurt, &details.additionHurt})
        *value = int(std::clamp(change(float(*value)), -1e9f, 1e9f));
}

// The table gives damage a second, so one use is worth as many seconds as the player waits for it.
float secondsBetweenUses(const SkillConfig& config, const SkillDetails& details)
{
    if (config.attackType == SkillAttackType::timeCount) {
        expect(details.timeCount > 0.1f);
        return details.timeCount;
    }
    if (config.attackType == SkillAttackType::attackCount) {
        expect(details.attackCount >= 1);
        // Four shots count as 4 * 0.5 = 2 seconds, whatever the player's real attack speed.
        return float(details.attackCount) * secondsPerShot;
    }
    return 1;
}

int poisonLayersFor(int hurt, float seconds)
{
    constexpr int fewestLayers = 2;
    if (seconds <= 0)
        return fewestLayers;
    // By now hurt holds points times 6 times seconds, with hit rate, bonuses and number worked in.
    // Dividing by both gives points a second again: 120 over 2 seconds is 120 / 6 / 2 = 10.
    return GameNumberalHelper::calPoisonLayerWithPrice(float(hurt) / hurtPerPoint / seconds, seconds);
}

void applyDeveloperSwitches(SkillDetails& details)
{
    if (TestData::s_testingDownTimeSkill && details.timeCount > 0) {
        details.timeCount = 3;
        PlayerDataRe::getInstance()->setProgressPDTypeValue(PDTypeRuneKeep, 1);
    }
    if (TestData::s_testingDownCountSkill && details.attackCount > 0)
        details.attackCount = 5;
}

} // namespace

SkillHurtInfo SkillDetails::getSkillHurtInfo() const
{
    // The callback takes a copy of all the numbers, so it works after this object is gone. Ice
    // uses chance and time; the other attributes pass on additionHurt.
    return {rank, skillType, hurt, [skill = *this](BaseEnemy* enemy) {
                if (skill.attribute == SkillAttribute::ice)
                    skill.getGameSkillIceInfo().applyTo(enemy);
                else
                    enemy->onAttriAdditionalHurt(skill.attribute, skill.additionHurt, 0.5f, 1, true);
            }};
}

std::optional<SkillDetails> getSkillDetails(const SkillInfo& skill)
{
    const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(skill.type);
    if (!config) {
        writeLog("Skill %d is held, but the table has no row for it.", int(skill.type));
        return {};
    }
    SkillDetails details = {
        .rank = skill.rank,
        .attribute = config->attribute,
        .skillType = skill.type,
        .attackCount = config->getRankAttackCount(skill.rank),
        .timeCount = config->getRankTimeCount(skill.rank),
        .hurt = config->getRankHurt(skill.rank),
        .additionHurt = config->getRanKAdditionHurt(skill.rank),
        .number = config->getRankNumber(skill.rank),
        .chance = config->getRankChance(skill.rank),
        .time = config->getRankTime(skill.rank),
    };

    // Kept in a variable because the poison step needs the same seconds to undo the product below.
    // 10 points every 4 shots give 10 * 6 * 2 = 120.
    const float seconds = secondsBetweenUses(*config, details);
    changeHurts(details, [&](float points) { return points * hurtPerPoint * seconds; });
    // A hit rate of 0.5 doubles 120 to 240, which makes up for the misses.
    changeHurts(details, [&](float hurt) { return hurt / config->hitRate; });
    adjustSkillHurt(*config, details);
    // Three things share 240 as 80 each. Skills with number 0 skip this, which also avoids a
    // division by zero.
    if (details.number > 0)
        changeHurts(details, [&](float hurt) { return std::round(hurt / float(details.number)); });

    if (details.attribute == SkillAttribute::ice) {
        details.chance = details.chance * iceChanceShare * (1 + roomValue(PDTypeIceChanceUp));
        details.time *= 1 + roomValue(PDTypeIceTimeUp);
    }
    // Here additionHurt stops being damage and becomes a count of layers, so the damage steps must
    // all lie above.
    if (config->containsStrategyType(StrategyType::poison))
        details.additionHurt = poisonLayersFor(details.additionHurt, seconds);
    applyDeveloperSwitches(details);
    return details;
}

float getSkillHurtRatio(const SkillConfig& config)
{
    // Bonuses add up and do not multiply: groups with 0.2 and 0.3 give 1.5. A negative room value
    // counts as 0.
    float ratio = 1;
    for (StrategyType group : config.strategies)
        ratio += PlayerDataRe::getInstance()->getProgressStrategyHurtUpRatio(group);
    if (config.containsStrategyType(StrategyType::ring))
        ratio += std::max(roomValue(PDTypeBulletToRing), 0.f);
    else if (config.containsStrategyType(StrategyType::missile))
        ratio += std::max(roomValue(PDTypeBulletMissileHurtUp), 0.f) *
                 current::player()->getPlayerBarrageConfig()->getMainBarrageUpgradeRatio();
    return ratio;
}

void adjustSkillHurt(const SkillConfig& config, SkillDetails& details)
{
    const float ratio = getSkillHurtRatio(config);
    LogUtil::log("skilname:%s skillHurtRatio:%.2f", config.name.c_str(), ratio);

    float factor = 1;
    // The first group that fits gives the factor, even without a bonus: an orb with 100 gets 150
    // at ratio 1, and 180 at ratio 1.2.
    if (config.containsStrategyType(StrategyType::ring))
        factor = orbFactor;
    else if (config.containsStrategyType(StrategyType::missile))
        factor = missileFactor;
    else if (config.containsStrategyType(StrategyType::elf))
        factor = runValue(PDTypeElfShoot) == 0 ? rushingElfFactor : shootingElfFactor;
    else if (ratio <= 1)
        return; // nothing weakens the other skills
    changeHurts(details, [&](float hurt) { return ratio * (hurt * factor); });
}

bool isInstantUpdateSkill(SkillType type)
{
    if (CommonData::getInstance()->getGuankiaType() == GuankiaType::bar)
        return type == SkillType::armorUp; // orbs and elves wait outside
    return std::ranges::count(instantSkills, type) > 0;
}
