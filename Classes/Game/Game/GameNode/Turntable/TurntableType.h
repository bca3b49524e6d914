#pragma once

enum class TurntableType {
    normal, // six artifacts; spun for coins
    devil,  // artifacts and boosts; spun once, for HP
};
