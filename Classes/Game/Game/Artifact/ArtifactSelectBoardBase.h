#pragma once
#include "Classes/Base/BaseDialog.h"
#include "Classes/Service/Types/ArtifactType.h"
#include <vector>

class ArtifactItemSprite;
enum class ADPositionType;

// A column of artifacts to choose from, which a video can draw anew. It grants what is picked, and when it closes the
// mage cheers at one that suits his skills. The chest's choice and the bar's shop derive from it.
class ArtifactSelectBoardBase : public BaseDialog {
public:
    ~ArtifactSelectBoardBase() override;
    void onShow() override;
    void onHide() override;

    const std::vector<ArtifactItemSprite*>& getArtifactItems() const { return m_cards; } // those not picked yet

protected:
    void initBase(bool barLayout);
    bool enableSelect() const { return m_selectEnabled; }

    virtual std::vector<ArtifactType> createArtifactChoice() = 0;
    virtual void decorateArtifactItem(ArtifactItemSprite*) {}
    virtual void selectArtifact(ArtifactItemSprite* card); // who overrides it calls it first
    virtual void refreshArtifactItems();

    std::vector<ArtifactType> m_offer; // from the top, picked ones too
    Vec2 m_top;                        // the middle of the column's upper edge
    Vec2 m_bottom;
    float m_cardScale = 1;

private:
    std::vector<ArtifactType> drawOffer();
    void initArtifactSelector();
    void createRefreshButton();
    void checkVideoButtonActive();
    void showNewOffer();
    void holdSelection(float seconds);
    void moveOutArtifactSprite(ArtifactItemSprite* card);
    void playerFeedbackOnChosenArtifact();
    void reportPicks();

    std::vector<ArtifactItemSprite*> m_cards;
    Node* m_cardHolder = nullptr;
    bool m_barLayout = false;
    bool m_selectEnabled = true;
    std::vector<ArtifactType> m_pickedSinceShown;
    std::vector<ArtifactType> m_unreportedPicks;
    QzVideoButton* m_refreshButton = nullptr; // none in the first run
    BaseLabel* m_refreshLabel = nullptr;
    int m_refreshes = 0;
};

ADPositionType getADPositionTypeRefreshArtifact();
