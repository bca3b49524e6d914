#pragma once
#include "Classes/Service/Types/ArtifactType.h"
#include "engine/core/Object.h"
#include <vector>

// Puts together what the bar's board and a treasure chest offer: `count` entries, of which the last are
// ArtifactType::none when the artifacts have run out.
class ArtifactSelector : public Object {
public:
    std::vector<ArtifactType> createGuankiaArtifactChoice(int count) const;
    std::vector<ArtifactType> createChestArtifactChoice(int count, bool ofBoss) const;
};
