#pragma once
#include "engine/widget/Button.h"

// One plate of the home scene's bar. Its icon is a child of the bar, so that it lies above all plates and
// can glide while they jump.
class HomeSelectorItem : public Button {
public:
    static constexpr float shortWidth = 228;
    static constexpr float longWidth = 322; // while it is the chosen one
    static constexpr float height = 192;
    static constexpr const char* shortPicture = "home_selector_bg_short.png";

    HomeSelectorItem(Node* icon, bool touchEnable);

    bool getTouchEnable() const { return m_touchEnable; } // else its page is still locked
    void setSelected(bool selected, bool animated);       // the icon follows to where the plate stands now

    void onPress() override;
    void onRelease() override;

private:
    void scaleIcon(float factor);

    Node* m_icon;
    float m_baseScale;
    float m_currentScale;
    bool m_touchEnable;
};
