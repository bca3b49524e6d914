#pragma once
#include "Classes/Game/Main/GameModeFeatureBase.h"
#include "engine/core/Object.h"
#include <memory>

// Keeps the five modes and knows which one is played. They read their online values once, so nobody asks before the
// platform has started.
class GameModeFeatureMgr : public Object {
public:
    static GameModeFeatureBase* getCurrentGameModeFeature(); // null for a game type that does not exist
    static int getBagSlotCount() { return getCurrentGameModeFeature()->getPlayerBagInfo().getSkillCount(); }
    GameModeFeatureMgr();
    ~GameModeFeatureMgr() override;

private:
    struct Modes;
    std::unique_ptr<Modes> m_modes;
};
