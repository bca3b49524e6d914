#pragma once
#include "Classes/Base/ChildCreator.h"
#include "engine/node/Events.h"
#include "engine/node/Layer.h"
#include "engine/node/Touch.h"

class CommonTitleBanner;
class PlayerCoinUI;

// The root of every scene, page and dialog. It enters and leaves the running scene, hears touches
// when asked to, and knows the backgrounds, titles and top-bar counters that screens share. The back key
// comes through BackKeyHelper.
//
// While a scene is being built the running scene is still the old one: call runEnter(),
// addPlayerCoinUI() and disableAnyTouch() from onEntering() on.
class BaseLayer : public Layer {
public:
    enum EnterType { ENTER_NONE, ENTER_FADE_IN };
    enum LeaveType { LEAVE_NONE, LEAVE_FADE_OUT };
    static constexpr int enteredZ = 3; // in the running scene

    BaseLayer* runEnter(EnterType type = ENTER_NONE);
    void runLeave(LeaveType type = LEAVE_NONE); // once in its life

    void setOpacity(int opacity) override; // the children get the same value

    void registerTouchEvents(bool swallow); // heard after all children; a second call changes nothing
    void removeTouchEvents();
    void disableAnyTouch(float seconds); // of the whole screen

    virtual void onKeyReleased(events::Key key); // for whoever hands keys to a layer
    virtual void onKeyBackPressed() {}

    void addBackgroundWithColor(Color4B color);
    void addBackgroundWithFilename(const std::string& picture); // stretched over the window
    void addCommonBackground();
    void addHatBackground();
    void addGridBackground() { addHatBackground(); }
    void addGlobalBackground() { addGridBackground(); }

    void addGameTitleLogo(Vec2 point);
    CommonTitleBanner* createTitle(const std::string& text, Vec2 point = {}); // (0, 0): at the upper left

    PlayerCoinUI* addPlayerCoinUI(); // to the running scene, where it outlasts the layer
    virtual PlayerCoinUI* getPlayerCoinUI() const;
    void setPlayerCoinUIVisible(bool visible);
    void addExpRank();
    void addDiamondUI(bool withGrowthFund);

    ChildCreator& getChildCreator() { return m_childCreator; }

protected:
    static constexpr int backgroundZ = -10;

    virtual bool onTouchBegan(Touch&) { return true; }
    virtual void onTouchMoved(Touch&) {}
    virtual void onTouchEnded(Touch&) {}
    virtual void onTouchCancelled(Touch& touch) { onTouchEnded(touch); }

    TouchListener m_touches; // of registerTouchEvents()
    ChildCreator m_childCreator{this};
    Vec2 m_titlePosition;
    BaseLabel* m_titleLabel = nullptr; // of createTitle()

private:
    void addGrowthFundButton();

    Weak<PlayerCoinUI> m_coinUI;
    Weak<Node> m_touchHolder;
    bool m_leaving = false;
};
