/*
 * Fills an offer with artifacts in two stages: first what the strategy under test asks for, then
 * random draws from weighted pools. A draw by occasion puts the artifacts of its occasions into
 * one pool, while a draw by level picks a level for each free place and keeps a pool per level.
 * Both make their pools afresh with what createExcludeArtifactTypes leaves out, so nothing is
 * remembered between draws and the offer follows what the mage holds at that moment.
 */
#include "Classes/Game/Main/Draw/DrawArtifactMgr.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/Draw/ArtifactSelectionLibrary.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/SkillStrategyManager.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <numeric>
#include <optional>

namespace {

constexpr int mostCopies = 3; // of a reusable artifact, unless it comes from a boss
constexpr int drawnLevels = 3;

const std::vector<ArtifactType>& heldArtifacts() { return current::artifacts()->getHoldingVisibleArtifactTypes(); }

// What a developer who tries out a strategy is offered first.
std::vector<ArtifactType> checkStrategyArtifactTypes(int count)
{
    std::vector<ArtifactType> types = SkillStrategyManager::getInstance()->getCurStrategyInfo().artifactTypes;
    // The list is shuffled before it is cut, so that a short offer shows a random part of it.
    RandUtil::shuffle(types);
    std::erase_if(types, [](ArtifactType type) { return std::ranges::count(heldArtifacts(), type); });
    types.resize(std::clamp(count, 0, int(types.size())));
    return types;
}

// The levels 1 to 3 of one draw. One that has nothing left drops out; when all that the room's rule names have, the
// others step in.
class LevelPools {
public:
    LevelPools()
    {
        const int room = CommonData::getInstance()->getTurnGuankiaIndex();
        if (const ArtifactRule* rule = ResConfigSer::getInstance()->getArtifactRule(room))
            m_ruleWeights = rule->levelWeights;
        // Without a rule this gives three zeros, and take() then treats the levels as equally
        // likely. A rule with fewer weights is filled up with zeros.
        m_ruleWeights.resize(drawnLevels);
    }

    ArtifactType take()
    {
        while (hasWeight(m_notEmpty)) {
            // With rule weights 70, 30 and 0, the third level waits. When level 1 runs dry they
            // become 0, 30, 0; when level 2 does too, no rule weight is left and m_notEmpty, now
            // 0, 0, 1, sends the draw to level 3.
            const int index = KprCommon::getIndexFromVecWeight(hasWeight(m_ruleWeights) ? m_ruleWeights : m_notEmpty);
            // A level's pool is built when first needed and then kept for this draw, as it
            // remembers what was already taken.
            if (!m_pools[index])
                m_pools[index].emplace(ResConfigSer::getInstance()->getArtifactTypesWithLevel(index + 1), m_excluded);
            if (const ArtifactType type = m_pools[index]->takeArtifactType(); type != ArtifactType::none)
                return type;
            LogUtil::log("当前%d级别下无神器可选", index + 1);
            // Both lists lose the level together. Otherwise the loop would keep coming back to an
            // empty pool and might not end.
            m_ruleWeights[index] = m_notEmpty[index] = 0;
        }
        return ArtifactType::none;
    }

private:
    static bool hasWeight(const std::vector<int>& weights) { return std::reduce(weights.begin(), weights.end()) > 0; }

    const std::set<ArtifactType> m_excluded = createExcludeArtifactTypes();
    std::vector<int> m_ruleWeights;
    std::vector<int> m_notEmpty = std::vector<int>(drawnLevels, 1);
    std::optional<ArtifactSelectionLibrary> m_pools[drawnLevels];
};

} // namespace

std::set<ArtifactType> createExcludeArtifactTypes()
{
    const ResConfigSer* tables = ResConfigSer::getInstance();
    std::set<ArtifactType> excluded;
    for (const ArtifactType type : heldArtifacts()) {
        const ArtifactConfig* artifact = tables->getArtifactConfig(type);
        // A held artifact is out if it is not reusable or has no config. A reusable one goes at
        // the third copy, but one with the boss occasion has no such limit.
        if (!artifact || !artifact->reusable ||
            (artifact->occasion != ArtifactOccasion::boss && std::ranges::count(heldArtifacts(), type) >= mostCopies))
            excluded.insert(type);
    }
    if (!current::player()->hasSkillToUpgrade())
        excluded.insert({ArtifactType::upgradeRandomSkill, ArtifactType::dice1, ArtifactType::dice2,
                         ArtifactType::dice3, ArtifactType::dice4});
    if (CommonHelper::getPlayerTotalCircleBallCount() == 0) // it ends his arrows
        excluded.insert(ArtifactType::streamsToOrbs);
    if (!current::player()->canGetCoins()) {
        const std::vector<ArtifactType>& ofGold = tables->getArtifactTypesWithStragety(StrategyType::gold);
        excluded.insert(ofGold.begin(), ofGold.end());
    }
    return excluded;
}

std::vector<ArtifactType> DrawArtifactMgr::drawArtifactTypesWithOccasion(int count, ArtifactOccasion occasion) const
{
    return drawArtifactTypesWithOccasionList(count, {occasion});
}

std::vector<ArtifactType>
DrawArtifactMgr::drawArtifactTypesWithOccasionList(int count, const std::vector<ArtifactOccasion>& occasions) const
{
    expect(!occasions.empty());
    std::vector<ArtifactType> types;
    for (const ArtifactOccasion occasion : occasions) {
        const std::vector<ArtifactType>& more = ResConfigSer::getInstance()->getArtifactTypesWithOccasion(
            occasion, CommonData::getInstance()->isChallengeGame());
        types.insert(types.end(), more.begin(), more.end());
    }
    // One pool serves the occasions together: they have no shares of their own, so one with more
    // or heavier artifacts comes up more often.
    ArtifactSelectionLibrary pool(std::move(types), createExcludeArtifactTypes());

    std::vector<ArtifactType> drawn = checkStrategyArtifactTypes(count);
    while (int(drawn.size()) < count) {
        drawn.push_back(pool.takeArtifactType());
        expect(drawn.back() != ArtifactType::none);
    }
    return drawn;
}

std::vector<ArtifactType> DrawArtifactMgr::drawArtifactTypesWithLevel(int count) const
{
    LevelPools pools;
    std::vector<ArtifactType> drawn = checkStrategyArtifactTypes(count);
    while (int(drawn.size()) < count)
        drawn.push_back(pools.take());
    return drawn;
}
