#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "engine/math/Color.h"
#include "engine/math/Vec2.h"

class BaseEnemy;
class BaseObstacle;
enum class ObstacleType : int;
enum class SkillAttribute : int;
enum class SkillType : int;

// The quarters of a room, in the order of a walk around it.
enum class GameCornerType { lowerLeft, lowerRight, upperRight, upperLeft };

// The questions that enemies, skills and effects ask about the present room: cells and points, corners, who is alive,
// at what angle. Points are in the map's space unless they are called world points; angles are headings.
struct GameHelper {
    static bool isMapPos(MapPos cell);
    static bool isActivePos(MapPos cell);         // on the map, and no obstacle of any kind stands there
    static bool isNotBlockActivePos(MapPos cell); // the same, but thorns do not count
    static bool isActivePoint(Vec2 point) { return isActivePos(getMapPosWithMapPoint(point)); }
    static MapPos getCenterMapPos();
    static MapPos getMapPosWithMapPoint(Vec2 point);                                    // may lie off the map
    static std::vector<Vec2> convertVecPosToVecPoint(const std::vector<MapPos>& cells); // their middles
    static Vec2 convertMapPointToWorldPoint(Vec2 point);
    static Vec2 convertWorldPointToMapPoint(Vec2 worldPoint);
    static bool isEntityPointInSaveMapArea(Vec2 worldPoint); // a character may stand there
    static bool isWallPointInHorSide(Vec2 point);            // the nearest wall is the left or the right one
    static Size getSceneSize() { return {3412, 7302}; }      // all that the camera can ever show

    // Across the room, from the quarter that somebody stands in.
    static float getWidePlayerAttackAngle();
    static float getWideEnemyAttackAngle(BaseEnemy* enemy);
    static MapPos getPlayerDiagonalCornerPos();
    static MapPos getEnemyNearCornerPos(BaseEnemy* enemy); // in one of the two quarters beside its own

    static void sortObstacles(std::vector<BaseObstacle*>& obstacles); // by cell
    static std::vector<Rect> computeObstacleRects(ObstacleType type); // few that cover all normal or all sunken ones

    // These lists are copies: walk them while enemies die and breed.
    static std::vector<BaseEnemy*> getLiveEnemies();
    static std::vector<BaseEnemy*> getEnableHurtEnemies();
    static int getLiveEnemyCountWithEnemyID(int enemyId);
    static int getCurrentBossEnemyHP(); // of all that live
    static int getBossEnemyID();        // -1 when none lives

    static float getEnemyToPlayerAngle(BaseEnemy* enemy, bool fromShootPoint);
    static float getPlayerToEnemyAngle(BaseEnemy* enemy, bool fromHand);
    static float getDefaultSkillAttackAngle(bool lead, float bulletSpeed); // across the room when there is no enemy

    static float getEnemyActionSpeed(BaseEnemy* enemy);   // a factor
    static float getEnemyBulletVelocity(int speedType);   // 0 for a type other than 1 to 5
    static float getPlayerRemindHPRate();                 // the share of HP that is missing
    static void adjustEnemyBodyHurtHP(int& hurt);         // by the mage's damage bonuses
    static void upgradeRandSkill(float delay, int count); // at once; the toasts that tell of it come after the delay

    // These need no room.
    static Color3B getAttributeColor(SkillAttribute attribute);
    static Color3B getSkillColor(SkillType skill);
    static Color3B getBulletColor(int bulletId);
    static bool isAttributeBullet(int bulletId);
};

GameCornerType getPosCornerType(MapPos cell);
GameCornerType getPlayerCornerType();
float getCornerDiagonalAngle(GameCornerType corner); // toward the opposite corner
MapPos getCornerDiagonalPos(GameCornerType corner);  // in the opposite quarter, three cells from its walls
