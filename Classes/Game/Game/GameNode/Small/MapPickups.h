#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/BaseSprite.h"

// What lies on the map and acts once when the mage walks onto it.

// The heart in the bar. It heals; who is at full HP gains maximum HP instead.
class BarBonusHeart : public BaseNode {
public:
    void show(int heal, int raise, Vec2 point);
};

// A heart that a killed enemy has dropped.
class BonusHeart : public BaseNode {
public:
    void show(int heal, Vec2 point, float scale);
};

// A bottle that heals a fixed amount. Add it to the map, then make its trigger.
class BloodBottle : public BaseSprite {
public:
    BloodBottle();
    void createTrigger();

private:
    void addHP();
};

// The spell book that a new rank drops. It cannot be taken while it is still appearing.
class GamePassSkillCard : public BaseNode {
public:
    GamePassSkillCard* show(Vec2 point, Function<void()> onOpen);
};
