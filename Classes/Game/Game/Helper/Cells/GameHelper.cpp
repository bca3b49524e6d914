/*
 * Answers questions about the present room by reading it afresh through the current:: accessors,
 * so nothing is cached here between calls. Cell questions rest on the map's size and the room's
 * obstacle grids, and the corner functions turn a cell into a quarter and then into an angle or a
 * target cell. Aiming falls back on those corners when there is no enemy to aim at. Two functions
 * go beyond answering: one rewrites a damage number in place, the other raises the ranks of the
 * mage's skills.
 */
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Entity/BaseObstacle.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/AimEnemyCounter.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/PlayerAttackEnemyAngle.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/RandUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr int cornerCount = 4;
constexpr int cornerInset = 3; // cells
constexpr Size cellBox = {MapPos::cellSize, MapPos::cellSize};
constexpr float enemyBulletSpeeds[] = {350, 480, 630, 750, 1000};
constexpr float mostBonusOfCoins = 0.3f;

int rows() { return current::map()->getRowCount(); }
int columns() { return current::map()->getColumnCount(); }
bool isBoss(const BaseEnemy* enemy) { return enemy->getEnemyType() == EnemyType::boss; }
// A negative value counts as no bonus, so it cannot lower the damage.
float bonus(PDType type) { return std::max(roomValue(type), 0.f); }
Color3B colorOf(const AttributeConfig* element) { return element ? element->color : Color3B{}; }

// Of the cells that follow one another from this one, by that step.
int countRun(const CellFlags& cells, MapPos cell, MapPos step)
{
    // The run includes the first cell and is 0 when that cell is not set. It ends at the edge of
    // the room at the latest, since the grid reads as false beyond it.
    int count = 0;
    for (; cells[cell]; cell = cell + step)
        ++count;
    return count;
}

} // namespace

bool GameHelper::isMapPos(MapPos cell)
{
    return cell.row >= 0 && cell.row < rows() && cell.column >= 0 && cell.column < columns();
}

bool GameHelper::isActivePos(MapPos cell) { return isMapPos(cell) && !current::mageRoom()->getMapObstaclePos()[cell]; }

bool GameHelper::isNotBlockActivePos(MapPos cell)
{
    return isMapPos(cell) && !current::mageRoom()->getMapBlockObstaclePos()[cell];
}

MapPos GameHelper::getCenterMapPos() { return {rows() / 2, columns() / 2}; }

MapPos GameHelper::getMapPosWithMapPoint(Vec2 point)
{
    // A brick's position is its middle, so half a cell is taken off to measure from the grid's
    // lower left corner.
    const Vec2 cells = (point - (current::map()->getBrickPosition(0, 0) - cellBox / 2)) / MapPos::cellSize;
    // Rounding must go down, not toward zero: a point 30 left of the grid gives -0.3 and so column
    // -1, where a plain cast would give column 0.
    return {int(std::floor(cells.y)), int(std::floor(cells.x))};
}

std::vector<Vec2> GameHelper::convertVecPosToVecPoint(const std::vector<MapPos>& cells)
{
    std::vector<Vec2> points;
    for (const MapPos cell : cells)
        points.push_back(current::map()->getBrickPosition(cell));
    return points;
}

Vec2 GameHelper::convertMapPointToWorldPoint(Vec2 point) { return current::mapParent()->toWorld(point); }
Vec2 GameHelper::convertWorldPointToMapPoint(Vec2 worldPoint) { return current::mapParent()->toLocal(worldPoint); }

bool GameHelper::isEntityPointInSaveMapArea(Vec2 worldPoint)
{
    return current::map()->getMapCharacterBoundBox(true, 1).contains(worldPoint);
}

bool GameHelper::isWallPointInHorSide(Vec2 point)
{
    // The smaller distance to a side wall is compared with the smaller one to the top or bottom. A
    // point 40 from the left and 90 from the bottom belongs to the side; a tie does too.
    const Rect bricks = current::map()->getMapBrickNodeBoundBox();
    return std::min(point.x - bricks.minX(), bricks.maxX() - point.x) <=
           std::min(point.y - bricks.minY(), bricks.maxY() - point.y);
}

