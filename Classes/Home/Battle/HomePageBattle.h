#pragma once
#include "Classes/Home/HomePageBase.h"

// The page that the game opens on: the scenery, the start of a normal run, the player's rank and diamonds,
// and small buttons down both sides.
class HomePageBattle : public HomePageBase {
public:
    HomePageBattle();

    static void startGame(); // always on the easy difficulty

    // A third scenery, the mage in flight between the towers, which no edition shows at present.
    void initBuildings();
    void initPlayer();
    void initFlows();

private:
    void initMenu();
    void createOtherBtn();
    void createIAPButton();
};
