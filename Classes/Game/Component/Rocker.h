#pragma once
#include "Classes/Base/BaseNode.h"

// The joystick that steers the mage. By the player's setting it either stays in its place and is always
// shown, or jumps under the finger for the length of a drag. It lets its touches through.
class Rocker : public BaseNode {
public:
    using OnMove = Function<void(float heading, float strength)>; // strength: 0 in the middle, 1 at the rim

    Rocker(const std::string& basePicture, const std::string& knobPicture, Function<void()> onBegin, OnMove onMove,
           Function<void()> onEnd);
    static Rocker* create(const std::string& basePicture, const std::string& knobPicture, Function<void()> onBegin,
                          OnMove onMove, Function<void()> onEnd);

    void updateWithTouchPoint(Vec2 point);
    void stop(bool callEnd);
    void setEnabled(bool enabled, bool callEnd); // disabling stops it; entering a scene enables it

    void setVisible(bool visible) override; // hides only the children: a hidden node would hear no touch

protected:
    virtual bool onTouchBegan(Touch& touch);
    virtual void onTouchMoved(Touch& touch) { updateWithTouchPoint(touch.getLocation()); }
    virtual void onTouchEnded(Touch&) { stop(true); }
    virtual void onTouchCancelled(Touch& touch) { onTouchEnded(touch); }
    void onEntering() override;
    void onLeft() override { m_touches.remove(); }

private:
    Function<void()> m_onBegin;
    OnMove m_onMove;
    Function<void()> m_onEnd;
    bool m_fixed;
    Node* m_knob;
    float m_reach; // of the knob, from the middle
    TouchListener m_touches;
    bool m_enabled = true;
    bool m_dragged = false;
    Vec2 m_restPosition;
    Vec2 m_touchStart; // in the window
};
