#pragma once
#include "Classes/Base/BaseNode.h"

class GSFamatrixGemstoneView;

// One draw on a magic array: a light runs over the holes, slows down, and bursts on the one that was drawn. It belongs
// beside the view, into the same parent. Nothing can be touched while it runs.
class GSDrawGemstoneEffect : public BaseNode {
public:
    // The gemstone is raised and saved at once; the function hears of it when the light has got there. False, and
    // nothing has changed, when all are full.
    bool init(GSFamatrixGemstoneView* view, Function<void(int hole)> onDrawn);

protected:
    void onEntering() override;
    void onLeft() override { giveTouchesBack(); }

private:
    void giveTouchesBack();

    bool m_blocking = false;
};
