#pragma once
#include "Classes/Base/BaseDialog.h"
#include <vector>

class ShapeNode;

// The dark mask of tutorials and tips, with holes through which the controls that matter stay visible.
// The area and the holes are given in the window's space.
class ClippingGuideLayer : public BaseDialog {
public:
    explicit ClippingGuideLayer(const Rect& area);
    static ClippingGuideLayer* create(); // over the whole window
    static ClippingGuideLayer* create(const Rect& area) { return make<ClippingGuideLayer>(area); }

    // A touch in a hole goes on to the control below, unless the hole swallows it.
    void addVisibleRect(const Rect& rect);
    void addVisibleSprite(const std::string& picture, Vec2 center, float scale, bool swallow,
                          Function<void()> onTouch = {});
    void addVisibleScale9Sprite(const std::string& picture, Vec2 center, Size size, bool swallow,
                                Function<void()> onTouch = {});
    void clearVisibleRect();

    Function<void()> getOnTouchVisibleAreaFunc() const { return m_onTouchHole; }
    void setOnTouchVisibleAreaFunc(Function<void()> function) { m_onTouchHole = std::move(function); }
    Function<void()> getOnTouchInVisibleAreaFunc() const { return m_onTouchMask; }
    void setOnTouchInVisibleAreaFunc(Function<void()> function) { m_onTouchMask = std::move(function); }
    bool getCloseOnTouchOutside() const { return m_closeOnTouchOutside; }
    void setCloseOnTouchOutside(bool close) { m_closeOnTouchOutside = close; }

protected:
    bool onTouchBegan(Touch& touch) override;

private:
    struct VisibleRect {
        Rect rect;
        bool swallow = false;
        Function<void()> onTouch = {};
    };

    Rect m_area;
    std::vector<VisibleRect> m_holes;
    ShapeNode* m_stencil;
    Function<void()> m_onTouchHole;
    Function<void()> m_onTouchMask;
    bool m_closeOnTouchOutside = false;
};
