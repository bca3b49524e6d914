#pragma once
#include "engine/math/Vec2.h"
#include <optional>
#include <string_view>

class Node;

namespace robot {

// All that the robot does to the game: a thumb on the stick, a finger that taps, the back key and the keyboard. The
// game hears it in its next frame.
class Hands {
public:
    void steer(std::optional<float> heading); // none: lets go, and the mage stands and fires
    void tap(const Node* node);               // on its middle
    void pressBack();
    void type(std::string_view text); // and Enter

private:
    bool m_steering = false;
};

} // namespace robot
