#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/TextureSer.h"
#include "engine/picture/Picture.h"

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

void HintLine::runLightAction()
{
    if (m_type != AIM)
        return;
    const auto showFor = [this](Strong<SpriteFrame> frame) {
        return Action{call([this, frame] { setFrame(frame); }), wait(0.1f)};
    };
    if (SpriteFrame* light = TextureSer::getInstance()->getLightSpriteFrame(aimPicture))
        run(forever({showFor(light), showFor(getFrame())}));
}
