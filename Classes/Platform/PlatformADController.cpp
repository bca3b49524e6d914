#include "Classes/Platform/PlatformADController.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Platform/ADProportionHelper.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/QzTimeUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"

namespace {

constexpr std::int64_t retryMilliseconds = 30000;    // while no video is ready, the networks are asked this often
constexpr std::int64_t unwatchedMilliseconds = 5000; // a video that ends this early was not watched

void reportVideo(const char* step) { BwEventMgr::getInstance()->eventVideoAD(step); }
void reportInterstitial(const char* step) { BwEventMgr::getInstance()->eventIntlAD(step); }

} // namespace

void PlatformADController::showVideo(Function<void()> reward, ADPositionType position)
{
    if (TestData::s_noAD || IAPResultFunctions::isADRemoved()) {
        reward();
        return;
    }
    const std::int64_t now = QzTimeUtil::getCurrentMilliSecond();
    if (!PlatformHelper::getInstance()->isVideoActive() && now - m_lastRequestTime < retryMilliseconds) {
        ToastUtil::showVideoADLoading();
        return;
    }

    m_lastRequestTime = now;
    m_position = position;
    doSomethingBeforeFullpageAD();
    BwEventMgr::getInstance()->setADPositionType(position);
    reportVideo("click");
    VelmoraEventMgr::getInstance()->eventADButtonClick(position);
    showVideoWithADPlatform(std::move(reward),
                            ADProportionHelper::getInstance()->createADPlatformPriorityArray(position), 0);
}

void PlatformADController::showVideoWithADPlatform(Function<void()> reward,
                                                   const std::vector<ADPlatformType>& platforms, std::size_t index)
{
    RWADParams request = {.platform = platforms[index], .position = m_position};
    request.onFinish = [this, reward, start = QzTimeUtil::getCurrentMilliSecond()] {
        const bool watched = QzTimeUtil::getCurrentMilliSecond() - start > unwatchedMilliseconds;
        if (watched || !ProxyDataMgr::getInstance()->isAntiCheatingEnable()) {
            reward();
            reportVideo("reward");
            VelmoraEventMgr::getInstance()->eventADShowEnd(m_position, VelmoraADResult::Success);
        }
        doSomethingAfterFullpageAD();
    };
    request.onFail = [this, reward, platforms, next = index + 1] {
        if (next < platforms.size()) {
            showVideoWithADPlatform(reward, platforms, next);
            return;
        }
        ToastUtil::showPlayVideoFailed();
        reportVideo("adfail");
        doSomethingAfterFullpageAD();
    };
    request.onSkip = [this] {
        doSomethingAfterFullpageAD();
        VelmoraEventMgr::getInstance()->eventADShowEnd(m_position, VelmoraADResult::Skip);
    };
    request.onShowSuccess = [this] {
        ++m_shownVideos;
        reportVideo("show");
        VelmoraEventMgr::getInstance()->eventADShow(m_position);
    };
    request.onNotReady = [] { reportVideo("adfail_ad_not_ready"); };
    PlatformHelper::getInstance()->showVideo(request);
}

void PlatformADController::showVideoButton(ADPositionType position)
{
    VelmoraEventMgr::getInstance()->eventADButtonShow(position);
}

void PlatformADController::showInterstitial(Function<void()> onDone, Function<void()> onNotShown,
                                            ADIntlPositionType position)
{
    // The Java side would drop the earlier of two requests, and its block of the touches would never end.
    if (IAPResultFunctions::isADRemoved() || m_interstitialScene == stage::scene()) {
        onNotShown();
        return;
    }
    m_interstitialScene = stage::scene();
    doSomethingBeforeFullpageAD();
    BwEventMgr::getInstance()->setADIntlPositionType(position);
    reportInterstitial("click");

    IntlADParams request = {.position = position};
    request.onFinish = [this, onDone] {
        m_interstitialScene = nullptr;
        onDone();
        doSomethingAfterFullpageAD();
    };
    request.onFail = [this, onNotShown] {
        m_interstitialScene = nullptr;
        reportInterstitial("adfail");
        onNotShown();
        doSomethingAfterFullpageAD();
    };
    request.onShowSuccess = [] { reportInterstitial("show"); };
    request.onNotReady = [] { reportInterstitial("adfail_ad_not_ready"); };
    PlatformHelper::getInstance()->showInterstitial(request);
}

void doSomethingBeforeFullpageAD()
{
    GlobalHelper::blockTouch();
    BGMController::getInstance()->pauseBGM();
}

void doSomethingAfterFullpageAD()
{
    GlobalHelper::unblockTouch();
    BGMController::getInstance()->resumeBGM();
}
