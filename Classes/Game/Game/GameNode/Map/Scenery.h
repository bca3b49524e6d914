#pragma once
#include "engine/picture/Sprite.h"
#include <string>

// Small words that maps, doors, bar and lobby are dressed with.

std::string mapPicture(int mapId, std::string_view name);       // (3, "door") is "map3_door.png"
std::string numberedPicture(std::string_view stem, int number); // ("bar_brick", 2) is "bar_brick_2.png"

Sprite* addPicture(Node* parent, std::string_view picture, const Place& place = {});
void stretch(Node* node, Size size);

// A rail from one height up to another: STEM_bottom.png, STEM_middle.png stretched, STEM_top.png.
void addSideBar(Node* parent, const std::string& stem, float x, float bottom, float top);

// The Christmas string of bulbs, as wide as the window; it hangs `drop` of its own points below the point.
void addColorLights(Node* parent, Vec2 point, float drop, int z);
