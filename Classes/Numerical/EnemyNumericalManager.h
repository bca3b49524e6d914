#pragma once

// Rules of thumb for whoever balances the rooms: how long a room of a level should last, and how much money and
// damage a second the mage should gain in it. The game itself does not ask.
class EnemyNumericalManager {
public:
    static int computeGuankiaTime(int level);
    static float computeGuankiaMoneyIncrement(int level);
    static int computeGuankiaDPSIncrement(int level);
};
