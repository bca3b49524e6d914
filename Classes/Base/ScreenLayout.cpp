/*
 * Works each place out from the stage's size at the time of the call and stores nothing.
 */
#include "Classes/Base/ScreenLayout.h"
#include "engine/node/Stage.h"

namespace screen {

Vec2 center() { return stage::size() / 2; }
// Half of the surplus height: a window 2688 high gives (2688 - 2208) / 2 = 240. A window lower
// than the design gives a negative value.
float designBottom() { return (stage::size().height - designHeight) / 2; }
float designTop() { return designBottom() + designHeight; }
Vec2 bandPoint(float fromMiddle, float fromDesignBottom)
{
    return {center().x + fromMiddle, designBottom() + fromDesignBottom};
}
bool isTall() { return stage::size().width / stage::size().height < 0.5f; }
float topBarY() { return stage::size().height - (isTall() ? 170 : 80); }

} // namespace screen
