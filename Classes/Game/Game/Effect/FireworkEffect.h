#pragma once
#include "Classes/Base/BaseNode.h"

// Fifty coloured sparks that shoot up and fall back, out of an opening chest. It starts when it is added to the scene
// and removes itself.
class FireworkEffect : public BaseNode {
public:
    FireworkEffect();

private:
    void play();
    void throwSpark();
};
