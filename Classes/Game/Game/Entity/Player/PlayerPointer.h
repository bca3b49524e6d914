#pragma once
#include "Classes/Base/BaseNode.h"

// The arrow at the mage that shows where, and how far, the joystick is pushed.
class PlayerPointer : public BaseNode {
public:
    PlayerPointer();

    void updateInfo(float angle, float ratio);
    void stop();

private:
    Node* m_circle;
    Node* m_arrow;
    float m_lastAngle = pi / 2;
};
