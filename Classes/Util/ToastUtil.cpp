/*
 * Shows a text label on the running scene that pops up, floats upwards while fading and then
 * removes its own node. The public calls differ in text and place and end in showToastWithPoint(),
 * which takes away the toast still showing before it adds the new one. A weak reference to the
 * current toast links one call to the next.
 */
#include "Classes/Util/ToastUtil.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Service/LanguageService.h"
#include "engine/node/Layer.h"
#include "engine/node/Stage.h"

namespace {

constexpr float fontSize = 60;
constexpr float sideMargins = 300;
constexpr Color4B plateColor = {24, 16, 40, 215};
constexpr int toastZ = 3; // that of full-screen layers, over which it lies by coming later

Label* makeLabel(const std::string& text, bool effectLabel)
{
    // The margin is the total of both sides: 150 each when the toast is centred.
    const Size box(stage::size().width - sideMargins, 0);
    if (effectLabel)
        return EffectLabel::create(text, fontSize, false, Color3B{255, 255, 255}, box);

    Label* label = BaseLabel::create(text, fontSize, BaseLabel::NORMAL, false, box);
    label->setOutline({0, 0, 0, 255}, 2);
    label->setLineHeight(label->getLineHeight() + 20);
    return label;
}

class ToastLabelNode : public Node {
public:
    static inline Weak<ToastLabelNode> s_current;

    ToastLabelNode(Label* label, Vec2 point, float delay)
    {
        add(label, {.at = point, .scale = 0.9f});
        label->setColor({255, 255, 255});
        label->setVisible(false);

        // It comes up over cards and their texts, which would read as part of it.
        Node* plate = label->add(make<ColorLayer>(plateColor, label->getSize()), {.z = -1});
        // The extra 0.15 is the time of the label's two scale steps, 0.1 and 0.05, so that plate
        // and text begin to fade together.
        plate->run({wait(delay + 0.15f), easeIn(2.5f, fadeOut(1))});
        // The fade follows t to the power 2.5, so halfway through only about 18 percent of it is
        // done, while the rise is even.
        label->run({
            wait(delay),
            appear(),
            scaleTo(0.1f, 1.1f),
            scaleTo(0.05f, 1),
            together({easeIn(2.5f, fadeOut(1)), moveBy(1, {0, 120})}),
            call([this] { removeSelf(); }),
        });
    }
};

} // namespace

void ToastUtil::showToastTop(const std::string& text, float delay, bool effectLabel)
{
    showToastWithPoint(text, {stage::size().width / 2, stage::size().height * 0.75f}, delay, effectLabel);
}

void ToastUtil::showToastCenter(const std::string& text, float delay, bool effectLabel)
{
    showToastWithPoint(text, stage::size() / 2, delay, effectLabel);
}

void ToastUtil::showToastWithPoint(const std::string& text, Vec2 point, float delay, bool effectLabel)
{
    if (Node* showing = ToastLabelNode::s_current)
        showing->removeSelf();
    // Without a scene the text is dropped, though an earlier toast has already gone.
    if (Scene* scene = stage::scene())
        ToastLabelNode::s_current =
            scene->add(make<ToastLabelNode>(makeLabel(text, effectLabel), point, delay), {.z = toastZ});
}

void ToastUtil::showPlayVideoFailed() { showVideoADLoading(); } // either way the player can only try later

void ToastUtil::showVideoADLoading() { showToastCenter(LanguageService::getText("视频还没准备好")); }
