#pragma once
#include "Classes/Base/BaseLayer.h"

// A modal layer. While it is shown, which means in the scene and visible, it takes every touch that
// its children leave and counts as an open dialog.
class BaseDialog : public BaseLayer {
public:
    ~BaseDialog() override;
    static bool liesOver(const Node* layer); // any visible one in its scene

    void setVisible(bool visible) override;
    virtual void onShow();
    virtual void onHide();

    // Runs each time the dialog is hidden or leaves the scene.
    Function<void()> getOnCloseFunc() const { return m_onClose; }
    void setOnCloseFunc(Function<void()> function) { m_onClose = std::move(function); }

    void addGrayLayer();
    void setGrayLayerVisible(bool visible);
    void hideGrayLayerWithDuration(float seconds);
    BaseSprite* createBoardTitle(const std::string& title);

    // A touch beside the content (in the window's space) or the back key calls the function; without
    // one the dialog leaves in the next frame.
    void createTouchEmptyToClose(const Rect& content, Function<void()> close = {});
    void createTouchEmptyToClose(Vec2 center, Size size, Function<void()> close = {});

protected:
    static constexpr Color4B maskColor = {0, 0, 0, 200};

    // Who overrides these two calls them on.
    void onEntering() override;
    void onLeft() override { onHide(); }

    void addCloseHint(Vec2 point);

private:
    Weak<Node> m_grayLayer;
    Function<void()> m_onClose;
    bool m_shown = false;
};
