/*
 * Offers a random number of coins for watching a video. Accepting leads through watchVideo to
 * giveCoins, which pays and closes; the decline button and the back key share one function that
 * only closes. Leaving reaches onLeft, which hands m_coinsGiven to the result function through
 * reportResult. The destructor calls reportResult as well.
 */
#include "Classes/Game/Game/GameNode/Dialog/WatchVideoToGetGameCoin.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/Helper/CollectCoinAction.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/RandUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"

namespace {

constexpr int leastCoins = 10;
constexpr int mostCoins = 30;

// A point on the screen's vertical middle line, measured downward: a larger distance lies lower on
// the page.
Vec2 belowTop(float distance) { return {screen::center().x, screen::designTop() - distance}; }

} // namespace

WatchVideoToGetGameCoin::WatchVideoToGetGameCoin()
{
    const bool xmas = GameDefineData::s_xmas;
    addGrayLayer();
    createTitle(LanguageService::getText(xmas ? "你遇到了圣诞树" : "你遇到了猫头鹰"), belowTop(217));
    add(BaseSkeletonAnimation::create("owl"), {.at = belowTop(xmas ? 800 : 880), .scale = xmas ? 1 : 1.5f})
        ->setHiddenSlots({"shadow"});
    m_childCreator.createChildLabel(LanguageService::getText("一份小礼物"), 50, false, belowTop(910));
    add(make<Sprite>("game_coin_big.png"), {.at = belowTop(1186)});

    // Built from the same two constants that giveCoins draws with, so the offer reads [10~30] and
    // stays true when they change.
    const std::string range = QzStringUtil::format("[%d~%d]", leastCoins, mostCoins);
    const std::string offer = QzStringUtil::format(LanguageService::getText("随机获得%s个金币").c_str(), range.c_str());
    add(BaseLabel::create(offer, 50, Size(stage::size().width - 200, 0)), {.at = belowTop(1310), .anchor = {0.5f, 1}})
        ->limitLineNumber(2);

    initMenu();
    PlatformADController::getInstance()->showVideoButton(ADPositionType::RandomCoin);
}

void WatchVideoToGetGameCoin::initMenu()
{
    const Function<void()> decline = {this, [this] { runLeave(); }};
    m_childCreator.checkCreateMenu()->add(
        QzVideoButton::create(LanguageService::getText("收下"), {this, &WatchVideoToGetGameCoin::watchVideo}),
        {.at = belowTop(1610)});
    m_childCreator.createTextButton(LanguageService::getText("下次吧"), decline, belowTop(1850),
                                    QzCommonButton::PURPLE);
    BackKeyHelper::getInstance()->push(this, decline);
}

void WatchVideoToGetGameCoin::watchVideo()
{
    PlatformADController::getInstance()->showVideo({this, &WatchVideoToGetGameCoin::giveCoins},
                                                   ADPositionType::RandomCoin);
}

void WatchVideoToGetGameCoin::giveCoins()
{
    const int coins = RandUtil::randInt(leastCoins, mostCoins);
    // Must be set before runLeave(), since the report made on leaving passes this flag on.
    m_coinsGiven = true;
    CollectCoinAction::collectWithNumber(coins);
    ToastUtil::showToastCenter(QzStringUtil::format(LanguageService::getText("收下%d金币").c_str(), coins));
    runLeave();
}

void WatchVideoToGetGameCoin::onLeft()
{
    BaseDialog::onLeft();
    // Takes back the entry that initMenu pushed for this dialog.
    BackKeyHelper::getInstance()->pop(this);
    reportResult();
}

void WatchVideoToGetGameCoin::reportResult()
{
    // The member is emptied before the call, so the destructor's report after onLeft has nothing
    // left to deliver. It is emptied even when the room check below fails.
    const Function<void(bool)> onResult = std::exchange(m_onResult, {});
    if (const GameLayerBase* room = current::room(); room && room->isInScene())
        onResult(m_coinsGiven);
}