GameCornerType getPosCornerType(MapPos cell)
{
    // The centre row counts as upper and the centre column as right. With 11 columns the centre is
    // 5, so columns 0 to 4 are left and 5 to 10 are right.
    const MapPos center = GameHelper::getCenterMapPos();
    const bool left = cell.column < center.column;
    if (cell.row < center.row)
        return left ? GameCornerType::lowerLeft : GameCornerType::lowerRight;
    return left ? GameCornerType::upperLeft : GameCornerType::upperRight;
}

GameCornerType getPlayerCornerType() { return getPosCornerType(current::mage()->getMapPos()); }

// This relies on the order of the enum, each step of which adds a quarter turn: lowerLeft gives 45
// degrees, lowerRight 135, upperRight 225 and upperLeft 315.
float getCornerDiagonalAngle(GameCornerType corner) { return pi / 4 + int(corner) * pi / 2; }

MapPos getCornerDiagonalPos(GameCornerType corner)
{
    // In a room of 20 rows and 11 columns, lowerLeft leads to row 16, column 7. Obstacles are not
    // considered, so the cell may be taken.
    const bool lower = corner == GameCornerType::lowerLeft || corner == GameCornerType::lowerRight;
    const bool left = corner == GameCornerType::lowerLeft || corner == GameCornerType::upperLeft;
    return {lower ? rows() - 1 - cornerInset : cornerInset, left ? columns() - 1 - cornerInset : cornerInset};
}

float GameHelper::getWidePlayerAttackAngle() { return getCornerDiagonalAngle(getPlayerCornerType()); }

float GameHelper::getWideEnemyAttackAngle(BaseEnemy* enemy)
{
    return getCornerDiagonalAngle(getPosCornerType(enemy->getMapPos()));
}

MapPos GameHelper::getPlayerDiagonalCornerPos() { return getCornerDiagonalPos(getPlayerCornerType()); }

MapPos GameHelper::getEnemyNearCornerPos(BaseEnemy* enemy)
{
    // Adding 3 modulo 4 is a step back without going negative. From lowerLeft, 0, this gives 3 or
    // 1, and the cell opposite either of these lies in a quarter next to the enemy's own.
    const int beside = int(getPosCornerType(enemy->getMapPos())) + (RandUtil::rand0_1() ? cornerCount - 1 : 1);
    return getCornerDiagonalPos(GameCornerType(beside % cornerCount));
}

void GameHelper::sortObstacles(std::vector<BaseObstacle*>& obstacles)
{
    // Cells compare by row first and then by column, so the lowest row comes first. Obstacles with
    // the same cell keep their order.
    std::ranges::stable_sort(obstacles, {}, &BaseObstacle::getMapPos);
}

// Each rectangle grows from its lower left cell: first as high as it can, then as wide. They may overlap.
std::vector<Rect> GameHelper::computeObstacleRects(ObstacleType type)
{
    if (type != ObstacleType::normal && type != ObstacleType::sunken)
        return {};
    const GameLayerBattleBase* room = current::mageRoom();
    const CellFlags& taken =
        type == ObstacleType::normal ? room->getMapNormalObstaclePos() : room->getMapSunkenObstaclePos();
    // This copy only decides where a rectangle may start. Sizes are measured in the full grid,
    // which is why rectangles can overlap: cells (0,1), (1,0) and (1,1) give one of two rows from
    // (0,1) and one of two columns from (1,0), sharing (1,1).
    CellFlags uncovered = taken;

    std::vector<Rect> rects;
    for (const MapPos cell : taken.getCells()) {
        if (!uncovered[cell])
            continue;
        const int height = countRun(taken, cell, {1, 0});
        // No run can be longer than the room is wide, so this is a safe start for the minimum. The
        // narrowest row of the column then sets the width.
        int width = columns();
        for (int up = 0; up < height; ++up)
            width = std::min(width, countRun(taken, cell + MapPos{up, 0}, {0, 1}));
        for (int up = 0; up < height; ++up)
            for (int right = 0; right < width; ++right)
                uncovered.set(cell + MapPos{up, right}, false);
        // The position is the middle of the first cell, while the rectangle starts at that cell's
        // lower left corner.
        rects.emplace_back(current::map()->getBrickPosition(cell) - cellBox / 2,
                           Size(width, height) * MapPos::cellSize);
    }
    return rects;
}

