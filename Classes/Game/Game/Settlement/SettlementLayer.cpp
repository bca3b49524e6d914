#include "Classes/Game/Game/Settlement/SettlementLayer.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Service/LocalDataSer.h"

SettlementLayer::SettlementLayer()
    : SettlementLayerBase(CommonData::getInstance()->getPassAllGuankia() ? "胜利" : "失败")
{
    GameRoot::getInstance()->getGameProgressDataManager()->clearGameProgress();
    if (CommonData::getInstance()->getPassAllGuankia())
        LocalDataSer::getInstance()->setValue(LocalDataType::firstRun, 0);
}
