/*
 * Works out the score rows of a finished daily challenge, adds them up and queues them on the
 * inherited show, with the diamond popup after the total. The total must be set before
 * rewardDiamond() runs, since that reads it back through getSumScore(). The diamonds are handed to
 * DiamondCompensation and the day's score is recorded while the page is built, so neither waits
 * for the animation. The button that leads home comes once the diamonds are collected, or without
 * a popup when there are none.
 */
#include "Classes/Game/Game/Settlement/DayChallengeSettlementLayer.h"
#include "Classes/Game/Game/Settlement/SettlementRewardDiamond.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Home/Shared/DCDataManager.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"

namespace {

constexpr int scorePerRoom = 100; // and as much again for one without a hit
constexpr int flawlessScore = 500;

// Integer division drops the odd point, so a score of 501 is converted as 250.
int getDiamondsFor(int score) { return NumericalHelper::getDiamondWithSettleScore(score / 2); }

// A score equal to the best is stored and uploaded again; only a lower one is skipped. The
// leaderboard data is marked as not ready in either case.
void recordDayScore(int score)
{
    if (score >= DailyDataManager::getInstance()->getCurrentDayBestScore()) {
        DailyDataManager::getInstance()->setCurrentDayBestScore(score);
        DayChallengeSer::getInstance()->uploadScore(score, DCLBType::dayChallenge);
    }
    DCDataManager::getInstance()->setDataReady(DCLBType::dayChallenge, false);
}

} // namespace

DayChallengeSettlementLayer::DayChallengeSettlementLayer()
{
    const std::vector<SettlementScoreItemInfo> items = createScoreItems();
    int total = 0;
    for (const SettlementScoreItemInfo& item : items)
        total += item.score;
    initScoreItems(items);
    initSumScoreNode(total);
    m_show += call([this] { rewardDiamond(); });
    DiamondCompensation::secure(getDiamondsFor(total));
    recordDayScore(total);
    onInitComplete();

    const int minutes = current::statistics().getTotalBattleTime() / 60;
    if (m_isSuccess)
        PlatformHelper::getInstance()->event(
            QzStringUtil::format("通用_挑战模式_通关时间:%d~%d", minutes, minutes + 1));
}

// Nobody wins honestly in under a minute.
int DayChallengeSettlementLayer::getTimeScore(int seconds)
{
    if (seconds < 60 || seconds >= 400)
        return 0;
    // The two lines meet without a jump: 299 seconds give 510, 300 give 500 and 399 still give 5.
    // The fastest time that counts, 60 seconds, gives 2900.
    return seconds < 300 ? 3500 - 10 * seconds : 2000 - 5 * seconds;
}

std::vector<SettlementScoreItemInfo> DayChallengeSettlementLayer::createScoreItems() const
{
    const int rooms = current::statistics().getPassGuankiaCount();
    const int unhurtRooms = current::statistics().getNotInjuredPassGuankiaCount();
    const int seconds = current::statistics().getTotalBattleTime();

    std::vector<SettlementScoreItemInfo> items = {{LanguageService::getText("通关"), rooms, rooms * scorePerRoom}};
    if (m_isSuccess)
        items.push_back({LanguageService::getText("通关时间"), seconds, getTimeScore(seconds)});
    if (unhurtRooms > 0)
        items.push_back({LanguageService::getText("无伤通关"), unhurtRooms, unhurtRooms * scorePerRoom});
    if (m_isSuccess && unhurtRooms == rooms)
        items.push_back({LanguageService::getText("全程无伤"), 1, flawlessScore});
    return items;
}

void DayChallengeSettlementLayer::rewardDiamond()
{
    const int diamonds = getDiamondsFor(getSumScore());
    if (diamonds < 1)
        return initMenu();
    make<SettlementRewardDiamond>()->show({{LanguageService::getText("得分奖励"), diamonds}},
                                          {this, &DayChallengeSettlementLayer::initMenu});
}