std::vector<BaseEnemy*> GameHelper::getLiveEnemies() { return current::room()->getLiveEnemyies(); }

std::vector<BaseEnemy*> GameHelper::getEnableHurtEnemies()
{
    std::vector<BaseEnemy*> enemies = getLiveEnemies();
    std::erase_if(enemies, [](const BaseEnemy* enemy) { return !enemy->isEnableHurt(); });
    return enemies;
}

int GameHelper::getLiveEnemyCountWithEnemyID(int enemyId)
{
    return int(std::ranges::count(current::room()->getLiveEnemyies(), enemyId, &BaseEnemy::getEnemyId));
}

int GameHelper::getCurrentBossEnemyHP()
{
    int hp = 0;
    for (const BaseEnemy* enemy : current::room()->getLiveEnemyies())
        if (isBoss(enemy))
            hp += enemy->getCurrentHP();
    return hp;
}

int GameHelper::getBossEnemyID()
{
    const std::vector<BaseEnemy*>& enemies = current::room()->getLiveEnemyies();
    // With several bosses alive, the first in the room's list is the one reported.
    const auto boss = std::ranges::find_if(enemies, isBoss);
    return boss == enemies.end() ? -1 : (*boss)->getEnemyId();
}

float GameHelper::getEnemyToPlayerAngle(BaseEnemy* enemy, bool fromShootPoint)
{
    const PlayerEntity* mage = current::mage();
    // The enemy's config decides whether it aims at the mage's position or at the middle of his
    // body.
    const Vec2 target = enemy->getEnemyConfig()->traits.aimsAtFeet ? mage->getPosition() : mage->getBodyCenterPoint();
    return (target - (fromShootPoint ? enemy->getShootPoint() : enemy->getBodyCenterPoint())).heading();
}

float GameHelper::getPlayerToEnemyAngle(BaseEnemy* enemy, bool fromHand)
{
    const PlayerEntity* mage = current::mage();
    // An enemy that cannot be hurt at the moment is aimed at by its shadow point instead of its
    // body.
    const Vec2 target = enemy->isEnableHurt() ? enemy->getBodyCenterPoint() : enemy->getShadowPoint();
    return (target - (fromHand ? mage->getHandPoint() : mage->getBodyCenterPoint())).heading();
}

float GameHelper::getDefaultSkillAttackAngle(bool lead, float bulletSpeed)
{
    const GameLayerBattle* battle = current::battle();
    // Outside a battle there is no target finder, so the angle across the room is used, as it is
    // when the finder returns no enemy.
    BaseEnemy* enemy = battle ? battle->getEnemyTargetFinder()->getSkillDefaultAttackEnemy(true) : nullptr;
    if (!enemy)
        return getWidePlayerAttackAngle();
    // The bullet speed matters only when leading the target; otherwise the angle goes straight to
    // where the enemy is now.
    return lead ? PlayerAttackEnemyAngle::find(current::mage()->getBodyCenterPoint(), bulletSpeed, enemy)
                : getPlayerToEnemyAngle(enemy, false);
}

float GameHelper::getEnemyActionSpeed(BaseEnemy* enemy) { return enemy->getEnemyChapterConfig()->speedRate; }

float GameHelper::getEnemyBulletVelocity(int speedType)
{
    // Types count from 1 and the array from 0, so type 3 reads the third entry, 630.
    return speedType >= 1 && speedType <= std::ssize(enemyBulletSpeeds) ? enemyBulletSpeeds[speedType - 1] : 0;
}

