#pragma once
#include "Classes/Home/HomePageBase.h"

// The encyclopedia: the home page on which the player looks up skills and artifacts.
class HomePageInstructions : public HomePageBase {
public:
    HomePageInstructions();
};
