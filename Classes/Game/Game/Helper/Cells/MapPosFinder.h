#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"

// Distances in cells, both ends included.
struct MinMaxInt {
    int min = 0;
    int max = 0;
};

// What a cell must be like to count as free, beyond having no obstacle on it.
struct MapPosFinderData {
    bool checkPath = false;             // one can walk there from the centre
    bool byOccupancy = false;           // no character stands on it
    CellFlags excluded = {};            // may be empty
    Function<bool(MapPos)> refuse = {}; // may be empty
    float minAngle = 0;                 // the headings to look in
    float maxAngle = 2 * pi;
};

struct MapPosFinderResult {
    MapPos cell; // the centre when none was found
    bool found = false;
};

struct MultMapPosFinderResult {
    std::vector<MapPos> cells;
    bool complete = false;

    std::vector<Vec2> getResultPoints() const; // the middles of the cells
};

// Picks free cells of a battle room at some distance from a centre, in random directions: where an enemy lands or
// breeds, where a rune appears, where an area skill strikes.
struct MapPosFinder {
    static MapPosFinderResult createEmptyPos(MapPos center, int distance, const MapPosFinderData& data = {});
    static MapPosFinderResult createEmptyPos(MapPos center, MinMaxInt range, const MapPosFinderData& data = {});

    // That many, spread all around. When there are too few they repeat; when there is none the list is empty.
    static MultMapPosFinderResult createMultEmptyPos(MapPos center, int count, MinMaxInt range,
                                                     MapPosFinderData data = {});
    static MultMapPosFinderResult createMultEmptyPosNearPlayer(int count, MinMaxInt range, MapPosFinderData data = {});
    // First the cells of the enemies near the mage that can be hurt, if asked for; then `count` free ones.
    static MultMapPosFinderResult createMultEmptyPosAttackEnemy(int count, bool onEnemies, int maxDistance);
};
