#pragma once
#include "Classes/Home/HomePageBase.h"

// The home page of the endless mode. It stays empty until the player has earned that mode.
class HomePageEndless : public HomePageBase {
public:
    HomePageEndless();
};