float GameHelper::getPlayerRemindHPRate()
{
    const int maximum = PlayerBaseData::getBaseHPCount();
    // With 30 of 120 HP left the result is 0.75. The check on the maximum avoids a division by
    // zero.
    return maximum > 0 ? 1 - float(PlayerBaseData::getCurrentHPCount()) / float(maximum) : 0;
}

void GameHelper::adjustEnemyBodyHurtHP(int& hurt)
{
    const PlayerData* player = current::player();
    const GameLayerBattle* battle = current::battle();
    // Bonuses are added up before they are applied once. The full HP and low HP bonuses exclude
    // each other, and the latter grows with the missing share: a value of 0.5 at half HP adds
    // 0.25.
    float sum = player->isFullHP() ? bonus(PDTypeFullHPHurtUp) : bonus(PDTypeLowHPHurtUp) * getPlayerRemindHPRate();
    // A bonus of 0.001 per coin would reach 0.5 with 500 coins, but is held at 0.3.
    sum += std::min(bonus(PDTypeCoinHurtUp) * float(player->getCoin()), mostBonusOfCoins);
    if (battle && battle->getAimEnemyCounter()->isPlayerElfAttackingSameEnemy())
        sum += bonus(PDTypeSameTargetHurtUp);
    sum += bonus(PDTypeHurtUp);
    hurt = int(float(hurt) * (1 + sum));

    // The skill ratio multiplies the result of the sum, after that has lost its fraction. A hurt
    // of 101 with bonuses of 0.5 becomes 151, and a ratio of 1.5 makes it 226. A ratio of 1 or
    // less changes nothing.
    if (const float ratio = battle ? battle->getGameData()->getTempHurtEnemyRatioBySkill() : 0; ratio > 1)
        hurt = int(ratio * float(hurt));
}

void GameHelper::upgradeRandSkill(float delay, int count)
{
    std::vector<HoldingSkillInfo*> skills = current::player()->getBagSkillInfos(SkillInfo::s_topRank - 1);
    RandUtil::shuffle(skills);
    // Cutting a shuffled list picks different skills, so none rises twice in one call. A count
    // above the number of skills takes them all, and a negative one takes none.
    skills.resize(std::clamp(count, 0, int(skills.size())));

    Action toasts = wait(delay);
    for (HoldingSkillInfo* skill : skills) {
        ++skill->rank;
        // The text is built now and captured by value, so the toast shows the rank reached here
        // even if it changes before the toast appears.
        const std::string text = "[" + ResConfigSer::getInstance()->getSkillConfig(skill->type)->displayName + "]" +
                                 QzStringUtil::format(LanguageService::getText("升到%d级").c_str(), skill->rank);
        // Toasts are spaced a second apart: with a delay of 2 and three skills, they come after 2,
        // 3 and 4 seconds.
        toasts += {call([text] { ToastUtil::showToastTop(text); }), wait(1)};
    }
    stage::scene()->run(toasts);
}

Color3B GameHelper::getAttributeColor(SkillAttribute attribute)
{
    return colorOf(ResConfigSer::getInstance()->getAttributeConfig(attribute));
}

Color3B GameHelper::getSkillColor(SkillType skill)
{
    return colorOf(ResConfigSer::getInstance()->getAttributeConfig(skill));
}

bool GameHelper::isAttributeBullet(int bulletId)
{
    // This holds only while the ids of the attribute missiles stay in one unbroken range between
    // these two.
    return bulletId >= BulletId::iceMissile && bulletId <= BulletId::thunderMissile;
}

Color3B GameHelper::getBulletColor(int bulletId)
{
    // Ids up to magicArrow have fixed colours and need no config. Later ones take the colour of
    // their attribute, and without a config or an attribute the result is the default colour.
    if (bulletId <= BulletId::magicArrow)
        return bulletId == BulletId::magicArrow ? Color3B{7, 244, 255} : Color3B{255, 62, 110};
    const BulletConfig* bullet = ResConfigSer::getInstance()->getBulletConfig(bulletId);
    if (!expect(bullet && bullet->attribute != SkillAttribute::none))
        return {};
    return getAttributeColor(bullet->attribute);
}
