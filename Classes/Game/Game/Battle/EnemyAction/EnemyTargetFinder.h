#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"
#include <vector>

class BaseEnemy;

// Answers every "which enemy?" of the mage's shots, skills, orbs and elves; the battle room has one.
// It knows only enemies that can be shot and have begun to act, and bosses from the start.
// With `includeUnhurtable` it also names those that can be seen, but not hurt right now. Null or empty: there is none.
class EnemyTargetFinder : public Object {
public:
    using Enemies = std::vector<BaseEnemy*>;
    using Filter = Function<bool(BaseEnemy*)>; // true LEAVES THE ENEMY OUT

    Enemies getEnemies(bool includeUnhurtable) const;

    // Measured to the body's centre, or to the point on the ground under it.
    BaseEnemy* getNearestEnemy(Vec2 point, bool includeUnhurtable, const Filter& leaveOut, float maxDistance,
                               bool useShadowPoint) const;
    BaseEnemy* getNearestBossEnemy(Vec2 point, bool includeUnhurtable, const Filter& leaveOut = {}) const;
    BaseEnemy* getSkillDefaultAttackEnemy(bool includeUnhurtable,
                                          const Filter& leaveOut = {}) const; // a near boss first
    BaseEnemy* getMainBulletTargetEnemy() const; // the nearest in the line of fire, else the nearest
    // For the sheep spell: the strongest kind that can be changed.
    BaseEnemy* getBianxingshuTargetEnemy(const Filter& leaveOut = {}) const;
    BaseEnemy* getMinHPEnemy(bool includeUnhurtable) const; // the weakest kind, whatever HP it has left
    BaseEnemy* getRandEnemy(bool includeUnhurtable) const;
    BaseEnemy* getAttributeTargetEnemy(BaseEnemy*) const { return nullptr; } // elements prefer no enemy

    // All different, unless there are too few and `fillUp` repeats some.
    Enemies getRandEnemys(int count, bool fillUp, bool includeUnhurtable) const;
    Enemies getNearEnemys(Vec2 point, int radius, const Filter& leaveOut, bool includeUnhurtable) const;
    Enemies getNearEnemys(Vec2 point, int radius, BaseEnemy* leaveOut, bool includeUnhurtable) const;
    Enemies getNearEnemysWithinScreen(int count, bool includeUnhurtable) const; // a near boss first, then the nearest
};

bool compareEnemyDistance(BaseEnemy* a, BaseEnemy* b); // a is nearer to the mage
