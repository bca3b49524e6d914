/*
 * Settles a finished normal or endless run in two phases. The constructor does the lasting part in
 * a fixed order: score and missions become experience, experience becomes ranks, ranks and score
 * become diamonds, then the saved run is cleared and modes are unlocked. The show plays afterwards
 * as a chain of callbacks: the rank bar fills through updateExpRank(), stopping at each rank
 * gained, then the diamonds are collected, then the home button and a possible last board appear.
 * The members m_shownRank, m_newRank, m_diamonds and m_newModes carry the results from the first
 * phase to the second.
 */
#include "Classes/Game/Game/Settlement/SettlementLayer.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/Store/AskCommentBoard.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Game/Effect/Banner/ArtifactGainEffect.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureBase.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/MissionSystem/MissionSystem.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Home/Shared/DCDataManager.h"
#include "Classes/Home/Shared/ExpRankNode.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Main/SettleScoreHelper.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/data/Store.h"
#include <algorithm>

namespace {

constexpr int rankThatUnlocksAllArtifacts = 10;

constexpr std::pair<SettleScoreType, const char*> scoreRows[] = {
    {SettleScoreType::floors, "通关层数"},     {SettleScoreType::coins, "收集金币"},
    {SettleScoreType::artifacts, "获得神器"},  {SettleScoreType::fullHP, "满血通关"},
    {SettleScoreType::notInjured, "无伤通关"}, {SettleScoreType::curses, "挑战魔石"},
};

LocalDataSer* saved() { return LocalDataSer::getInstance(); }

// Both answer whether the value has changed.
bool raiseTo(LocalDataType record, int value)
{
    // An equal value counts as no change, so a tied record is neither uploaded nor taken for a new
    // best.
    if (value <= saved()->getValue(record))
        return false;
    saved()->setValue(record, value);
    return true;
}

bool raiseFlag(LocalDataType flag) { return raiseTo(flag, 1); }

std::vector<SettlementScoreItemInfo> createScoreItems(SettleScoreSummary score,
                                                      const std::vector<const MissionConfig*>& missions)
{
    std::vector<SettlementScoreItemInfo> items;
    for (const auto& [type, name] : scoreRows)
        if (type != SettleScoreType::curses || CommonData::getInstance()->isEndlessMode())
            items.push_back({LanguageService::getText(name), score.lines[type].count, score.lines[type].score});
    for (const MissionConfig* mission : missions)
        items.push_back({mission->name, 1, mission->rewardScore});
    return items;
}

std::string describeWins(int wins)
{
    return wins <= 5 ? std::to_string(wins) : wins <= 10 ? "6~10" : wins <= 15 ? "11~15" : wins <= 20 ? "16~20" : "20+";
}

void dealRecordEvents(bool won)
{
    PlatformHelper* platform = PlatformHelper::getInstance();
    StrategyType strategy = StrategyType::general;
    float rate = 0;
    CommonHelper::getPlayerMainStrategyCompleteRate(strategy, rate);
    platform->event("套路_" + (strategy == StrategyType::general ? "无" : ResConfigSer::getStrategyName(strategy)));
    if (!won)
        return platform->event("通用_失败章节-" + std::to_string(CommonData::getInstance()->getCurrentChapter()));

    saved()->addValue(LocalDataType::runsWon, 1);
    const int minutes = current::statistics().getTotalBattleTime() / 60;
    platform->event("通用_通关次数");
    platform->event("通用_通关次数-" + describeWins(saved()->getValue(LocalDataType::runsWon)));
    platform->event(QzStringUtil::format("通用_通关时间:%d~%d", minutes, minutes + 1));
}

void recordMaxLayer()
{
    const int floor = CommonData::getInstance()->getTurnGuankiaIndex() + 1;
    if (!CommonData::getInstance()->isEndlessMode()) {
        raiseTo(LocalDataType::bestNormalRoom, floor);
        return;
    }
    if (raiseTo(LocalDataType::bestEndlessRoom, floor))
        DayChallengeSer::getInstance()->uploadScore(floor, DCLBType::endless);
    DCDataManager::getInstance()->setDataReady(DCLBType::endless, false);
}

// Unlocks the artifacts of the ranks above `from`, and answers the diamonds of the others.
int grantRanks(int from, int to)
{
    int diamonds = 0;
    // Going from rank 3 to 5 grants 4 and 5. Without a rise the loop does not run and the answer
    // is 0.
    for (int rank = from + 1; rank <= to; ++rank) {
        const ExpRankConfig* reward = ResConfigSer::getInstance()->getExpRankConfig(rank);
        if (reward && reward->rewardType == ExpRankRewardType::artifact)
            saved()->setArtifactUnlocked(reward->rewardArtifactType, true);
        else if (reward)
            diamonds += reward->rewardDiamond;
    }
    // This also holds for a player who already stood at this rank before the run, and the flag
    // keeps the sweep from running again. Artifacts unlocked by earlier ranks are passed over.
    if (to == rankThatUnlocksAllArtifacts && raiseFlag(LocalDataType::allArtifactsUnlocked))
        for (const ArtifactType type : ResConfigSer::getInstance()->getAllArtifactTypes())
            if (!saved()->isArtifactUnlocked(type))
                saved()->setArtifactUnlocked(type, true);
    return diamonds;
}

std::string describeNewMode(VqUnlockSystem mode)
{
    if (mode == VqUnlockSystem::Normal)
        return LanguageService::getText("甜品公司的所有楼层") + '\n' + LanguageService::getText("现已全部开放");
    return LanguageService::getText(mode == VqUnlockSystem::Challenge ? "挑战模式现已解锁" : "无尽模式现已解锁");
}

} // namespace

