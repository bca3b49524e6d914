#pragma once

class BaseEnemy;

// Picks a random direction in which an enemy has room to move. Wanderers and rushes take theirs from it.
struct FindRandMoveAngleForEnemy {
    enum class AngleType {
        any, // along an axis only when all else is blocked
        axes,
        diagonals,
    };
    static constexpr float boxedIn = 10000000; // when no direction is free; callers use it like any other angle

    static float find(const BaseEnemy* enemy, float checkLength, AngleType type);
    // The same, but it begins with that try, counted from 1, and makes the earlier ones last.
    static float findWithTimes(const BaseEnemy* enemy, float checkLength, AngleType type, int firstTry);
};
