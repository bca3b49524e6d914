#pragma once
#include "tests/support/UiStage.h"

// The real game on its home page, with the day's mail put away.
class Player : public UiStage {
public:
    Player() : Player(Options{}) {}
    explicit Player(Options options);

    void goBack();
    void tapBar(int page);
    void openPage(int page);
    void tapButton(const char* picture); // the topmost one on the screen that shows it
    void choose(const char* chinese); // taps the text in the current language, and waits for the scene it may lead to
};