// m_isFirstRun is taken before anything is written, because unlockModes() clears the saved flag on
// a win while asksForRating() still needs the old answer later.
SettlementLayer::SettlementLayer() : m_isFirstRun(saved()->getValue(LocalDataType::firstRun) != 0)
{
    const store::Transaction allOrNothing; // else a kill could leave a run that is both paid and resumable

    const std::vector<const MissionConfig*> missions = MissionSystem::getInstance()->checkCompleteMissions();
    const SettleScoreSummary score = SettleScoreHelper::createSettleScoreInfos();
    int total = score.total;
    for (const MissionConfig* mission : missions)
        total += mission->rewardScore;
    // Must come before initExp(), which turns the stored sum into the new rank.
    saved()->addValue(LocalDataType::experience, total);
    if (!m_isFirstRun)
        dealRecordEvents(m_isSuccess);
    recordMaxLayer();
    m_isNewBestScore = raiseTo(LocalDataType::bestScore, total);

    const std::vector<SettlementScoreItemInfo> items = createScoreItems(score, missions);
    initScoreItems(items);
    initSumScoreNode(total);
    initScoreLevel(int(items.size()));
    initExp(saved()->getValue(LocalDataType::experience));
    // initExp() has to run first: it fills both ranks and makes the new one current. m_shownRank
    // moves on only when the show plays, so the range still covers the ranks just gained.
    initDiamonds(missions, grantRanks(m_shownRank.rank, m_newRank.rank));
    onInitComplete();

    GameRoot::getInstance()->getGameProgressDataManager()->clearGameProgress(); // and with it the run's statistics
    unlockModes();
}

