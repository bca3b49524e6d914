/*
 * Searches for free cells by throwing points at random angles around a centre and testing the
 * cells they land in. The searches build on each other: many cells call for one cell within a
 * range, that calls for one cell at a fixed distance, and that tries one angle per sector. Since
 * they sample and do not scan, a failed search does not prove that no free cell exists.
 */
#include "Classes/Game/Game/Helper/Cells/MapPosFinder.h"
#include "Classes/Game/Game/Common/Battle/AStarSearch.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/Cells/MapPosHelper.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <cmath>
#include <set>

namespace {

constexpr float sectorAngle = pi / 8;
constexpr int roundsAroundTheCenter = 4;

bool isActiveEmptyPos(MapPos cell, const MapPosFinderData& data)
{
    const GameLayerBattle* battle = current::battle(); // only a battle counts its characters
    // Outside a battle only obstacles are tested, and byOccupancy has no effect.
    const bool empty =
        battle ? battle->getMapPosHelper()->isActiveEmptyPos(cell, data.byOccupancy) : GameHelper::isActivePos(cell);
    return empty && !data.excluded[cell];
}

MapPosFinderResult findEmptyPosWithAngle(MapPos center, int distance, const MapPosFinderData& data, float angle)
{
    // The distance is measured along the angle and then snapped to a cell. At distance 1, 45
    // degrees reaches the diagonal neighbour, while 20 degrees reaches the one to the right.
    const MapPos cell = GameHelper::getMapPosWithMapPoint(current::map()->getBrickPosition(center) +
                                                          Vec2::polar(angle, distance * MapPos::cellSize));
    // The path check comes last, so no path is looked for to a cell that is already turned down.
    if (!isActiveEmptyPos(cell, data) || data.refuse(cell) ||
        (data.checkPath && !CheckPathExist::checkCommon(center, cell)))
        return {center, false};
    return {cell, true};
}

} // namespace

std::vector<Vec2> MultMapPosFinderResult::getResultPoints() const { return GameHelper::convertVecPosToVecPoint(cells); }

MapPosFinderResult MapPosFinder::createEmptyPos(MapPos center, int distance, const MapPosFinderData& data)
{
    const float span = data.maxAngle - data.minAngle;
    expect(span > 0);
    // A full circle gives 16 sectors and a quarter 4. At least one is kept for narrow spans, which
    // also keeps the step from dividing by zero.
    const int sectorCount = std::max(1, int(std::lround(span / sectorAngle)));
    const float step = span / sectorCount;
    for (const int sector : CommonHelper::createRandNumberSequence(sectorCount)) {
        const float angle = data.minAngle + step * (sector + RandUtil::randFloat(-1, 1) / 2);
        if (const MapPosFinderResult result = findEmptyPosWithAngle(center, distance, data, angle); result.found)
            return result;
    }
    return {center, false};
}

MapPosFinderResult MapPosFinder::createEmptyPos(MapPos center, MinMaxInt range, const MapPosFinderData& data)
{
    // A reversed range returns MapPos{}, which is no cell, and not the centre as other failures
    // do.
    if (!expect(range.min <= range.max))
        return {};
    // Each distance is tried once in random order, so near cells are not preferred. A range of 2
    // to 5 over a full circle makes at most 4 times 16 tries.
    for (const int further : CommonHelper::createRandNumberSequence(range.max - range.min + 1))
        if (const MapPosFinderResult result = createEmptyPos(center, range.min + further, data); result.found)
            return result;
    return {center, false};
}

MultMapPosFinderResult MapPosFinder::createMultEmptyPos(MapPos center, int count, MinMaxInt range,
                                                        MapPosFinderData data)
{
    // A grid without size would ignore every set, and cells already picked could be picked again.
    if (data.excluded.getRowCount() == 0)
        data.excluded = MapPosHelper::createEmptyMapPosGroup();

    std::vector<MapPos> cells;
    const float start = RandUtil::randFloat(0, 2 * pi);
    // Each attempt takes the next sector around the centre. For 5 cells a sector is 72 degrees,
    // attempt 5 returns to the first one, and the search gives up after 20.
    for (int attempt = 0; attempt < roundsAroundTheCenter * count && std::ssize(cells) < count; ++attempt) {
        const float sector = 2 * pi / count;
        data.minAngle = start + attempt % count * sector;
        data.maxAngle = data.minAngle + sector;
        if (const auto [cell, found] = createEmptyPos(center, range, data); found) {
            cells.push_back(cell);
            data.excluded.set(cell, true);
        }
    }
    // The list is repeated from its start: cells A and B become A, B, A, B, A for a count of 5.
    for (std::size_t repeated = 0; !cells.empty() && std::ssize(cells) < count; ++repeated)
        cells.push_back(cells[repeated]);
    return {std::move(cells), true};
}

MultMapPosFinderResult MapPosFinder::createMultEmptyPosNearPlayer(int count, MinMaxInt range, MapPosFinderData data)
{
    return createMultEmptyPos(current::mage()->getMapPos(), count, range, std::move(data));
}

MultMapPosFinderResult MapPosFinder::createMultEmptyPosAttackEnemy(int count, bool onEnemies, int maxDistance)
{
    // A set keeps one entry for enemies that share a cell.
    std::set<MapPos> enemyCells;
    if (onEnemies)
        for (BaseEnemy* enemy : GameHelper::getEnableHurtEnemies())
            if (enemy->getPosition().distance(current::mage()->getPosition()) <= maxDistance * MapPos::cellSize)
                enemyCells.insert(enemy->getMapPos());

    MultMapPosFinderResult result = createMultEmptyPosNearPlayer(
        count, {1, maxDistance}, {.refuse = [&](MapPos cell) { return enemyCells.contains(cell); }});
    if (!enemyCells.empty()) {
        result.cells.insert(result.cells.end(), enemyCells.begin(), enemyCells.end());
        // Enemy cells were appended last, so reversing brings them to the front. They come on top
        // of the count: 2 enemy cells and 3 free ones make 5.
        std::ranges::reverse(result.cells);
    }
    return result;
}
