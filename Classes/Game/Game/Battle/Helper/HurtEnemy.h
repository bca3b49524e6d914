#pragma once
#include "Classes/Service/Types/RepelType.h"
#include "engine/core/Function.h"
#include "engine/math/Vec2.h"

class BaseEnemy;

enum class HurtEnemyType : int { normal = 0, poison = 1, fire = 2, critical = 3, oneKill = 4 };

// One hit on an enemy. Name what matters: {.hurt = 40, .repelType = RepelType::normal}.
struct HurtEnemyInfo {
    int hurt = 0;                                   // before the mage's bonuses; 0 or less is no hit
    HurtEnemyType hurtType = HurtEnemyType::normal; // the ticks of poison and fire get no bonuses
    RepelType repelType = RepelType::none;
    Function<void(BaseEnemy*)> onHitEnemy = {}; // after the loss of HP, also on a kill
    bool showLight = true;                      // the flash and the crumbs
    bool playSound = true;
};

// The one rule by which the mage's side hurts an enemy: sound, number, loss of HP, knock-back or death, flash.
// Bullets, skills, orbs, elves and statuses all come here.
class HurtEnemy {
public:
    // They answer whether the enemy took the hit. One that has not begun to act takes it without loss.
    static bool hurtEnemyWithAngle(BaseEnemy* enemy, const HurtEnemyInfo& info, float angle);
    static bool hurtEnemyWithContactPoint(BaseEnemy* enemy, const HurtEnemyInfo& info, Vec2 contact); // on the map
};
