/*
 * Turns one row of the behaviour table into a ready step, with times in seconds, angles in radians
 * and tenths as plain factors. The constructor settles the kind of action first, because the kind
 * decides how many numbers action_data must hold and which named fields are then filled from them.
 * Kinds without named fields leave their numbers in actionData.
 */
#include "Classes/Game/Game/Common/EnemyLoopConfig.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include <algorithm>
#include <numbers>

namespace {

using enum EnemyActionType;

float seconds(int milliseconds) { return float(milliseconds) / 1000; }

// "2~4". A cell too short for that stands for the default.
std::pair<int, int> readRange(const TableRow& row, std::string_view column, int otherwise)
{
    // One or two characters, such as "5" or "12", give the default without being parsed; "2~4"
    // gives {2, 4}.
    if (row.text(column).size() <= 2)
        return {otherwise, otherwise};
    const std::vector<int> ends = row.integers(column, "~");
    row.expectCount(column, ends.size(), 2);
    return ends.empty() ? std::pair(otherwise, otherwise) : std::pair(ends.front(), ends.back());
}

std::vector<int> readActionData(const TableRow& row, EnemyActionType type)
{
    // The kinds with a layout of their own and how many numbers it takes; takesMore allows
    // optional ones behind them. A kind that is not listed needs just one.
    struct Need {
        EnemyActionType type;
        std::size_t count;
        bool takesMore = false;
    };
    static constexpr Need needs[] = {
        {jumpToNearBrick, 3}, {jumpToPlayer, 3},     {jumpLRClose, 3},  {jumpFollowPlayer, 2},
        {createEnemys, 2},    {shootLaser, 3, true}, {rushSlowDown, 4}, {createEnemyWithPoint, 3, true},
    };
    const Need* need = std::ranges::find(needs, type, &Need::type);
    if (need == std::end(needs))
        return row.integers("action_data", "_", 1);

    std::vector<int> data = row.integers("action_data", "_", need->count);
    // Surplus numbers are checked for only where the layout is closed: a laser may carry a fourth
    // and a fifth.
    if (!need->takesMore)
        row.expectCount("action_data", data.size(), need->count);
    return data;
}

void nameActionData(EnemyLoopConfig& step)
{
    // The plain indexing here and in the cases below relies on the counts that readActionData asks
    // for, so a case that reads further needs a higher count there.
    const std::vector<int>& data = step.actionData;
    step.firstData = data[0];
    step.firstDataValue = float(data[0]);

    switch (step.actionType) {
    case barrage:
        // "3_500" gives the value 3, the flag set and a delay of 0.5 seconds.
        step.barrageValue = data[0];
        step.barrageFlag = data[0] != 0;
        step.barrageDelay = seconds(getVecValue(data, 1));
        break;
    case jumpToNearBrick:
    case jumpToPlayer:
    case jumpLRClose:
        step.jumpCells = data[0];
        step.jumpTime1 = seconds(data[1]);
        step.jumpTime2 = seconds(data[2]);
        break;
    case jumpFollowPlayer:
        step.jumpTime1 = seconds(data[0]);
        step.jumpTime2 = seconds(data[1]);
        break;
    case createEnemys:
        step.createEnemyId = data[0];
        step.createEnemyCount = data[1];
        break;
    case shootLaser:
        step.hasLaserData = true;
        step.laserValue1 = data[0];
        step.laserValue2 = data[1];
        // The table holds degrees: 90 becomes about 1.57.
        step.laserAngle = float(data[2] * std::numbers::pi / 180);
        step.laserValue4 = data.size() > 3 ? float(data[3]) : 2500;
        step.laserTime = seconds(getVecValue(data, 4));
        break;
    default:
        break; // the action reads actionData itself
    }
}

} // namespace

bool isMoveAction(EnemyActionType type)
{
    static constexpr EnemyActionType moves[] = {faceMoveToPlayer, oldWander, move,      followPlayer, postWall,
                                                wander,           move45,    horAndVer, rushSlowDown, move2};
    return std::ranges::count(moves, type) > 0;
}

EnemyLoopConfig::EnemyLoopConfig(const TableRow& row)
{
    loopId = row.integer("loop_id");
    const std::vector<int> type = row.integers("action_type", "_", 1);
    // The old wander is replaced before isMove and the data layout are derived from the kind, so
    // both follow the new one.
    actionType = EnemyActionType(type[0]) == oldWander ? wander : EnemyActionType(type[0]);
    actionSubType = getVecValue(type, 1);
    isMove = isMoveAction(actionType);
    barrageId = row.integer("barrage_id");
    actionData = readActionData(row, actionType);
    nameActionData(*this);

    actionTime = seconds(row.integer("action_time"));
    std::tie(ratioMin, ratioMax) = readRange(row, "action_ratio", 1);
    // The cell counts in tenths: "8~12" gives 0.8 to 1.2, and the default of 10 gives 1.
    const auto [fewestTenths, mostTenths] = readRange(row, "action_extent", 10);
    extentMin = float(fewestTenths) / 10;
    extentMax = float(mostTenths) / 10;

    actionAnim = row.word("action_anim", animStateNames);
    appendAnim = row.word("append_anim", animStateNames);
    // The column stretches the duration while the field is a speed, hence the reciprocal: 2 in the
    // table plays at 0.5.
    animTimeScale = 1 / row.positive("anim_time_scale", 1);
    animFlip = LoopAnimFlip(row.integer("anim_flip"));
    actionSpecAnims = row.words("action_spec_anim", ",", animStateNames);

    // "1_300_2" gives type 1, distance 300 and offset 2; only the first number is required.
    const std::vector<int> condition = row.integers("complete_condition", "_", 1);
    completeType = LoopCompleteType(condition[0]);
    completeDistance = getVecValue(condition, 1);
    completeOffset = getVecValue(condition, 2);

    enableRepel = row.flag("enable_repel");
    frequenceTag = row.number("frequence_tag");
    soundFile = row.text("sound_file");
    soundTime = row.number("sound_time");
}
