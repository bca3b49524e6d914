#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Main/DiamondCompensation.h"

void GameLayerBattle::onRoomPassed()
{
    GameRoot* root = GameRoot::getInstance();
    if (root->isQueenBossGuankia()) {
        CommonData::getInstance()->setPassAllGuankia(true);
        root->getGameProgressDataManager()->clearGameProgress();
        return root->passFinalGame();
    }
    if (CommonData::getInstance()->getTurnGuankiaIndex() > 1) {
        root->getGameProgressDataManager()->recordGameProgress();
        DiamondCompensation::recordUnrewardedDiamondForScore();
    }
    GameLayerBattleBase::onRoomPassed();
}
