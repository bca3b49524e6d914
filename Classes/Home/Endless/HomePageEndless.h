#pragma once
#include "Classes/Home/HomePageBase.h"

// The home page of the endless mode: the best floor so far, the start of a run, and the ways to the magic array and
// the leaderboard. It stays empty until the player has earned that mode.
class HomePageEndless : public HomePageBase {
public:
    static inline Weak<HomePageEndless> instanceHomePageEndless; // the one made last

    HomePageEndless();

private:
    void initMenu();
    void initFaMatrixButton();
    void initSideButtons();
    void initMaxLayer();
};
