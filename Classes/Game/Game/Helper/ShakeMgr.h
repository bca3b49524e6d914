#pragma once
#include "Classes/Base/BaseNode.h"
#include <map>

// Shakes a room's view. Shakes that overlap do not add up: on each axis the strongest wins. Each room has one of these
// as its child; everybody else goes through ShakeScreen.
class ShakeMgr : public BaseNode {
public:
    explicit ShakeMgr(Node* gameScreen); // where that stands now is its place of rest

    // Both answer an id.
    int createShake(int count, float period, Vec2 offset); // there and back, so many times
    int createRotateShake();
    void stopShake(int id); // one that is over is no matter

    void update(float dt) override;

private:
    int startShake(Action motion);
    void moveScreen();

    std::map<int, Node*> m_drivers; // children that make one shake's motion each
    int m_nextId = 0;
    Weak<Node> m_gameScreen;
    Vec2 m_screenOrigin;
};
