#pragma once
#include "engine/math/Vec2.h"
#include <string>

enum class Align { left, center, right, top = left, bottom = right };

struct TextStyle {
    std::string font = {}; // a file on the search paths; "": the system's own
    float size = 50;
    Size box = {}; // width 0: no wrapping; height 0: as high as the text
    Align across = Align::center;
    Align down = Align::center;
};

// How a label spaces its text, beyond what the font says.
struct TextSpacing {
    float lineHeight = 0; // 0: the font's
    float betweenLines = 0;
    float betweenLetters = 0;
    float laterLines = 1; // their width, as a share of the first line's
};
