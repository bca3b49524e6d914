#pragma once
#include "Classes/Service/Types/SkillAttribute.h"
#include "engine/core/Function.h"

class BaseEnemy;
class PlayerBullet;

// One kind of homing missile. A missile skill puts it into the room's data, and the mage fires it in its own rhythm.
struct PlayerAttributeInfo {
    SkillAttribute attribute = SkillAttribute::none; // of its sound and its tail
    int bulletId = 0;
    int hurt = 0;
    int count = 0; // of one volley, each with its own target
    Function<void(PlayerBullet*, BaseEnemy*)> onBulletHitEnemy = {};
    Function<void(PlayerBullet*)> onBulletCreated = {};
};
