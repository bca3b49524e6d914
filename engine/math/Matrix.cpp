/*
 * Undoes a Matrix; one that flattens the plane yields all zeros instead.
 */
#include "engine/math/Matrix.h"
#include <cmath>

Matrix Matrix::inverted() const
{
    const float area = a * d - b * c;
    // Turns away NaN, infinite and subnormal areas as well as zero.
    if (!std::isnormal(area))
        return {0, 0, 0, 0, 0, 0};
    return {d / area, -b / area, -c / area, a / area, (c * y - d * x) / area, (b * x - a * y) / area};
}
