#pragma once
#include "Classes/Base/BaseNode.h"

// The base of what flashes up on the room's map and is gone again: blasts, dust, lightning, the mage's skills.
// An effect puts itself on the map and scrolls with it, so nobody needs to keep it:
//   make<GroundCrack>()->show(point);
// Points are in the map's space. Outside a room an effect goes nowhere and ends with the frame.
class BaseGameEffect : public BaseNode {
public:
    void addSelfToMap(Vec2 point); // over all characters
    void addSelfToMap(Vec2 point, int z);
    void addSelfToMapAndRomoveWithDelay(float seconds, Vec2 point);
    void addSelfToMapAndRomoveWithDelay(float seconds, Vec2 point, int z);
};
