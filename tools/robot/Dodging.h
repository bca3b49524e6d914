#pragma once
#include "tools/robot/Lookout.h"
#include <optional>

namespace robot {

class Floor;

using Move = std::optional<float>; // a heading; none: stand and fire

// Tries a few ways in thought, and answers the wished move if that is safe, else the safest that is near to it.
Move dodge(const Floor& floor, const std::vector<Threat>& threats, Vec2 feet, float speed, Move wish, Move last);

} // namespace robot
