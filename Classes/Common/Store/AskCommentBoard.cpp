/*
 * Offers a reward for a rating and records either button as the answer. Declining just leaves;
 * rating opens the store's page and waits for the game to return to the foreground. That return
 * closes this board and passes the reward on to a DiamondCompensationBoard. The return alone
 * counts: whether a rating was written is not asked.
 */
#include "Classes/Common/Store/AskCommentBoard.h"
#include "Classes/Main/DiamondCompensationBoard.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "engine/node/Events.h"

namespace {

constexpr float secondsToStore = 1; // until its page is up, a second tap would decline the gift

// Serves both the offer and the payment, so the two follow the same adjustment.
int getReward() { return ProxyDataMgr::getInstance()->adjustDiamondValue(200); }

void noteAnswered() { LocalDataSer::getInstance()->setValue(LocalDataType::sentToRate, 1); }

} // namespace

AskCommentBoard::AskCommentBoard()
{
    initWithTitle(LanguageService::getText("评价游戏"), false);
    createDiamondGroup(getReward(), 120);
    const auto decline = [this] {
        noteAnswered();
        runLeave();
    };
    m_childCreator.createTextButton(LanguageService::getText("下次吧"), decline, m_center + Vec2(-230, -230),
                                    QzCommonButton::RED);
    m_childCreator.createTextButton(
        LanguageService::getText("去评论"), [this] { rate(); }, m_center + Vec2(230, -230), QzCommonButton::GREEN);
    BackKeyHelper::getInstance()->push(this, leaveAtOnce());
}

void AskCommentBoard::rate()
{
    // Noted before the store opens, so the answer stands even if the game is closed while the
    // player is away.
    noteAnswered();
    notices::forget(this); // a second press earns no second reward
    notices::observe(this, GameEvent::ENTER_FORGROUND, [this] { thank(); });
    PlatformHelper::getInstance()->comment();
    disableAnyTouch(secondsToStore);
}

void AskCommentBoard::thank()
{
    // The observer goes first, so that another return to the foreground cannot thank the player
    // twice.
    notices::forget(this);
    runLeave();
    make<DiamondCompensationBoard>()->show(LanguageService::getText("评价游戏"),
                                           LanguageService::getText("为表谢意，请收下这份礼物吧"), getReward(),
                                           VqGetDiamondMethod::Comment);
}
