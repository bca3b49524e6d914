#pragma once
#include "Classes/Base/BaseNode.h"

class BaseSkeletonAnimation;

// A figure on the map that idles until the mage comes near, and then plays an animation once. The owl that offers
// coins is one.
class GameTriggerAnimatiton : public BaseNode {
public:
    // onTrigger runs as that animation starts, onComplete at its end.
    GameTriggerAnimatiton* show(const std::string& skeleton, const std::string& idleAnimation,
                                const std::string& triggerAnimation, Vec2 point, Function<void()> onTrigger,
                                Function<void()> onComplete);
    void createTrigger();      // show() makes the first; each answers once
    void createBlockPhysics(); // the mage cannot walk through its feet

    bool getKeepStayAfterTrigger() const { return m_keepStay; }
    void setKeepStayAfterTrigger(bool stay) { m_keepStay = stay; } // else it is gone after its animation

private:
    void onTriggerEvent();

    BaseSkeletonAnimation* m_skeleton = nullptr;
    std::string m_idleAnimation;
    std::string m_triggerAnimation;
    Function<void()> m_onTrigger;
    Function<void()> m_onComplete;
    bool m_keepStay = true;
};
