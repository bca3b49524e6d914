#pragma once
#include "Classes/Service/Types/RepelType.h"

class BaseEnemy;

// Knock-back. The hurt rule pushes an enemy along the hit's angle: a living one slides a short way and stands
// still meanwhile, a dying one slides for as long as it dies and glances off walls.
class EnemyRepelHelper {
public:
    static float computeRepelRatio(RepelType type, int strength);

    static void normalRepel(BaseEnemy* enemy, RepelType type, float angle);
    static void laserRepel(BaseEnemy* enemy, RepelType type, float angle, float seconds); // no other moves it meanwhile
    static void repelWithDuration(BaseEnemy* enemy, RepelType type, float angle, float seconds);
    static void deadRepel(BaseEnemy* enemy, RepelType type, float angle, float seconds);
};
