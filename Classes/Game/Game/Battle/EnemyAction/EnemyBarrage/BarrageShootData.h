#pragma once

class CharacterEntity;
class GameEntity;

// What a bullet's motion needs to know beyond angle and speed. The shooter makes one on the stack and
// BarrageManager::shootBullet reads it at once, so whatever is needed later must be copied out of it.
struct BarrageShootData {
    virtual ~BarrageShootData() = default;

    int barrageId = -1; // of a straight enemy bullet
};

// Straight paths are traced from the middle of the shooter's cell, since a muzzle may reach into a wall.
struct BarrageStraightData : BarrageShootData {
    BarrageStraightData(int id, GameEntity* shooter) : shooter(shooter) { barrageId = id; }

    GameEntity* shooter;
};

struct BarrageFollowData : BarrageShootData {
    BarrageFollowData(CharacterEntity* target, float followTime, float turnRate)
        : target(target), followTime(followTime), turnRate(turnRate)
    {
    }

    CharacterEntity* target; // null: the bullet flies straight
    float followTime;        // seconds
    float turnRate;          // half turns a second
};

struct BarrageSPathData : BarrageShootData {
    BarrageSPathData(bool mirror, int halfWaveLength, int amplitude, float halfWaveTime)
        : mirror(mirror), halfWaveLength(halfWaveLength), amplitude(amplitude), halfWaveTime(halfWaveTime)
    {
    }

    bool mirror; // bends to the other side first
    int halfWaveLength;
    int amplitude;
    float halfWaveTime;
};
