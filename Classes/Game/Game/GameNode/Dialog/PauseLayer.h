#pragma once
#include "Classes/Base/BaseDialog.h"

// The pause page. It holds the room still and shows the run so far: the mage's figures, curses, artifacts and skills.
// The room opens it from its button, the back key, and when the game goes to the background.
class PauseLayer : public BaseDialog {
public:
    static void show(); // nothing while one is open, or outside a room
    static bool isShowing();

    PauseLayer();

private:
    void initModifier();
    void initHoldingArtifacts();
    void initHoldingSkills();
    void initMenu();
    void pauseGame();
    void resumeGame();
    void onClose();
    void onHome();

    static inline Weak<PauseLayer> s_showing;

    Node* m_content; // scaled to the window's height
};
