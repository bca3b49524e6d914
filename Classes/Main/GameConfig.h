#pragma once
#include "engine/core/Object.h"

// The points that a run scores for each floor, coin, artifact, and room left at full HP or unharmed.
struct SetttleScoreMult {
    int layer = 0;
    int coin = 0;
    int artifact = 0;
    int fullHP = 0;
    int notInjured = 0;
};

// The settings of "game_config.xml", read while the game loads.
class GameConfig : public Object {
public:
    static GameConfig* getInstance() { return service<GameConfig>(); }

    void load(); // a missing key is logged and counts 0

    const SetttleScoreMult& getSetttleScoreMult() const { return m_scoreMult; }

private:
    SetttleScoreMult m_scoreMult;
};
