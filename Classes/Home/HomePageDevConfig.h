#pragma once
#include "Classes/Home/HomePageBase.h"

// The developers' home page: the rooms, skills, artifacts and curses of a test run, which are stored, a few switches,
// which last until the program ends, and the start. No button leads here: with the switch devConfig a double tap does,
// and a test run returns here.
class HomePageDevConfig : public HomePageBase {
public:
    HomePageDevConfig();

private:
    void initRoomList();
    void initEditorButtons();
    void initNumbers();
    void initSwitches();
};
