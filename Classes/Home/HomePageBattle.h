#pragma once
#include "Classes/Home/HomePageBase.h"

// The page that the game opens on: the scenery, the start of a normal run, the player's rank and diamonds,
// and small buttons down both sides.
class HomePageBattle : public HomePageBase {
public:
    HomePageBattle();

private:
    void initMenu();
    void createOtherBtn();
    void createIAPButton();
};
