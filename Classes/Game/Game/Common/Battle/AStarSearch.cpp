#include "Classes/Game/Game/Common/Battle/AStarSearch.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <array>
#include <cstdlib>
#include <queue>

namespace {

// A cell that the search has come to, and by which way.
struct AStarStep {
    MapPos cell;
    int cost;   // moves from the start
    int parent; // its place among all steps; the start has none
};

// A step that waits for its turn. The lowest score goes first, and of equal ones the newest.
struct OpenStep {
    int score;
    int place;

    bool operator<(const OpenStep& other) const
    {
        return score != other.score ? score > other.score : place < other.place;
    }
};

std::vector<MapPos> pathTo(const std::vector<AStarStep>& steps, int place)
{
    std::vector<MapPos> path;
    for (; place >= 0; place = steps[place].parent)
        path.push_back(steps[place].cell);
    std::ranges::reverse(path);
    return path;
}

} // namespace

std::vector<MapPos> AStarSearch::startSearch(const CellFlags& blocked, MapPos from, MapPos to, DirOrderType order,
                                             const Function<bool(MapPos)>& refuse)
{
    std::array directions = std::to_array(neighbourSteps);
    if (order == DirOrderType::reversed)
        std::ranges::reverse(directions);

    std::vector<AStarStep> steps = {{from, 0, -1}};
    CellGrid<int> bestCosts(blocked.getRowCount(), blocked.getColumnCount()); // 0: not reached yet
    std::priority_queue<OpenStep> open;
    open.push({0, 0});

    while (!open.empty()) {
        const int place = open.top().place;
        open.pop();
        const AStarStep step = steps[place];
        if (step.cell == to)
            return pathTo(steps, place);
        if (step.cost > bestCosts[step.cell])
            continue; // a shorter way has overtaken it

        if (order == DirOrderType::shuffled)
            RandUtil::shuffle(directions);
        for (const MapPos direction : directions) {
            const MapPos cell = step.cell + direction;
            const int cost = step.cost + 1;
            if (!blocked.contains(cell) || blocked[cell] || cell == from || refuse(cell) ||
                (bestCosts[cell] > 0 && bestCosts[cell] <= cost))
                continue;
            bestCosts.set(cell, cost);
            open.push({cost + computeHValueFromPosToPos(cell, to), int(steps.size())});
            steps.push_back({cell, cost, place});
        }
    }
    return {};
}

int AStarSearch::computeHValueFromPosToPos(MapPos a, MapPos b)
{
    return std::abs(a.row - b.row) + std::abs(a.column - b.column);
}

bool CheckPathExist::check(const CellFlags& blocked, MapPos from, MapPos to)
{
    return !AStarSearch::startSearch(blocked, from, to).empty();
}

bool CheckPathExist::checkCommon(MapPos from, MapPos to)
{
    return check(current::mageRoom()->getMapObstaclePos(), from, to);
}
