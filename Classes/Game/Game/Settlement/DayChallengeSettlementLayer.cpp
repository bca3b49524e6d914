#include "Classes/Game/Game/Settlement/DayChallengeSettlementLayer.h"

DayChallengeSettlementLayer::DayChallengeSettlementLayer() : SettlementLayerBase("挑战结束") {}
