/*
 * Opens a variable board at one fixed size and leaves the building to the base class.
 */
#include "Classes/Base/BaseBoard.h"

namespace {

constexpr Size standardSize = {1050, 800};

} // namespace

void BaseBoard::initWithTitle(const std::string& title, bool touchEmpty)
{
    // Both base calls take the height before the width.
    initWithDefault(title, standardSize.height, touchEmpty, standardSize.width);
}

void BaseBoard::initWithTitle(const std::string& title, Vec2 center, bool touchEmpty)
{
    initWithCenter(title, center.y, standardSize.height, touchEmpty, standardSize.width);
}
