#pragma once
#include "Classes/Game/Main/CommonData.h"
#include <string>

// Each difficulty has a saved run of its own, so the keys of its records end in that number.
inline std::string savedRunKey(const char* stem)
{
    return stem + std::to_string(int(CommonData::getInstance()->getGameDifficulty()));
}
