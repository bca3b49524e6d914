#pragma once
#include "Classes/Base/BaseSprite.h"
#include "Classes/Service/Types/ArtifactType.h"

class BaseLabel;

// The card of an artifact that is on offer: icon, name, rarity and description on a frame of its rarity.
class ArtifactItemSprite : public BaseSprite {
public:
    // The description's first line may be narrower than the others, to leave room for a price.
    ArtifactItemSprite(ArtifactType type, float descriptionWidth, float fullWidth);
    static ArtifactItemSprite* create(ArtifactType type, float descriptionWidth, float fullWidth);

    ArtifactType getArtifactType() const { return m_type; }
    BaseLabel* getDescLabel() const { return m_description; }
    bool getChosen() const { return m_chosen; }
    void setChosen(bool chosen) { m_chosen = chosen; }

private:
    void addDescription(const std::string& text, float width, float fullWidth);

    ArtifactType m_type;
    BaseLabel* m_description;
    bool m_chosen = false;
};
