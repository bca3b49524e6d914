#pragma once
#include "Classes/Base/BaseSprite.h"
#include "Classes/Service/Types/ArtifactType.h"

// The icon of an artifact, wherever one is shown. Its owner gives it place and size.
class ArtifactSprite : public BaseSprite {
public:
    explicit ArtifactSprite(ArtifactType type);
    static ArtifactSprite* create(ArtifactType type) { return make<ArtifactSprite>(type); }

    ArtifactType getArtifactType() const { return m_type; }
    void addTouchToShowDetail();

private:
    ArtifactType m_type;
};
