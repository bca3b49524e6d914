#pragma once
#include "Classes/Game/Room/GameLayerBattleBase.h"

// The entrance hall of the dessert building, where every run begins.
class GameLayerLobby : public GameLayerBattleBase {};
