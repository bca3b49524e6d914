#pragma once
#include "Classes/Home/HomePageBase.h"

// The home page that sells and upgrades cloaks and magic books.
class HomePageShop : public HomePageBase {
public:
    HomePageShop();
};
