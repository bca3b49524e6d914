#pragma once
#include "Classes/Service/Types/ArtifactType.h"
#include "engine/core/Object.h"
#include <vector>

// The artifacts of this run in the order of their coming; one that came twice is listed twice. Boards and turntables
// grant them here, and a resumed run grants its saved ones again.
class PlayerArtifactManager : public Object {
public:
    // `restored`: for a resumed run. A type that the table lacks is not granted.
    void activeArtifact(ArtifactType type, bool restored, bool fromChoice);
    void clear();

    const std::vector<ArtifactType>& getHoldingArtifactTypes() const { return m_held; }
    const std::vector<ArtifactType>& getHoldingVisibleArtifactTypes() const { return m_visible; } // no lottery prizes

private:
    std::vector<ArtifactType> m_held;
    std::vector<ArtifactType> m_visible;
};
