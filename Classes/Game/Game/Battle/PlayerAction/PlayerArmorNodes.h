#pragma once
#include "Classes/Base/BaseNode.h"

// Unseen nodes that give or take armour for as long as a battle lasts. Skills and artifacts make them;
// show() hangs each where it belongs, and it goes with the room.

// A fifth of the full armour drips away every five seconds.
class PlayerAutoLoseArmor : public BaseNode {
public:
    void show();

private:
    void updateLoseArmor();

    int m_amount = 0;
};

// Armour grows back quietly.
class PlayerAutoRecoverArmor : public BaseNode {
public:
    void show(float interval, int amount);

private:
    void updateRecover();

    int m_amount = 0;
};

// Armour comes back in portions, each with a number over the mage.
class PlayerHuifuhujia : public BaseNode {
public:
    void show(int amount, float interval);

private:
    void updateRecoverArmor();

    int m_amount = 0;
};

// Armour comes back by walking.
class PlayerSkillYidonghujia : public BaseNode {
public:
    void show(float seconds, int amount); // of walking at the base speed
    void update(float dt) override;

private:
    void recoverArmor();

    float m_threshold = 0;
    float m_walked = 0;
    int m_amount = 0;
};

void giveArmorWithHint(int amount, bool tips = false); // the number rises over the mage; `tips`: the bar flashes too
