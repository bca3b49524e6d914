#pragma once
#include "Classes/Home/HomePageBase.h"

// The home page of the daily challenge: today's bosses one after another. The first attempt of a day is
// free. The page stays empty until the player has earned the mode.
class DayChallengeLayer : public HomePageBase {
public:
    DayChallengeLayer();

private:
    void initMenu();
};
