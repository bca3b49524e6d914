/*
 * Builds a shuffled list of angles for the wanted type and returns the first one along which the
 * enemy's ground box meets nothing within the given length. find is findWithTimes starting at the
 * first try. The list is drawn afresh on each call, so nothing is remembered between calls.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/FindRandMoveAngleForEnemy.h"
#include "Classes/Game/Game/Battle/Helper/FindCollisionLength.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

using AngleType = FindRandMoveAngleForEnemy::AngleType;

std::vector<float> fourFrom(float first)
{
    std::vector<float> angles = {first, first + pi / 2, first + pi, first + 3 * pi / 2};
    RandUtil::shuffle(angles);
    return angles;
}

// Two tries about each hour of the clock that is no axis.
std::vector<float> slantsThenAxes()
{
    std::vector<float> angles;
    // Hours 0, 3, 6 and 9 are the axes. The other eight give two angles each, up to 15 degrees off
    // the hour, so 16 slants come before the 4 axes.
    for (int hour = 0; hour < 12; ++hour)
        for (int i = 0; i < 2 && hour % 3 != 0; ++i)
            angles.push_back(float(hour) * pi / 6 + RandUtil::randFloat(-pi / 12, pi / 12));
    RandUtil::shuffle(angles);
    // Added after the shuffle, so that the axes stay at the end.
    for (const float axis : fourFrom(0))
        angles.push_back(axis);
    return angles;
}

} // namespace

float FindRandMoveAngleForEnemy::find(const BaseEnemy* enemy, float checkLength, AngleType type)
{
    return findWithTimes(enemy, checkLength, type, 1);
}

float FindRandMoveAngleForEnemy::findWithTimes(const BaseEnemy* enemy, float checkLength, AngleType type, int firstTry)
{
    std::vector<float> angles =
        type == AngleType::any ? slantsThenAxes() : fourFrom(type == AngleType::axes ? 0 : pi / 4);
    // With four angles, a first try of 3 begins at the third and ends with the second, while 5
    // wraps round to the first. Anything below 1 counts as 1.
    std::ranges::rotate(angles, angles.begin() + std::max(firstTry - 1, 0) % std::ssize(angles));
    const Rect feet = enemy->getGroundWorldBoundBox();
    for (const float angle : angles)
        if (!FindCollisionLength::find(feet, angle, checkLength, !enemy->isGroundEntity()).collided)
            return angle;
    LogUtil::log("##findRandAngleForEnemy 所有角度都找过了...，寻找了%d次", int(angles.size()));
    return boxedIn;
}
