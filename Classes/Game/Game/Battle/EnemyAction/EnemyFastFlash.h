#pragma once
#include "Classes/Base/BaseNode.h"

class BaseEnemy;

// The warning before an enemy bursts: it flashes in the colour of danger several times a second.
class EnemyFastFlash : public BaseNode {
public:
    static void show(BaseEnemy* enemy, float seconds);
};
