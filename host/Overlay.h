#pragma once
#include "engine/core/Object.h"
#include <string>

class Node;

// What a phone would show in front of the game: the advertisement, the store's sheet or page, and short tips.
// The Java side says what; it lies on top of whichever scene runs.
class Overlay : public Object {
public:
    void showPanel(std::string heading, std::string detail); // no heading: no panel
    void showTip(std::string text);                          // no text: no tip
    void keepOnScreen();                                     // once a frame, since scenes come and go
    void passBackKey() const;                                // to the game, unless a panel lies in front of it

private:
    void takeDown();

    std::string m_heading;
    std::string m_detail;
    std::string m_tip;
    Weak<Node> m_shown;
};
