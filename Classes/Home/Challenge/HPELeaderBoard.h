#pragma once
#include "Classes/Base/BaseDialog.h"

class DCLeaderBoard;

// The dialog with the endless leaderboard, and the button that creates the nickname or, for diamonds, changes it.
// The endless page makes it once and keeps it in the scene: setVisible() opens it, and closing only hides it.
class HPELeaderBoard : public BaseDialog {
public:
    HPELeaderBoard();

private:
    void initCreateNameBtn();
    bool checkShowDiamondUI(); // answers whether the counter is there
    void onNewNameCreated();

    DCLeaderBoard* m_view;
    Node* m_nameButton = nullptr;
    bool m_hasDiamondUI = false;
};
