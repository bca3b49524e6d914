#pragma once
#include "engine/math/Color.h"
#include "engine/math/Vec2.h"
#include <string_view>
#include <vector>

class Node;
class Sprite;
class Texture;

// Odds and ends that screens and battles share: weighted draws, colours from tables, and moving or
// lining up nodes.
class KprCommon {
public:
    static int getIndexFromVecWeight(const std::vector<int>& weights); // 0 when nothing has weight
    static Color3B convertToColor3B(std::string_view text);            // "1C1C26"

    // One random point in each cell, not too near its neighbours; row by row from the lower left.
    static std::vector<Vec2> createRectPoints(int rows, int columns, const Rect& rect);

    static void changeAnchorPoint(Node* node, Vec2 anchor); // an unscaled, upright node stays where it is
    static float getNodeRealScale(const Node* node);        // as the screen shows it
    static void changeParent(Node* node, Node* newParent);  // keeps place and size on the screen; its actions end
    static void adjustLineNodePoints(const std::vector<Node*>& nodes, const std::vector<float>& gaps, Vec2 center);

    // The sprite's picture with `amount` added to each colour, or turned grey. Null for an empty sprite.
    static Texture* graylightWithSprite(Sprite* sprite, bool bright, int amount);

    static void printPoint(const char* name, Vec2 point);
    static void printVecPoints(const std::vector<Vec2>& points);
};
