#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// A spike that springs from the ground and sinks again. It hurts only when its skill says so.
class PoisonThorn : public BaseNode {
public:
    explicit PoisonThorn(const GameSkillPoisonInfo& info);

    void runAppearAction();
    void runDisappearAction();
    void checkHurtEnemy(); // hits and poisons all around it

private:
    GameSkillPoisonInfo m_info;
    Node* m_stock; // the patch at its foot
    Node* m_thorn;
};

// Puts the objects of skills on the map.
struct SkillCreator {
    static PoisonThorn* createPoisonThorn(const GameSkillPoisonInfo& info, Vec2 point, float scale); // lives 1.5 s
};
