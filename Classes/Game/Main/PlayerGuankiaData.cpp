/*
 * Turns the doors of a room into a vector and back, while the record itself keeps a fixed array
 * and a count.
 */
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include <algorithm>

std::vector<GuankiaType> PlayerGuankiaData::getNextGuankiaTypes() const
{
    return {nextTypes, nextTypes + std::clamp(nextTypeCount, 0, 2)}; // the count may come from a save
}

void PlayerGuankiaData::setNextGuankiaTypes(const std::vector<GuankiaType>& types)
{
    nextTypeCount = std::min(int(types.size()), 2);
    std::copy_n(types.begin(), nextTypeCount, nextTypes);
}
