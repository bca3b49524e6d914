#pragma once
#include "Classes/Base/BaseBoard.h"
#include "Classes/Service/Types/ArtifactType.h"

// Explains an artifact. The caller enters it; a touch beside it or the back key closes it.
class ArtifactDetailsLayer : public BaseBoard {
public:
    explicit ArtifactDetailsLayer(ArtifactType type);
    static ArtifactDetailsLayer* create(ArtifactType type) { return make<ArtifactDetailsLayer>(type); }
};
