#pragma once
#include "Classes/Base/BaseLayer.h"
#include "Classes/Service/Types/ArtifactType.h"

// Presents an artifact over the dimmed screen: its icon in turning rays, and what it does. Boards and turntables show
// what the player has gained, the results what a new rank has unlocked.
class ArtifactGainEffect : public BaseLayer {
public:
    enum GainType {
        GAIN,   // goes by itself and lets touches through
        UNLOCK, // waits for its button
    };

    ArtifactGainEffect* show(ArtifactType artifact, GainType type, Function<void()> onClose = {});

private:
    void showArtifact(ArtifactType artifact);
    void createUnlockNode();
    void showAction(float seconds);
    void complete();

    Node* m_grayLayer = nullptr;
    Function<void()> m_onClose;
};
