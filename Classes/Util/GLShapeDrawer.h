#pragma once
#include "engine/math/Color.h"
#include "engine/math/Vec2.h"

class Node;
class Sprite;

// Lines and boxes out of stretched pictures. The game draws warning lines and frames with it; the rest
// shows the developer where things are.
class GLShapeDrawer {
public:
    // For the caller to add.
    static Sprite* drawLine(Vec2 from, Vec2 to, Color3B color, float opacity, float width);
    static Node* drawRect(const Rect& rect, Color4B fill, float border, Color4B borderColor);

    // Put into the running scene.
    static Sprite* drawTempCircle(Vec2 center, float radius, bool removeLater);
    static Sprite* drawTempDot(Vec2 point, bool removeLater);
    static Sprite* drawTempLine(Vec2 from, Vec2 to, bool removeLater, int kind); // 1 red, 2 green, else black
    static Node* drawTempRect(const Rect& rect, bool removeLater);
};

// The same within a node, over all its other children.
class TestDraw {
public:
    static void drawRect(Node* node, const Rect& rect, Color4B color); // filled
    static void drawLine(Node* node, Vec2 from, Vec2 to, Color3B color);
};
