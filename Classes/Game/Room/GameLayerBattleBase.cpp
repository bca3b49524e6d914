#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Main/SceneType.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Util/QzStringUtil.h"

bool GameLayerBattleBase::init()
{
    CommonData* game = CommonData::getInstance();
    if (!GuankiaInfoSer::getInstance()->getGuankiaInfo(game->getRoom().id))
        return false;

    addHatBackground();
    createTitle(LanguageService::getText(getRoomName()), screen::bandPoint(0, 1800));
    if (game->getGuankiaType() != GuankiaType::lobby) {
        const std::string floor =
            QzStringUtil::format(LanguageService::getText("第%d层").c_str(), game->getTurnGuankiaIndex() + 1);
        m_childCreator.createChildLabel(floor, 120, true, screen::bandPoint(0, 1300));
    }
    addWayOut("继续", {this, &GameLayerBattleBase::onRoomPassed}, 700, QzCommonButton::GREEN);
    addWayOut(
        "首页", [] { GameRoot::getInstance()->gotoScene(SceneType::home); }, 480, QzCommonButton::RED);
    return true;
}

void GameLayerBattleBase::addWayOut(const char* text, Function<void()> go, float y, QzCommonButton::ButtonType type)
{
    const auto goOnce = [this, go] {
        m_childCreator.checkCreateMenu()->setEnabled(false);
        go();
    };
    m_childCreator.createTextButton(LanguageService::getText(text), goOnce, screen::bandPoint(0, y), type);
}

std::string GameLayerBattleBase::getRoomName() const
{
    return GlobalHelper::getGuankiaTypeName(CommonData::getInstance()->getGuankiaType());
}

void GameLayerBattleBase::onRoomPassed()
{
    GameRoot::getInstance()->passGame(CommonData::getInstance()->getRoom().nextTypes[0]);
}
