#pragma once
#include "Classes/Base/BaseDialog.h"

// Lies over all other dialogs and holds back touches and the back key while something is pending.
// Requests are counted, and end with the scene that they were made in. Screens ask through GlobalHelper.
class BlockingDialog : public BaseDialog {
protected:
    void enterOnTop();
    int addRequest(); // both answer how many there are now
    int removeRequest();
    bool isRequested() const { return m_showCount > 0; }
    void onLeft() override;

private:
    int m_showCount = 0;
};

// The invisible one.
class SwallowTouchLayer : public BlockingDialog {
public:
    static void show();
    static void hide();
    static void showFor(float seconds);
    static void showForDoubleTap() { showFor(0.3f); } // when a tap has brought a price under the finger

private:
    static inline Weak<SwallowTouchLayer> s_swallowTouchLayer;
};

// A small panel with three running dots.
class LoadingAnimation : public BlockingDialog {
public:
    LoadingAnimation();
    static void show();
    static void hide();

private:
    static inline Weak<LoadingAnimation> s_loadingAnimation;
};
