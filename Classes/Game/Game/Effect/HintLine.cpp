/*
 * Stretches a single picture into a line between two points, by placing it at their middle,
 * scaling it to their distance and turning it. coverWayOf builds on that to cover the path of a
 * moving box, and runLightAction makes the aiming kind blink.
 */
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/TextureSer.h"
#include "engine/picture/Picture.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr const char* aimPicture = "aim_line.png";
constexpr float redThickness = 100;

} // namespace

HintLine::HintLine(LineType type) : BaseSprite(type == AIM ? aimPicture : "ui_line.png"), m_type(type)
{
    if (type == RED) {
        BaseSprite::setColor({255, 52, 35});
        BaseSprite::setOpacity(80);
    }
}

void HintLine::setLineInfo(Vec2 from, Vec2 to)
{
    setPosition((from + to) / 2);
    setScale(scaleForWidth(this, from.distance(to)), m_type == RED ? scaleForHeight(this, redThickness) : 1);
    setRotation(-toDegrees((to - from).heading()));
}

void HintLine::coverWayOf(Size box, Vec2 from, Vec2 to)
{
    const Vec2 way = (to - from).normalized();
    // These are the box's extents along and across the way. A box of 60 by 140 moving right has 60
    // along, so the line reaches 30 beyond both ends, and 140 across.
    const float along = std::abs(way.x) * box.width + std::abs(way.y) * box.height;
    const float across = std::abs(way.y) * box.width + std::abs(way.x) * box.height;
    setLineInfo(from - way * along / 2, to + way * along / 2);
    // Must follow setLineInfo, which sets both scales and would undo this thickness.
    setScale(getScaleX(), scaleForHeight(this, std::max(across, redThickness)));
}

void HintLine::runLightAction()
{
    if (m_type != AIM)
        return;
    // The captured Strong holds each frame while the sprite is showing the other one.
    const auto showFor = [this](Strong<SpriteFrame> frame) {
        return Action{call([this, frame] { setFrame(frame); }), wait(0.1f)};
    };
    if (SpriteFrame* light = TextureSer::getInstance()->getLightSpriteFrame(aimPicture))
        run(forever({showFor(light), showFor(getFrame())}));
}
