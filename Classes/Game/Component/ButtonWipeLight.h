#pragma once
#include "Classes/Base/BaseNode.h"

// A band of light that sweeps up and down over a button for ever, to draw the eye to it.
class ButtonWipeLight : public BaseNode {
public:
    ButtonWipeLight(float width, Vec2 from, Vec2 to);                    // within a strip
    ButtonWipeLight(Vec2 center, float radius);                          // within a circle
    ButtonWipeLight(Vec2 center, const std::string& picture, Size size); // within the shape of a nine-slice

private:
    void runWipeAction(Node* clipper, float width, Vec2 from, Vec2 to);
};
