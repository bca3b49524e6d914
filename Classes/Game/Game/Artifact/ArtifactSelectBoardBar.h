#pragma once
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardBase.h"

class Button;

// The rabbit's shop at the bar's counter: artifacts for coins. The bar makes it once, and shows and hides it with each
// visit. Its offer is stored, so that a run resumed into the bar finds the same one.
class ArtifactSelectBoardBar : public ArtifactSelectBoardBase {
public:
    explicit ArtifactSelectBoardBar(Function<void()> onClose); // the function is to hide it

    bool hasArtifacts() const { return !getArtifactItems().empty(); }

private:
    std::vector<ArtifactType> createArtifactChoice() override;
    void decorateArtifactItem(ArtifactItemSprite* card) override;
    void selectArtifact(ArtifactItemSprite* card) override;

    void initTouchLayer();
    void close();

    Function<void()> m_onLeaveCounter;
    std::vector<std::pair<ArtifactType, Weak<Button>>> m_prices; // a purchase can make other cards useless
    int m_draws = 0;
};

std::string getBarArtifactListDataKey(); // of the current difficulty
