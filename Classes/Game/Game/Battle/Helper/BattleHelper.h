#pragma once
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"

class BaseEnemy;
class BaseSprite;
struct BulletConfig;
struct EnemyBarrageConfig;
struct EnemyLoopConfig;
struct GameSkillIceInfo;
struct MapPos;

// The rules of a battle that belong to no entity: what a death leaves behind, how things are thrown, and what the
// run's curses do to the enemies. It keeps nothing; rooms, enemies and skills call it. Points are on the map.
class BattleHelper {
public:
    // Calls `hurt` for each enemy that can be hurt and whose shadow lies within the radius.
    static void hurtAreaEnemys(Vec2 point, float radius, const Function<void(BaseEnemy*)>& hurt,
                               BaseEnemy* leaveOut = nullptr);
    static float computeEnemyTargetAngle(Vec2 from, float bulletVelocity, BaseEnemy* enemy); // leads a moving one

    static void dealWithEnemyDeadTrigger(BaseEnemy* enemy); // its split, its last barrage, its dead loop
    static void splitEnemies(int enemyId, int count, const MapPos& cell);
    static void checkDropHPOnEnemyDead(BaseEnemy* enemy);
    static void checkDropBloodBottle(float chance, Vec2 point);

    static void adjustHurtPlayerHP(int& hurt); // by the mode and how far the run has come
    static void onPlayerArmorLose();           // sets off the armour skills, one a frame

    static void createIceArrowAndShoot(Vec2 from, float angle, const GameSkillIceInfo& info, int reflections);
    // Flies a sprite that is in the room straight to the wall, and off it as often as asked.
    // `onEnd` is given the end of the way, in the space of the sprite's parent.
    static void shootObject(BaseSprite* sprite, float angle, float speed, Function<void(Vec2)> onEnd,
                            bool obstaclesBlock, bool removeAtEnd, int reflections);
    static void runCountActions(int count, const Function<void()>& function, float delay);

    // The curses. Each changes its number in place, and leaves it alone while no curse is held.
    // `factor` is how much of the curse applies.
    static void adjustEnemyBulletScale(float& scale);
    static void adjustEnemyBulletVelocity(float& velocity, float factor);
    static void adjustEnemyActionTime(const BaseEnemy* enemy, const EnemyLoopConfig* step, float& seconds);
    static void adjustEnemyLoopFrequence(float& interval, float factor);
    static void adjustEnemyMoveVelocity(float& velocity, float factor);
    static void adjustEnemyParaBulletScatter(const BulletConfig* bullet, int& count, float& angleStep);
    static void adjustBarrageNumber(const EnemyBarrageConfig* barrage, int& waves);
    static void adjustEnemyBulletID(int& bulletId);
};
