#include "Classes/Platform/PlatformADController.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Platform/ADProportionHelper.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/EventHelper.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/QzTimeUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"
#include <cstdlib>

namespace {

constexpr std::int64_t retryMilliseconds = 30000;    // while no video is ready, the networks are asked this often
constexpr std::int64_t unwatchedMilliseconds = 5000; // a video that ends this early was not watched
constexpr float secondsToAppear = 10;
constexpr float secondsToEnd = 180; // far longer than any advertisement

// The wait for the Java side's reports on one request. It may take a request and never be heard of again, and the
// screen must not stay blocked for that. Only the game's own frames count, so not the time behind a phone's player.
class ReportWait : public Object {
public:
    explicit ReportWait(Function<void()> onSilence) : m_onSilence(std::move(onSilence)) {}

    void allow(float seconds)
    {
        m_timer.stop();
        const auto giveUp = [self = Strong<ReportWait>(this)] {
            if (self->m_state != State::waiting)
                return;
            self->m_state = State::givenUp;
            self->m_onSilence();
        };
        m_timer = stage::scene()->run({wait(seconds), call(giveUp)});
    }

    // For what appears after all: its reports count again. True when nothing blocks the screen for it any more, as the
    // wait was given up or its scene is gone.
    bool resume()
    {
        if (m_state == State::over || m_timer)
            return false;
        m_state = State::waiting;
        return true;
    }

    // False for a report that comes too late: the screen has moved on, and the block may be somebody else's by now.
    bool end()
    {
        m_timer.stop();
        return std::exchange(m_state, State::over) == State::waiting;
    }

private:
    enum class State { waiting, givenUp, over };

    Function<void()> m_onSilence;
    RunningAction m_timer;
    State m_state = State::waiting;
};

Strong<ReportWait> awaitReports(Function<void()> onSilence)
{
    ReportWait* reports = make<ReportWait>(std::move(onSilence));
    reports->allow(secondsToAppear);
    return reports;
}

void reportVideo(const char* step) { BwEventMgr::getInstance()->eventVideoAD(step); }
void reportInterstitial(const char* step) { BwEventMgr::getInstance()->eventIntlAD(step); }

void giveUpVideo()
{
    ToastUtil::showPlayVideoFailed();
    reportVideo("adfail");
    doSomethingAfterFullpageAD();
}

} // namespace

void PlatformADController::showVideo(Function<void()> reward, ADPositionType position)
{
    if (TestData::s_noAD || IAPResultFunctions::isADRemoved()) {
        reward();
        return;
    }
    const std::int64_t now = QzTimeUtil::getCurrentMilliSecond();
    const bool askedLately = std::abs(now - m_lastRequestTime) < retryMilliseconds; // the clock may have been set back
    if (!PlatformHelper::getInstance()->isVideoActive() && askedLately) {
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
    const Strong<ReportWait> reports = awaitReports(giveUpVideo); // the player has waited enough: no next network
    RWADParams request = {.platform = platforms[index], .position = m_position};
    request.onFinish = [this, reports, reward, start = QzTimeUtil::getCurrentMilliSecond()] {
        if (!reports->end())
            return;
        const bool watched = QzTimeUtil::getCurrentMilliSecond() - start > unwatchedMilliseconds;
        if (watched || !ProxyDataMgr::getInstance()->isAntiCheatingEnable()) {
            reward();
            reportVideo("reward");
            VelmoraEventMgr::getInstance()->eventADShowEnd(m_position, VelmoraADResult::Success);
        }
        doSomethingAfterFullpageAD();
    };
    request.onFail = [this, reports, reward, platforms, next = index + 1] {
        if (!reports->end())
            return;
        if (next < platforms.size())
            showVideoWithADPlatform(reward, platforms, next);
        else
            giveUpVideo();
    };
    request.onSkip = [this, reports] {
        if (!reports->end())
            return;
        doSomethingAfterFullpageAD();
        VelmoraEventMgr::getInstance()->eventADShowEnd(m_position, VelmoraADResult::Skip);
    };
    request.onShowSuccess = [this, reports] {
        if (reports->resume()) {
            EventHelper::dispatchEvent(GameEvent::GAME_INTERRUPTED); // a fight may have begun meanwhile
            doSomethingBeforeFullpageAD();
        }
        reports->allow(secondsToEnd);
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

    const auto giveUp = [this, onNotShown] {
        m_interstitialScene = nullptr;
        reportInterstitial("adfail");
        onNotShown();
        doSomethingAfterFullpageAD();
    };
    const Strong<ReportWait> reports = awaitReports(giveUp);
    IntlADParams request = {.position = position};
    request.onFinish = [this, reports, onDone] {
        if (!reports->end())
            return;
        m_interstitialScene = nullptr;
        onDone();
        doSomethingAfterFullpageAD();
    };
    request.onFail = [reports, giveUp] {
        if (reports->end())
            giveUp();
    };
    request.onShowSuccess = [reports] {
        reports->allow(secondsToEnd);
        reportInterstitial("show");
    };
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
