/*
 * Offers diamonds for a video as long as the day's count allows it. show() reads the count once to
 * set the text and the button; a tap starts the video, and its reward function closes the board
 * and then pays. pay() raises the same count that the next show() reads.
 */
#include "Classes/Common/Store/WatchADToGetDiamondBoard.h"
#include "Classes/Common/CollectDiamondAction.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/data/Store.h"
#include <algorithm>

namespace {

constexpr int videosADay = 5;

int getReward() { return ProxyDataMgr::getInstance()->adjustDiamondValue(100); }

int countVideosLeft()
{
    const int watched = LocalDataSer::getInstance()->getValue(DailyDataManager::videoDiamondCountKey);
    // The clamp keeps the answer between 0 and 5: 2 watched videos leave 3, and a stored 7 leaves
    // 0 instead of -2.
    return videosADay - std::clamp(watched, 0, videosADay);
}

void pay()
{
    // Covers the raised count and the payout together, so that neither is stored without the
    // other.
    const store::Transaction together;
    LocalDataSer::getInstance()->addValue(DailyDataManager::videoDiamondCountKey, 1);
    make<CollectDiamondAction>()->show(getReward(), VqGetDiamondMethod::Video);
}

} // namespace

void WatchADToGetDiamondBoard::show()
{
    const int left = countVideosLeft();
    initWithTitle(LanguageService::getText("免费钻石"), true);
    createBottomStrips();
    createDiamondGroup(getReward(), 130);
    createNote(QzStringUtil::format(LanguageService::getText("剩余%d次").c_str(), left), -320);

    const auto watch = [close = leaveAtOnce()] {
        // Holds a copy of the closing function and nothing of the board, so it does not depend on
        // the board's members when the video ends.
        const auto reward = [close] {
            close();
            pay();
        };
        PlatformADController::getInstance()->showVideo(reward, ADPositionType::Diamond);
    };
    m_childCreator.checkCreateMenu()
        ->add(QzVideoButton::create(LanguageService::getText("领取"), watch), {.at = m_center + Vec2(0, -180)})
        ->setEnabled(left > 0);
    if (left > 0)
        PlatformADController::getInstance()->showVideoButton(ADPositionType::Diamond);
    runEnter();
}
