#pragma once
#include "Classes/Base/BaseNode.h"
#include <cstdint>
#include <optional>

class BaseSprite;

// Knows whether the finger is on a sprite and, when asked to, shrinks the sprite as a button would.
class TouchScale {
public:
    bool getSelecting() const { return m_selecting; }
    bool getShowAction() const { return m_showAction; }
    void setShowAction(bool show) { m_showAction = show; }

    void setRestScale(float scale) { m_restScale = scale; }
    void follow(BaseSprite* sprite, Vec2 finger);
    void release(BaseSprite* sprite, bool atOnce);

private:
    void select(BaseSprite* sprite, bool selecting);

    std::optional<float> m_restScale; // unless told, the sprite's at the first touch
    bool m_selecting = false;
    bool m_showAction = false;
};

// Makes a sprite touchable that is no button: cards, icons, goods. It tells a tap from a long press and
// can let the finger drag the sprite. All of these nodes together serve one finger at a time.
class TouchSpriteNode : public BaseNode {
public:
    using Callback = Function<void(BaseSprite*)>;

    explicit TouchSpriteNode(BaseSprite* sprite);
    static TouchSpriteNode* create(BaseSprite* sprite, Callback onShortTouch);
    static TouchSpriteNode* create(BaseSprite* sprite, Callback onBegin, Callback onEnd); // draggable

    void showTouchAction() { m_touchScale.setShowAction(true); }
    void setRestScale(float scale) { m_touchScale.setRestScale(scale); } // for a sprite that effects swell

    Callback getOnShortTouchFunc() const { return m_onShortTouch; }
    void setOnShortTouchFunc(Callback function) { m_onShortTouch = std::move(function); }
    Callback getOnLongTouchFunc() const { return m_onLongTouch; }
    void setOnLongTouchFunc(Callback function) { m_onLongTouch = std::move(function); }
    const Rect& getTouchRect() const { return m_touchRect; }
    void setTouchRect(const Rect& rect) { m_touchRect = rect; } // of the window; touches outside it are ignored
    bool getEnableMove() const { return m_enableMove; }
    void setEnableMove(bool enable) { m_enableMove = enable; }

protected:
    virtual bool onTouchBegan(Touch& touch);
    virtual void onTouchMoved(Touch& touch);
    virtual void onTouchEnded(Touch& touch);
    virtual void onTouchCancelled(Touch& touch); // no tap, but what was dragged is dropped
    void onEntering() override;
    void onLeft() override;

private:
    void letGoOfTouch();

    static inline Weak<TouchSpriteNode> s_currentTouch; // the node that has the finger

    Weak<BaseSprite> m_sprite;
    Callback m_onBegin;
    Callback m_onEnd;
    Callback m_onShortTouch;
    Callback m_onLongTouch;
    Rect m_touchRect;
    bool m_enableMove = true;
    TouchScale m_touchScale;
    TouchListener m_touches;
    std::int64_t m_beganAt = 0; // milliseconds
    Vec2 m_lastLocation;
    Vec2 m_spriteStart; // in the window
};

// The plainest way to hear a tap on a sprite.
class PressSpriteNode : public BaseNode {
public:
    PressSpriteNode(BaseSprite* sprite, Function<void(BaseSprite*)> onPress);
    static PressSpriteNode* create(BaseSprite* sprite, Function<void(BaseSprite*)> onPress);

protected:
    virtual bool onTouchBegan(Touch& touch);
    virtual void onTouchEnded(Touch& touch);
    void onEntering() override;
    void onLeft() override { m_touches.remove(); }

private:
    Weak<BaseSprite> m_sprite;
    Function<void(BaseSprite*)> m_onPress;
    TouchListener m_touches;
    Vec2 m_beganAt;
};
