#pragma once
#include "Classes/Base/BaseLayer.h"

// One page of the home scene. It fills the window, and stands at (0, 0) while it is the one that is shown.
class HomePageBase : public BaseLayer {
public:
    // For pages that want to know; the home scene slides its pages without telling them.
    virtual void onMoveOut() {}
    virtual void onMoveIn() {}

    // The small buttons stand in a column on each side, counted from the top.
    static Vec2 getSmallBtnPoint(bool left, int index);

protected:
    void createTestInfo(const std::string& text); // a large caption for developers' pages
};
