#pragma once
#include "Classes/Base/BaseVariableBoard.h"

// The settings, behind the cog wheel of the battle page.
class HomePageSet : public BaseVariableBoard {
public:
    HomePageSet();
};
