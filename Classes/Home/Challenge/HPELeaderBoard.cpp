/*
 * Puts the endless leaderboard in a dialog and keeps a button below it that fits the player's
 * state. Without a nickname the button creates one; with a nickname it offers a change for
 * diamonds. When a name is accepted, the notice makes the dialog swap the button, add the diamond
 * counter if it is not there yet and upload the best score. The board renews its own row through
 * the same notice.
 */
#include "Classes/Home/Challenge/HPELeaderBoard.h"
#include "Classes/Common/DiamondButton.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/Challenge/DCCreateNameBoard.h"
#include "Classes/Home/Challenge/DCLeaderBoard.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "engine/node/Events.h"

namespace {

constexpr float buttonDrop = 200; // below the list

bool hasNickname() { return DayChallengeSer::getInstance()->getUsernameActive(); }

QzCommonButton* createNamingButton(Size size)
{
    return QzCommonButton::create(
        LanguageService::getText("创建昵称"), [] { make<DCCreateNameBoard>()->show(true, {}); },
        QzCommonButton::standardFontSize, size, QzCommonButton::YELLOW);
}

// Only a name that was accepted is paid for. This button is gone by then.
QzCommonButton* createRenamingButton(Size size)
{
    // If the adjustment leaves 1000 as it is, Brastow's edition asks 2000. The price is fixed when
    // the button is made, so the sum charged is the sum shown.
    const int price = ProxyDataMgr::getInstance()->adjustDiamondValue(1000) * (GameDefineData::isBrastow() ? 2 : 1);
    const auto pay = [price] { CommonData::getInstance()->minusDiamondValue(price, true); };
    DiamondButton* button = DiamondButton::create(
        LanguageService::getText("修改昵称"), price, [pay] { make<DCCreateNameBoard>()->show(false, pay); },
        VqCostDiamondMethod::Mission, size.width / QzCommonButton::standardSize.width);
    // The click only opens the name board. The diamonds are taken by pay, which that board runs as
    // its follow-up.
    button->setSubDiamondValueOnClick(false);
    return button;
}

} // namespace

HPELeaderBoard::HPELeaderBoard()
{
    addGrayLayer();
    m_view = add(make<DCLeaderBoardEndless>());
    checkShowDiamondUI();
    initCreateNameBtn();

    const Rect list = m_view->getLBContentRect();
    // The area that does not close the dialog is extended downward from the list to take in the
    // name button's place.
    createTouchEmptyToClose({list.minX(), list.minY() - buttonDrop, list.size.width, list.size.height + buttonDrop},
                            {this, [this] { setVisible(false); }});
    notices::observe(this, GameEvent::USER_NAME_CHANGED, [this] { onNewNameCreated(); });
}

void HPELeaderBoard::initCreateNameBtn()
{
    Size size = QzCommonButton::standardSize;
    if (!LanguageService::getInstance()->isChinese())
        size.width += 400;
    const Rect list = m_view->getLBContentRect();
    m_nameButton =
        m_childCreator.checkCreateMenu()->add(hasNickname() ? createRenamingButton(size) : createNamingButton(size),
                                              {.at = {list.midX(), list.minY() - buttonDrop}});
}

bool HPELeaderBoard::checkShowDiamondUI()
{
    // The flag keeps the counter from being added twice, since this runs again after every change
    // of name.
    if (!m_hasDiamondUI && hasNickname()) {
        addDiamondUI(false);
        m_hasDiamondUI = true;
    }
    return m_hasDiamondUI;
}

void HPELeaderBoard::onNewNameCreated()
{
    // The name is already stored when the notice arrives, so the new button is chosen by the new
    // state: after a first name it is the one for renaming.
    m_nameButton->removeSelf();
    initCreateNameBtn();
    checkShowDiamondUI();
    GlobalHelper::uploadMaxScoreToServer();
}
