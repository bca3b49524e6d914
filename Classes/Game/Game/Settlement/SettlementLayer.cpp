#include "Classes/Game/Game/Settlement/SettlementLayer.h"
#include "Classes/Game/Main/CommonData.h"

SettlementLayer::SettlementLayer()
    : SettlementLayerBase(CommonData::getInstance()->getPassAllGuankia() ? "胜利" : "失败")
{
}
