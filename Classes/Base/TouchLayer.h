#pragma once
#include "Classes/Base/BaseLayer.h"
#include <vector>

// Takes and reports every touch on the screen, except inside its shield rectangles, which it leaves to
// what lies below. Dialogs notice a touch beside them with it.
class TouchLayer : public BaseLayer {
public:
    TouchLayer(Function<void(Vec2)> onTouch, bool swallow);
    static TouchLayer* create(Function<void(Vec2)> onTouch, bool swallow);

    void addShieldRect(const Rect& rect) { m_shields.push_back(rect); } // in the window's space

protected:
    bool onTouchBegan(Touch& touch) override;

private:
    std::vector<Rect> m_shields;
    Function<void(Vec2)> m_onTouch;
    bool m_swallow;
};
