#pragma once
#include "Classes/Base/BaseNode.h"

class Sprite;

// A slanted glint that sweeps across a sprite and shows only on its opaque pixels. It adds itself to
// that sprite.
class SparkEffect : public BaseNode {
public:
    static SparkEffect* create() { return make<SparkEffect>(); }

    void show(Sprite* target); // once
    void showRepeat(Sprite* target);

private:
    Node* createSpark(Sprite* target);
};
