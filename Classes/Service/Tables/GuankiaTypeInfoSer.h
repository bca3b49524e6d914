#pragma once
#include "Classes/Service/Types/GuankiaType.h"
#include <string_view>

struct GuankiaTypeInfo {
    std::string_view displayName; // simplified Chinese
    float cellSizeExtra;          // added to the width and the height of a map cell
    bool hasPassDoors;
};

// What sets the kinds of room apart. The room scenes ask when they build their map.
class GuankiaTypeInfoSer {
public:
    static const GuankiaTypeInfo* getGuankiaTypeInfo(GuankiaType type); // null for a number that is no type
};
