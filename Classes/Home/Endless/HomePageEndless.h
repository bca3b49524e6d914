#pragma once
#include "Classes/Home/HomePageBase.h"

// The home page of the endless mode: the best floor so far, the start of a run, and the ways to the magic array and
// the leaderboard. It stays empty until the player has earned that mode.
class HomePageEndless : public HomePageBase {
public:
    static inline Weak<HomePageEndless> instanceHomePageEndless; // the one made last

    HomePageEndless();

protected:
    void onEntered() override;

private:
    void initMenu();
    void initFaMatrixButton();
    void initSideButtons();
    void initMaxLayer();
    void initLeaderBoard();

    Weak<Node> m_leaderBoard; // hidden in the running scene, so that its list is there before it is asked for
};
