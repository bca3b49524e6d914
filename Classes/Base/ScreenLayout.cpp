#include "Classes/Base/ScreenLayout.h"
#include "engine/node/Stage.h"

namespace screen {

Vec2 center() { return stage::size() / 2; }
float designBottom() { return (stage::size().height - designHeight) / 2; }
float designTop() { return designBottom() + designHeight; }
bool isTall() { return stage::size().width / stage::size().height < 0.5f; }
float topBarY() { return stage::size().height - (isTall() ? 170 : 80); }

} // namespace screen
