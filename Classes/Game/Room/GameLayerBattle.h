#pragma once
#include "Classes/Game/Room/GameLayerBattleBase.h"

// A room with enemies: a normal, an elite or a boss room. Passing it saves the run, or wins it.
class GameLayerBattle : public GameLayerBattleBase {
    void onRoomPassed() override;
};