void SettlementLayer::initScoreLevel(int rowCount)
{
    const std::vector<int>& limits = current::mode()->getLevelScore();
    expect(limits.size() == 5);
    // The limits are the highest scores of grades 1 to 5, in rising order, and the first one that
    // is not exceeded decides. A score above the second limit and equal to the third gives grade
    // 3; one above them all gives 6.
    const auto limit = std::ranges::find_if(limits, [this](int most) { return getSumScore() <= most; });
    m_scoreLevel = limit == limits.end() ? 6 : 1 + int(limit - limits.begin());
    // Five rows are what a normal run without missions shows; the stamp then sits higher and
    // further left than it does for a longer list.
    addStamp(add(BaseSprite::create(QzStringUtil::format("settlement_score_level_%d.png", m_scoreLevel)),
                 {.at = m_boardCenter + (rowCount == 5 ? Vec2(329, -170) : Vec2(370, -332)), .rotation = -15}));
}

void SettlementLayer::initExp(int experience)
{
    m_shownRank = CommonData::getInstance()->getCurrentExpRankInfo();
    m_newRank = CommonHelper::getExpRankInfo(experience);
    if (m_newRank.rank > m_shownRank.rank)
        VelmoraEventMgr::getInstance()->eventLevelUp(m_newRank.rank);
    // If the rank held so far lies above the computed one, there is nothing to climb. Making both
    // equal leaves the bar out and lets the show go on.
    if (!expect(m_newRank.rank >= m_shownRank.rank))
        m_shownRank = m_newRank;
    CommonData::getInstance()->setCurrentExpRankInfo(m_newRank);

    // The bar is made only if rank or percent differ, the same test by which updateExpRank()
    // decides whether to touch it. Otherwise m_rankNode stays null and is not used.
    m_show += call([this] {
        if (m_shownRank.rank != m_newRank.rank || m_shownRank.percent != m_newRank.percent)
            m_rankNode = add(make<ExpRankNode>("settlement_exp_progress_bg.png", "settlement_exp_progress.png",
                                               m_shownRank.rank, m_shownRank.percent),
                             {.at = m_boardCenter - Vec2(400, 745), .z = 10});
        updateExpRank();
    });
}

// A score is worth more at a higher rank, and the new one counts.
void SettlementLayer::initDiamonds(const std::vector<const MissionConfig*>& missions, int rankUpDiamonds)
{
    const int forScore = NumericalHelper::getDiamondWithSettleScore(getSumScore());
    m_diamonds = {{LanguageService::getText("得分奖励"), forScore}};
    for (const MissionConfig* mission : missions)
        m_diamonds.push_back({mission->name, mission->rewardDiamond});
    // The cloak raises the diamonds of the score alone, not those of missions or ranks. The cast
    // drops the fraction: 25 diamonds at 0.1 give a line of 2.
    if (const float cloak = roomValue(PDTypeSkinDiamondUp); cloak > 0)
        m_diamonds.push_back({LanguageService::getText("斗篷奖励"), int(forScore * cloak)});
    if (rankUpDiamonds > 0)
        m_diamonds.push_back({LanguageService::getText("升级奖励"), rankUpDiamonds});
    DiamondCompensation::secure(sumDiamonds(m_diamonds));
}

void SettlementLayer::unlockModes()
{
    if (m_isFirstRun) { // the other modes wait until it is won
        if (m_isSuccess) {
            saved()->setValue(LocalDataType::firstRun, 0);
            m_newModes.push_back(VqUnlockSystem::Normal);
        }
        return;
    }
    // raiseFlag() writes as it answers, so it stands behind && and is reached only when the
    // condition before it holds. Swapped, a lost run would be marked as won.
    const bool firstWin = m_isSuccess && raiseFlag(LocalDataType::normalRunWon);
    if (firstWin && raiseFlag(LocalDataType::dayChallengeUnlocked))
        m_newModes.push_back(VqUnlockSystem::Challenge);
    if ((firstWin || m_newRank.rank >= CommonData::endlessModeRank) && raiseFlag(LocalDataType::endlessUnlocked))
        m_newModes.push_back(VqUnlockSystem::Endless);
}

