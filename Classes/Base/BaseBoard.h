#pragma once
#include "Classes/Base/BaseVariableBoard.h"

// The board of the standard size, 1050 x 800, that most questions and rewards are shown on.
class BaseBoard : public BaseVariableBoard {
public:
    void initWithTitle(const std::string& title, bool touchEmpty);
    void initWithTitle(const std::string& title, Vec2 center, bool touchEmpty); // always centred across
};
