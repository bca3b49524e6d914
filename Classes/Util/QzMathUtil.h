#pragma once
#include "engine/math/Vec2.h"
#include <vector>

class PointArray;

struct RectIntersectResult {
    bool hit = false; // false: all the rest is zero
    Vec2 edgeStart;   // the edge runs the way that is nearer to the ray's
    Vec2 edgeEnd;
    Vec2 point;
    int edgeIndex = 0; // bottom, right, top, left
};

// The geometry that aiming, bouncing and curved flights share. Angles are radians, counter-clockwise from +x.
class QzMathUtil {
public:
    static void adjustAngleToMPI2(float& angle);           // into [0, 2 pi]
    static float getMinAbsAngleDistance(float a, float b); // in [0, pi]
    static float getChangeAngle(float from, float to);     // the shorter turn, in [-pi, pi]
    static Vec2 rotateCenterWithAngle(Vec2 point, Vec2 center, float angle);

    // A ray against the walls of a box. It never hits a wall that it starts on; a corner sends it straight back.
    static RectIntersectResult getRectIntersectResult(const Rect& rect, Vec2 origin, float angle);
    static bool getRectReflect(const Rect& rect, Vec2 origin, float angle, Vec2& hitPoint, float& reflectedAngle);
    // Where a shot bounces, and last where its length runs out. Empty when it starts outside.
    static std::vector<Vec2> getShootPathPoints(const Rect& rect, Vec2 origin, float angle, float length);

    // An arc from the leftmost point of the ellipse, which is then turned about its centre.
    static PointArray* createEllipsePoints(int radiusX, int radiusY, int count, Vec2 center, float rotation,
                                           float sweep, bool clockwise);
    // From (0, 0) over the apex down to (scale * width, 0).
    static PointArray* getParaTrack(float scale, float width, float height, int count);

    // A fall, in which height = gravity * (seconds / pace)^2.
    static float getFallingDuration(float gravity, float pace, float height);
    static float getFallingHeight(float gravity, float pace, float seconds);

    static Rect getTwoRectIntersection(const Rect& a, const Rect& b); // a side of 0 or less when they are apart
    static std::vector<float> splitLine(float total, int count, float minimum); // into random parts
};
