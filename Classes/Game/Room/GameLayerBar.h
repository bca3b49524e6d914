#pragma once
#include "Classes/Game/Room/GameLayerBattleBase.h"

// The rabbit's bar: a room without enemies, to rest and to shop in.
class GameLayerBar : public GameLayerBattleBase {};
