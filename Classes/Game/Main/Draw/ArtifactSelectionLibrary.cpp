/*
 * Turns a list of artifacts into weights that run parallel to it, then draws from them. The
 * constructor judges each artifact once, by the state of the run, the saved data and the two
 * static switches of DrawArtifactMgr, so a later change to these leaves the pool as it is. A draw
 * sets the weight of what it takes to 0, which getWeight then reports.
 */
#include "Classes/Game/Main/Draw/ArtifactSelectionLibrary.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/Draw/DrawArtifactMgr.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/KprCommon.h"
#include <algorithm>

namespace {

constexpr int redrawBonus = 500;

bool canBeOffered(const ArtifactConfig& artifact)
{
    const CommonData* game = CommonData::getInstance();
    LocalDataSer* saved = LocalDataSer::getInstance();
    const GuankiaType room = game->getGuankiaType();
    const bool wrongRoom = (room == GuankiaType::bar && artifact.occasion == ArtifactOccasion::elite) ||
                           (room == GuankiaType::elite && artifact.occasion == ArtifactOccasion::bar);
    return artifact.visible && !wrongRoom && (!artifact.endlessOnly || game->isEndlessMode()) &&
           (artifact.novice || !saved->getValue(LocalDataType::firstRun)) &&
           !std::ranges::count(DrawArtifactMgr::s_zeroWeightArtifactTypes, artifact.artifactType) &&
           (TestData::s_openAllArtifact || saved->isArtifactUnlocked(artifact.artifactType));
}

} // namespace

ArtifactSelectionLibrary::ArtifactSelectionLibrary(std::vector<ArtifactType> types,
                                                   const std::set<ArtifactType>& excluded)
    : m_types(std::move(types))
{
    const std::vector<StrategyType> followed = CommonHelper::getPlayerCurrentStrategys();
    for (const ArtifactType type : m_types) {
        const ArtifactConfig* artifact = ResConfigSer::getInstance()->getArtifactConfig(type);
        int weight = 0;
        if (artifact && !excluded.contains(type) && canBeOffered(*artifact)) {
            weight = artifact->weight;
            // What suits a followed strategy counts double, or gets 500 more while the redraw
            // switch is on: 40 becomes 80 or 540.
            if (std::ranges::find_first_of(followed, artifact->strategies) != followed.end())
                weight += DrawArtifactMgr::s_bigStrengthenPlayerStrategyWeight ? redrawBonus : weight;
        }
        // The refused ones get a 0 rather than being left out, so that an index fits both lists.
        m_weights.push_back(weight);
    }
}

ArtifactType ArtifactSelectionLibrary::takeArtifactType()
{
    const int index = KprCommon::getIndexFromVecWeight(m_weights);
    // The index alone does not prove that anything was left, so the old weight decides whether the
    // draw counts. The exchange reads it and clears it in one step.
    return !m_weights.empty() && std::exchange(m_weights[index], 0) > 0 ? m_types[index] : ArtifactType::none;
}

int ArtifactSelectionLibrary::getWeight(ArtifactType type) const
{
    const auto found = std::ranges::find(m_types, type);
    return found == m_types.end() ? 0 : m_weights[found - m_types.begin()];
}
