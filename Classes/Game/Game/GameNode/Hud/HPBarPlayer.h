#pragma once
#include "Classes/Game/Game/GameNode/Hud/HPBarBase.h"

// The bars over the mage, with a line for every hundred points. Each is made for the full value of that moment: the
// mage makes a new one when that changes.
class HPBarPlayerHP : public HPBarBase {
public:
    HPBarPlayerHP();
};

class HPBarPlayerArmor : public HPBarBase {
public:
    HPBarPlayerArmor();

    // Fills the bar, not the mage's armour.
    void startAutoIncreaseHp(float interval, int amount);
    void stopAutoIncreaseHp();
};
