#pragma once
#include "Classes/Service/Types/ArtifactOccasion.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "engine/core/Object.h"
#include <set>
#include <vector>

// Draws different artifacts that the mage may get here and now, for the boards and the devil's turntable.
// Every draw answers `count` entries: ArtifactType::none fills up when the artifacts run out, and is not to be shown.
class DrawArtifactMgr : public Object {
public:
    // A board sets these while it draws its choice anew, and clears them right after.
    static inline std::vector<ArtifactType> s_zeroWeightArtifactTypes; // those on show
    static inline bool s_bigStrengthenPlayerStrategyWeight = false;    // far more of what suits the bag

    std::vector<ArtifactType> drawArtifactTypesWithOccasion(int count, ArtifactOccasion occasion) const;
    std::vector<ArtifactType> drawArtifactTypesWithOccasionList(int count,
                                                                const std::vector<ArtifactOccasion>& occasions) const;
    std::vector<ArtifactType> drawArtifactTypesWithLevel(int count) const; // later rooms give higher levels
};

std::set<ArtifactType> createExcludeArtifactTypes(); // those that would be of no use to the mage now
