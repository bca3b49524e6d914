#pragma once
#include "engine/math/Vec2.h"

// The drawing order of all that lies on the map, from the back to the front.
namespace mapZ {

constexpr int background = -1;
constexpr int floor = 2;
constexpr int sunken = 3; // laid over the floor and the rims of their holes, which spares a stencil
constexpr int lighting = 4;
constexpr int floorWriting = 5; // the floor's number, the guide
constexpr int modifier = 6;
constexpr int doorBase = 7;
constexpr int doors = 8;
constexpr int thorns = 9;         // and the shadows of obstacles
constexpr int entityShadows = 11; // and dead enemies
constexpr int movingShadows = 12;
constexpr int stains = 12;     // and cracks
constexpr int floorMarks = 12; // where an enemy's blow will land
constexpr int aimSign = 13;
constexpr int edges = 14;
constexpr int flyingShadows = 15;
constexpr int walkingDust = 16;

// What stands lower on the screen is in front, and on one line what stands further right.
constexpr int standingAt(Vec2 point) { return int(1000000 - 100 * point.y + point.x); }
constexpr int obstacleAt(Vec2 point) { return standingAt(point + Vec2(0, 10)); }

constexpr int flying = 2000001;
constexpr int orbTails = 2000002;
constexpr int companions = 2000003; // orbs and elves
constexpr int playerBulletShadows = 2000004;
constexpr int playerBulletTails = 2000005;
constexpr int playerBullets = 2000006;
constexpr int cobweb = 2000006;
constexpr int bulletBlasts = 2000007;
constexpr int mistBlasts = 2000008;
constexpr int specialEffects = 2000009; // and the bushes and rocks beside the map
constexpr int effects = 2000010;
constexpr int bombBlasts = 2000011;
constexpr int hitGlows = 2000012;
constexpr int skillBook = 2000012;
constexpr int hintLines = 2000012;
constexpr int enemyGears = 2000013;
constexpr int enemyBeams = 2000013; // and mortar shells
constexpr int enemyBulletShadows = 2000014;
constexpr int enemyBulletTails = 2000015;
constexpr int enemyBullets = 2000016;
constexpr int playerPointer = 2000017;
constexpr int top = 2000018;

} // namespace mapZ
