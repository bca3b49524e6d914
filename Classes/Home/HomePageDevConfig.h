#pragma once
#include "Classes/Home/HomePageBase.h"

// The developers' home page, from which test runs start. No button leads there: with the switch devConfig a
// double tap does, and a test run returns to it.
class HomePageDevConfig : public HomePageBase {
public:
    HomePageDevConfig();
};