// One fill of the bar. A full one ends in a popup, whose button leads here again.
void SettlementLayer::updateExpRank()
{
    // From rank 3 at 40 percent to rank 5 at 20, the bar fills to 100, shows rank 4, fills again,
    // shows rank 5 and then runs to 20. m_shownRank moves before the animation starts, so the
    // callback already names the rank just reached.
    if (m_shownRank.rank < m_newRank.rank) {
        m_shownRank = {m_shownRank.rank + 1, 0};
        m_rankNode->runChangingPercent(100, [this] {
            m_rankNode->setNewRank(m_shownRank.rank);
            rewardOnUpgradeRank();
        });
    } else if (m_shownRank.percent != m_newRank.percent) {
        m_shownRank = m_newRank;
        m_rankNode->runChangingPercent(m_newRank.percent, [this] { onUpdateExpRankFinish(); });
    } else {
        onUpdateExpRankFinish();
    }
}

// Only displays the reward: grantRanks() has already unlocked the artifact, and the rank's
// diamonds are part of m_diamonds. Each branch leads on to goOn, or the show would stop here
// without a home button.
void SettlementLayer::rewardOnUpgradeRank()
{
    const Function<void()> goOn = {this, &SettlementLayer::updateExpRank};
    const ExpRankConfig* reward = ResConfigSer::getInstance()->getExpRankConfig(m_shownRank.rank);
    if (reward && reward->rewardType != ExpRankRewardType::artifact)
        make<UpgradeDiamondEffect>()->show(reward->rewardDiamond, goOn);
    else if (expect(reward && reward->rewardArtifactType != ArtifactType::none))
        make<ArtifactGainEffect>()->show(reward->rewardArtifactType, ArtifactGainEffect::UNLOCK, goOn);
    else
        goOn();
}

void SettlementLayer::onUpdateExpRankFinish()
{
    if (sumDiamonds(m_diamonds) > 0)
        after(0.5f, "showRewardDiamond", [this] { rewardDiamond(); });
    else
        initMenu();
}

void SettlementLayer::rewardDiamond()
{
    addDiamondUI(false);
    const Function<void()> goOn = {this, &SettlementLayer::initMenu};
    // Here the home button comes up as soon as the diamonds are collected, while they still fly.
    // With a board to follow, both the button and the board wait until they have landed.
    if (m_newModes.empty() && !asksForRating())
        make<SettlementRewardDiamond>()->show(m_diamonds, goOn);
    else // the diamonds would fly over the words of the board that comes next
        make<SettlementRewardDiamond>()->show(m_diamonds, {}, goOn);
}

void SettlementLayer::initMenu()
{
    Menu* menu = static_cast<Menu*>(addHomeButton("确定", 950)->getParent());
    menu->setEnabled(false);
    menu->after(homeButtonSlide, "enableDelay", [menu] { menu->setEnabled(true); });
    checkShowTips();
}

void SettlementLayer::checkShowTips()
{
    if (m_newModes.empty()) {
        if (asksForRating())
            make<AskCommentBoard>()->runEnter();
        return;
    }
    std::string text;
    for (const VqUnlockSystem mode : m_newModes) {
        VelmoraEventMgr::getInstance()->eventUnlockSystem(mode);
        text += (text.empty() ? "" : "\n\n") + describeNewMode(mode);
    }
    // Normal can only stand alone in the list, because unlockModes() returns after adding it, so
    // the first entry settles the title.
    make<BaseTipsDialog>()->show(
        LanguageService::getText(m_newModes[0] == VqUnlockSystem::Normal ? "完成新手流程" : "解锁"), text);
}

// Asked twice, by rewardDiamond() to time the home button and by checkShowTips() to open the
// board, so the answer should not change in between. Without the test switch it takes a new best
// score, a run that is not the first, and sentToRate still unset.
bool SettlementLayer::asksForRating() const
{
    return TestData::s_testAskComment ||
           (m_isNewBestScore && !m_isFirstRun && !saved()->getValue(LocalDataType::sentToRate));
}
