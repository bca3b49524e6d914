/*
 * Asks for confirmation and, on agreement, wipes the run and goes to the home scene. Only the
 * leaving button gets a callback; cancel is given a null one.
 */
#include "Classes/Game/Game/GameNode/Dialog/QuitGameTipsDialog.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Main/SceneType.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/LanguageService.h"
#include "engine/data/Store.h"

void QuitGameTipsDialog::show()
{
    const auto text = LanguageService::getText;
    BaseTipsDialog::show(text("提示"), text("退出游戏后进度会消失") + '\n' + text("是否退出"), text("取消"),
                         text("退出"), nullptr, {this, &QuitGameTipsDialog::onSureCallback});
    BackKeyHelper::getInstance()->push(this, leaveAtOnce()); // or the key would close the pause page below
}

void QuitGameTipsDialog::onSureCallback()
{
    BwEventMgr::getInstance()->eventGuankiaGiveup();
    {
        // The record and the progress are removed in one store transaction. The inner block ends
        // it before the scene changes.
        const store::Transaction allOrNothing;
        DiamondCompensation::removeRecord();
        GameRoot::getInstance()->getGameProgressDataManager()->clearGameProgress();
    }
    AppRoot::getInstance()->gotoScene(SceneType::home);
}
