#pragma once
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardBase.h"

// What a treasure chest offers. There is no way round it: after the last pick it calls back and leaves.
class ArtifactSelectBoardChest : public ArtifactSelectBoardBase {
public:
    ArtifactSelectBoardChest(bool bossChest, Function<void()> onComplete);

private:
    std::vector<ArtifactType> createArtifactChoice() override;
    void decorateArtifactItem(ArtifactItemSprite* card) override;
    void selectArtifact(ArtifactItemSprite* card) override;

    void complete();

    Function<void()> m_onComplete;
    int m_picksLeft = 1;
    int m_offerSize = 3;
    bool m_bossChest;
};
