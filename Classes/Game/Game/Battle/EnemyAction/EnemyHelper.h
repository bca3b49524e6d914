#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "engine/math/Vec2.h"

class BaseEnemy;
class Sprite;

// What all jumps share: lifting an enemy off the map, and setting it down again. And the marks of whatever comes down.
struct EnemyHelper {
    static void enemyFromGroundToAir(BaseEnemy* enemy, bool disablePhysics);
    static void enemyFromAirToGround(BaseEnemy* enemy, MapPos cell, bool recoverPhysics); // one beaten in the air dies

    static void showLandingMark(const BaseEnemy* enemy, Vec2 point, float seconds);
    static Sprite* showBlastMark(Vec2 point, float radius); // the ring that a blast will fill; whoever asks removes it
    static void thud(float shakeAngle);                     // of a heavy landing
};
