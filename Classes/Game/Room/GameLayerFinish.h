#pragma once
#include "Classes/Game/Room/GameLayerBattleBase.h"

// The empty room at the very top, with one large word on its floor. No door of the shipped modes leads there.
class GameLayerFinish : public GameLayerBattleBase {
public:
    bool init() override;
};

// A bare room to rest in. No type of room builds it: the bar has taken its place.
class GameLayerBonfire : public GameLayerBattleBase {};
