#pragma once
#include "engine/math/Vec2.h"

class LightSpotRisingEffect;
class Node;

// Spots of light over something that has just been upgraded: a skill card, a cloak, a book. A larger area gets more.
struct FlastDotGroupEffect {
    static LightSpotRisingEffect* show(const Rect& area, float seconds, Node* parent, float rate);
};
