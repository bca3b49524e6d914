/*
 * Finds map themes by id in a constant table.
 */
#include "Classes/Service/Tables/MapInfoSer.h"
#include "Classes/Util/Assertion.h"
#include <algorithm>

namespace {

constexpr MapInfo maps[] = {
    {1, false, {17, 5, 22}, {128, 75, 236}, "蓝莓秘境"},
    {2, false, {3, 18, 3}, {0, 114, 92}, "抹茶丛林"},
    {3, false, {18, 2, 1}, {94, 68, 20}, "提拉米苏熔岩"},
    {4, false, {57, 83, 146}, {168, 240, 255}, "冰淇凌山谷"},
    {5, false, {16, 18, 26}, {72, 106, 136}, "巧克力平原"},
    {6, false, {156, 89, 46}, {255, 207, 184}, "奶酪沙漠"},
    {7, false, {222, 121, 113}, {255, 207, 184}, "橡皮糖旷野"},
    {100, true, {255, 255, 255}, {16, 27, 82}, "甜品大楼天台"},
};

} // namespace

bool MapInfoSer::hasMap(int mapId) { return std::ranges::count(maps, mapId, &MapInfo::mapId) > 0; }

const MapInfo* MapInfoSer::getMapInfo(int mapId)
{
    // The ids run from 1 to 7 and then jump to 100, so position cannot serve as id. Id 8 gets the
    // entry of map 1, and find() is reached only when it will succeed.
    return expect(hasMap(mapId)) ? std::ranges::find(maps, mapId, &MapInfo::mapId) : &maps[0];
}
