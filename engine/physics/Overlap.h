#pragma once
#include "engine/math/Vec2.h"
#include <optional>
#include <span>
#include <vector>

// A shape where it stands in the window.
struct PlacedShape {
    enum class Form : unsigned char { none, circle, polygon, loop, chain }; // none: squeezed flat

    Form form = Form::none;
    float radius = 0;         // of a circle, whose middle is the one point
    std::vector<Vec2> points; // counter-clockwise
};

// Do two turned outlines touch, where, and across which face.
namespace overlap {

// How far one would have to move to get clear of the other; 0 or less when they are apart.
float depth(const PlacedShape& a, const PlacedShape& b);
bool reaches(const PlacedShape& shape, const Rect& rect, float depth); // deeper than that

struct Meeting {
    Vec2 points[2];
    int count;
    Vec2 normal; // of the face by which the other shape came into the wall
};
// Of two that overlap; `way` is how the other one has just moved, as the wall sees it.
Meeting describe(const PlacedShape& wall, const PlacedShape& other, Vec2 way);
float thickness(const PlacedShape& shape); // without end for a hollow one

bool holds(const PlacedShape& shape, Vec2 point); // the edge is outside

struct Entry {
    float distance;
    Vec2 normal;
};
std::optional<Entry> enter(const PlacedShape& shape, Vec2 from, Vec2 direction, float length); // a unit direction

std::vector<Vec2> hull(std::span<const Vec2> points); // counter-clockwise, from the lowest of the leftmost

} // namespace overlap
