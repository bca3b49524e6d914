#pragma once
#include "Classes/Base/BaseLayer.h"

// A hidden way to diamonds for testers, on the home scene. The setting "touch.code" names the quarters of
// the screen to touch in turn, as digits: 1 and 2 above, 3 and 4 below. Without it the layer does nothing,
// and it never takes a touch from anybody.
class TouchPasswordToGetDiamond : public BaseLayer {
public:
    TouchPasswordToGetDiamond();

private:
    bool onTouchBegan(Touch& touch) override;

    std::string m_code;
    std::string m_touched; // the last quarters, as many as the code has
};
