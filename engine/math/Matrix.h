#pragma once
#include "engine/math/Vec2.h"

// Turns, scales and moves points of one space into another. (a, b) is where the x axis goes, (c, d) the y axis.
struct Matrix {
    float a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;

    constexpr Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
    constexpr Vec2 applyToWay(Vec2 v) const { return {a * v.x + c * v.y, b * v.x + d * v.y}; }

    // First `inner`, then this one.
    constexpr Matrix operator*(const Matrix& inner) const
    {
        const Vec2 xAxis = applyToWay({inner.a, inner.b});
        const Vec2 yAxis = applyToWay({inner.c, inner.d});
        const Vec2 origin = apply({inner.x, inner.y});
        return {xAxis.x, xAxis.y, yAxis.x, yAxis.y, origin.x, origin.y};
    }

    Matrix inverted() const; // of a space squeezed flat: every point goes to (0, 0)
};
