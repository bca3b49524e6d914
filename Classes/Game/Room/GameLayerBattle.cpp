#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Service/LocalDataSer.h"

namespace {

// The very first run is a short one: its first boss ends it.
bool winsTheRun(CommonData& game)
{
    return game.getRoom().isQueenBoss() || (game.getRoom().isBoss() && game.isNormalGame() &&
                                            LocalDataSer::getInstance()->getValue(LocalDataType::firstRun));
}

} // namespace

void GameLayerBattle::onRoomPassed()
{
    GameRoot* root = GameRoot::getInstance();
    CommonData& game = *CommonData::getInstance();
    if (winsTheRun(game)) {
        game.setPassAllGuankia(true);
        return root->passFinalGame();
    }
    // The room that a run is resumed in was cleared and saved before.
    if (!game.getRecoverGuankia() && game.getTurnGuankiaIndex() > 1) {
        root->getGameProgressDataManager()->recordGameProgress();
        DiamondCompensation::recordUnrewardedDiamondForScore();
    }
    GameLayerBattleBase::onRoomPassed();
}
