#pragma once

// The looks that ShaderSer can give a picture.
enum class ShaderType {
    test = 1,
    gray = 2,
    bloom = 3, // the flash of a hit enemy, the glow of an upgraded skill
    poison = 4,
    fire = 5,
    frozen = 6,
    gold = 7,         // elites without a skeleton of their own
    bulletShadow = 8, // all shadows on the ground
    outline = 9,
    solidColor = 10,
    loseHp = 11, // the hurt player
    white = 12,
    danger = 13, // an enemy about to burst
};
