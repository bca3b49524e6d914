#pragma once

// What the mage brings into a run: the start values, the cloak and the gemstones. It writes them into PlayerDataRe,
// and keeps nothing itself.
class PlayerBaseData {
public:
    static void resetDataOnNewGame();
    static void setDataFromCurrentPlayerSkin();
    static void setDataFromGemstone();

    static int getBaseHPCount(); // the maximum
    static int getCurrentHPCount();
    static int getBaseArmorCount();
};

// HP and armour as whole numbers. These write without any check: PlayerData has the rules.
// Each "add" answers the new count.
int _getBaseHPCount();
void _setBaseHPCount(int count);
int _addBaseHPCount(int count);
int _getCurrentHPCount();
void _setCurrentHPCount(int count);
int _addCurrentHPCount(int count);
int _getBaseArmorCount(); // of the run
int _addBaseArmorCount(int count);
int _getFullArmorCount(); // of this room
void _setFullArmorCount(int count);
int _addFullArmorCount(int count);
int _getCurrentArmorCount();
void _setCurrentArmorCount(int count);
int _addCurrentArmorCount(int count);
