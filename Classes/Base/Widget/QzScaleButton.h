#pragma once
#include "engine/widget/Button.h"
#include <string>

enum class EffectType;

// The feel of everything that can be pressed: it shrinks a little under the finger.
namespace pressFeel {
constexpr float seconds = 0.1f;
constexpr float scale = 0.9f;
} // namespace pressFeel

// A picture to press, and the root of the game's buttons. It shrinks under the finger and clicks after
// its function has run. Like every button it belongs into a Menu.
class QzScaleButton : public Button {
public:
    QzScaleButton(const std::string& picture, Function<void(Object*)> onClick);
    static QzScaleButton* create(const std::string& picture, Function<void(Object*)> onClick);

    float getInitScale() const { return m_initScale; }
    void setInitScale(float scale); // its scale at rest
    EffectType getSoundType() const { return m_soundType; }
    void setSoundType(EffectType type) { m_soundType = type; }
    const std::string& getTagString() const { return m_tagString; }
    void setTagString(const std::string& text) { m_tagString = text; }

    // Small pictures on the button that stay upright however it turns. They are placed by shares of its size.
    void addAttachSprite(const std::string& picture, Vec2 share);
    void showAttachSprite(bool fade);
    void hideAttachSprite(bool fade);
    Node* createBubble(); // a glassy bubble around the icon, for good

    void setRotation(float degrees) override;
    void onPress() override;
    void onRelease() override;
    void onClick() override;

protected:
    explicit QzScaleButton(Function<void(Object*)> onClick); // for buttons that bring their own pictures

private:
    std::string m_tagString;
    float m_initScale = 1;
    EffectType m_soundType;
    Node* m_attachNode = nullptr;
};
