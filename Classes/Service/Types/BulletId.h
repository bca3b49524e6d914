#pragma once

// The rows of "bullet_config.xml" that the code asks for by number. All others are named by barrages only.
namespace BulletId {

// The enemies'. Curses turn each of the three pellets into its variants.
constexpr int smallPellet = 2, smallRebounding = 25, smallBursting = 24, smallSplitting = 21;
constexpr int pellet = 3, rebounding = 28, bursting = 27, splitting = 26;
constexpr int bigPellet = 4, bigRebounding = 31, bigBursting = 30, bigSplitting = 29;
constexpr int strawberry = 23;
constexpr int clockBead = 302;
constexpr int donutIcing = 303;

// The mage's. The enemies' lie below the magic arrow, and nothing else lies among the elements' missiles.
constexpr int magicArrow = 1001;
constexpr int shadowBolt = 1002;
constexpr int iceArrow = 1003;
constexpr int arcaneBolt = 1004;
constexpr int slimeDart = 1005;
constexpr int iceMissile = 1100, poisonMissile = 1102, fireMissile = 1103, darkMissile = 1104, thunderMissile = 1105;

// The table checker asks for a row for each of these.
constexpr int all[] = {smallPellet, smallRebounding, smallBursting, smallSplitting, pellet,
                       rebounding,  bursting,        splitting,     bigPellet,      bigRebounding,
                       bigBursting, bigSplitting,    strawberry,    clockBead,      donutIcing,
                       magicArrow,  shadowBolt,      iceArrow,      arcaneBolt,     slimeDart,
                       iceMissile,  poisonMissile,   fireMissile,   darkMissile,    thunderMissile};

} // namespace BulletId
