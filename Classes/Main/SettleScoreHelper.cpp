/*
 * Turns the counters of the present run into score lines and their total, with the points for each
 * taken from the game's configuration. A daily challenge leaves early with no lines and a total of
 * 0.
 */
#include "Classes/Main/SettleScoreHelper.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Main/GameConfig.h"
#include <cmath>

SettleScoreSummary SettleScoreHelper::createSettleScoreInfos()
{
    const CommonData* game = CommonData::getInstance();
    if (game->isChallengeGame())
        return {};

    SettleScoreSummary summary;
    const auto addLine = [&summary](SettleScoreType type, int count, int pointsEach) {
        // The total grows by the same product that the line shows: 3 at 10 points each gives {3,
        // 30} and adds 30. Each type must be added once only, as a second call would replace the
        // line but still raise the total.
        summary.lines[type] = {count, count * pointsEach};
        summary.total += count * pointsEach;
    };

    const GameStatistics& statistics = current::statistics();
    const SetttleScoreMult& points = GameConfig::getInstance()->getSetttleScoreMult();
    const int artifacts = int(current::artifacts()->getHoldingVisibleArtifactTypes().size());

    // The index counts one more when all floors are passed: 4 then scores as 5.
    addLine(SettleScoreType::floors, game->getTurnGuankiaIndex() + (game->getPassAllGuankia() ? 1 : 0), points.layer);
    addLine(SettleScoreType::coins, statistics.getTotalCoinCollectCount(), points.coin);
    addLine(SettleScoreType::artifacts, artifacts, points.artifact);
    addLine(SettleScoreType::fullHP, statistics.getFullHPPassGuankiaCount(), points.fullHP);
    addLine(SettleScoreType::notInjured, statistics.getNotInjuredPassGuankiaCount(), points.notInjured);
    addLine(SettleScoreType::curses, NegativeArtifactSystem::getInstance()->getHoldingRankTotal(), 2 * points.artifact);
    return summary;
}

int ComFormula::roundMult(int number, float factor) { return int(std::lround(float(number) * factor)); }
