#pragma once
#include "Classes/Service/Types/ArtifactType.h"
#include <set>
#include <vector>

// Some artifacts with the weights that they have here and now: none for what the mage may not get, and more for
// what suits the skills in the bag. DrawArtifactMgr makes one for each draw.
class ArtifactSelectionLibrary {
public:
    ArtifactSelectionLibrary(std::vector<ArtifactType> types, const std::set<ArtifactType>& excluded);

    ArtifactType takeArtifactType(); // it cannot come again; ArtifactType::none when nothing has weight
    int getWeight(ArtifactType type) const;

private:
    std::vector<ArtifactType> m_types;
    std::vector<int> m_weights;
};
