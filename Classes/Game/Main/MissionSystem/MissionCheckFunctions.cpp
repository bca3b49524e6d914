/*
 * Measures how far the current run meets a mission. The mission's icon text selects the rule,
 * first from a table of plain checks and then from the strategy missions, which count the skills
 * of one strategy. Each rule returns the measured value and the target along with the verdict, so
 * progress can be read before the run is over. Only the final check also asks that all rooms have
 * been passed.
 */
#include "Classes/Game/Main/MissionSystem/MissionCheckFunctions.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>

namespace {

using Status = MissionCompleteStatus;

// Hands the value back, so that a measurement can be logged inside the comparison that uses it.
int logged(const char* what, int value)
{
    LogUtil::log("mission %s:%d", what, value);
    return value;
}

// The four differ at the boundary: with a target of 100, a value of 100 passes atLeast and atMost
// but fails above and below.
Status atLeast(int value, int target) { return {value >= target, value, target}; }
Status above(int value, int target) { return {value > target, value, target}; }
Status atMost(int value, int target) { return {value <= target, value, target}; }
Status below(int value, int target) { return {value < target, value, target}; }

// The lambdas in the table capture nothing, so they convert to plain function pointers and the
// table can be constexpr.
struct Check {
    std::string_view kind;
    Status (*run)(int target);
};
constexpr Check checks[] = {
    {"金币", [](int target) { return above(logged("剩于金币", current::player()->getCoin()), target); }},
    {"时间", // a minute counts from its first second
     [](int target) {
         // Adding 59 rounds up: 60 seconds give 119 / 60 = 1 minute, 61 give 120 / 60 = 2.
         return atMost((logged("通关时间", current::statistics().getTotalBattleTime()) + 59) / 60, target);
     }},
    {"受伤",
     [](int target) { return below(logged("受伤次数", current::statistics().getInjuredPassGuankiaCount()), target); }},
    {"升级",
     [](int target) {
         return atLeast(logged("升级数", int(current::player()->getBagSkillTypesWithRank(2).size())), target);
     }},
    {"生命值上限", [](int target) { return atLeast(logged("最大生命", PlayerBaseData::getBaseHPCount()), target); }},
    {"护甲上限", [](int target) { return atLeast(logged("最大护甲", current::player()->getFullArmor()), target); }},
    {"基础攻击力",
     [](int target) {
         return atLeast(logged("主弹道攻击力", current::player()->getPlayerBarrageConfig()->getMainBarrageHurt()),
                        target);
     }},
    {"同一元素",
     [](int target) { return atLeast(logged("相同元素数量", current::player()->getSameAttributeCount()), target); }},
    {"不选择法术通关",
     [](int) { return atMost(logged("法术数量", int(current::player()->getSkillInfos(true).size())), 0); }},
};

struct StrategyMission {
    std::string_view kind;
    std::string_view name; // in simplified Chinese; in other languages the kind tells the strategy
    StrategyType strategy;
};
constexpr StrategyMission strategyMissions[] = {
    {"飞弹套路", "飞弹专家", StrategyType::missile}, {"魔法箭套路", "魔法箭专家", StrategyType::magicArrow},
    {"环套路", "控球专家", StrategyType::ring},      {"护甲套路", "护甲专家", StrategyType::armor},
    {"符文套路", "符文专家", StrategyType::rune},
};

Status checkMissionStrategy(const MissionConfig& mission, StrategyType ofKind)
{
    const auto named = std::ranges::find(strategyMissions, mission.name, &StrategyMission::name);
    // A known name wins over the strategy of the icon, so a mission named 护甲专家 counts armor skills
    // whatever its icon says.
    const StrategyType strategy = named == std::end(strategyMissions) ? ofKind : named->strategy;
    const int skills = CommonHelper::getPlayerStrategySkillCount()[strategy];
    LogUtil::log("mission 策略:%s 法术数量:%d", mission.name.c_str(), skills);
    return atLeast(skills, mission.targetValue);
}

} // namespace

MissionCompleteStatus MissionCheckFunctions::getMissionCompleteStatus(const MissionConfig& mission)
{
    for (const Check& check : checks)
        if (check.kind == mission.icon)
            return check.run(mission.targetValue);
    for (const StrategyMission& known : strategyMissions)
        if (known.kind == mission.icon)
            return checkMissionStrategy(mission, known.strategy);
    // An icon found in neither table gets a default status.
    return {};
}

bool MissionCheckFunctions::check(const MissionConfig& mission)
{
    // The status is computed only once all rooms are passed; until then nothing is measured or
    // logged here.
    return CommonData::getInstance()->getPassAllGuankia() && getMissionCompleteStatus(mission).completed;
}
