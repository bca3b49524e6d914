/*
 * Gives each elf a place around the mage, as an offset from him. A timer compares the arc that
 * suits his cell with the current one, and new random places are dealt only when it differs, so
 * the elves keep theirs while he stays in one zone.
 */
#include "Classes/Game/Game/Battle/FollowingElf/ElfFollowAreaMgr.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

// In a row of 10 cells, 0 and 1 belong to the lower edge, 8 and 9 to the upper.
constexpr int edgeCells = 2;
constexpr float checkInterval = 0.1f;
constexpr float nearest = 100;
constexpr float farthest = 300;
constexpr float sliceShare = 0.75f; // the rest of its slice keeps an elf apart from the next

// 0 at the lower end, 2 at the upper, 1 between.
int bandOf(int index, int count) { return index < edgeCells ? 0 : index >= count - edgeCells ? 2 : 1; }

} // namespace

// The size is clamped here because the check in the body comes too late for the vector.
ElfFollowAreaMgr::ElfFollowAreaMgr(int elfCount) : m_offsets(std::size_t(std::max(elfCount, 0)))
{
    expect(elfCount >= 1);
    // The starting arc has no span and so equals none in the table; this first call therefore
    // always deals places.
    checkPlayerArea();
    every(checkInterval, "checkArea", [this] { checkPlayerArea(); });
}

ElfFollowAreaMgr::Arc ElfFollowAreaMgr::getArc(MapPos cell, int rows, int columns)
{
    constexpr float right = 0, up = pi / 2, left = pi, down = 3 * pi / 2;
    constexpr float quarter = pi / 2, half = pi, whole = 2 * pi;
    // Angles grow from right through up to left. In the bottom right corner the bands are 0 and 2,
    // which gives the quarter from up to left, away from both walls.
    static constexpr Arc arcs[3][3] = {
        {{right, quarter}, {right, half}, {up, quarter}}, // along the bottom
        {{down, half}, {right, whole}, {up, half}},
        {{down, quarter}, {left, half}, {left, quarter}}, // along the top
    };
    if (cell.row >= 0 && cell.row < rows && cell.column >= 0 && cell.column < columns)
        return arcs[bandOf(cell.row, rows)][bandOf(cell.column, columns)];
    LogUtil::log("##没找到区域");
    return arcs[0][0];
}

Vec2 ElfFollowAreaMgr::getElfFollowingOffsetPoint(int index) const
{
    return expect(index >= 0 && index < int(m_offsets.size())) ? m_offsets[index] : Vec2();
}

void ElfFollowAreaMgr::checkPlayerArea()
{
    const GameMap* map = current::map();
    const Arc arc = getArc(current::mage()->getMapPos(), map->getRowCount(), map->getColumnCount());
    if (std::exchange(m_arc, arc) != arc)
        refreshElfOffsetPoints();
}

void ElfFollowAreaMgr::refreshElfOffsetPoints()
{
    const float slice = m_arc.span / float(m_offsets.size());
    // Four elves on a half circle get slices of 45 degrees and use 33.75 of each. Elf 1 lands
    // between about 48 and 75 degrees and elf 2 starts at about 93, so at least 18 degrees lie
    // between them. A single elf has no neighbour and uses its whole slice.
    const float jitter = m_offsets.size() > 1 ? sliceShare * slice : slice;
    for (std::size_t elf = 0; elf < m_offsets.size(); ++elf) {
        const float angle = m_arc.start + float(elf) * slice + RandUtil::randFloat(0.1f, 0.9f) * jitter;
        m_offsets[elf] = Vec2::polar(angle, RandUtil::randFloat(nearest, farthest));
    }
}
