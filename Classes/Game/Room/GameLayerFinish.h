#pragma once
#include "Classes/Game/Room/GameLayerBattleBase.h"

// The empty room at the very top. No door of the shipped modes leads there.
class GameLayerFinish : public GameLayerBattleBase {};
