/*
 * Builds the obstacles of a room. create picks the class by type; the constructor of that class
 * chooses a picture, a physics kind and a box, and the shared constructor ties them to the entity
 * as a body that is not dynamic. The kind also selects the bitmask, so it decides what the body
 * meets.
 */
#include "Classes/Game/Game/Entity/BaseObstacle.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "engine/picture/Picture.h"

namespace {

constexpr Size cellBox = {100, 100};
constexpr Size thornBox = {30, 30};
constexpr Vec2 brickBoxOffset = {0, -20}; // the picture rises above its cell
constexpr float sunkenWidth = 102;        // overlaps its neighbours, so that no seam shows

// On map 3, the kind sunken with id 2 gives map3_brick_sunken_2.png.
std::string getMapPicture(const char* kind, int id)
{
    const int map = CommonData::getInstance()->getMapID();
    return "map" + std::to_string(map) + "_brick_" + kind + "_" + std::to_string(id) + ".png";
}

// A variant that the map lacks is replaced by variant 1 of the same map, so every map needs that
// one.
std::string getBrickPicture(int id)
{
    const std::string picture = getMapPicture("normal", id);
    return pictures::find(picture) ? picture : getMapPicture("normal", 1);
}

} // namespace

BaseObstacle* BaseObstacle::create(ObstacleType type, int id)
{
    switch (type) {
    case ObstacleType::normal:
        return make<NormalObstacle>(id);
    case ObstacleType::thorn:
        return make<ThornObstacle>(id);
    case ObstacleType::sunken:
        return make<SunkenObstacle>(id);
    case ObstacleType::dynamicThorn:
        return make<DynamicThorn>(id);
    }
    return nullptr;
}

BaseObstacle::BaseObstacle(ObstacleType type, int id, const std::string& picture, int physicsKind, Size box)
    : GameEntity(picture), m_type(type), m_id(id)
{
    setEntityType(EntityType::obstacle);
    PhysicsSer::tiePhysicsBox(this, BitmaskHelper::getBitmask(physicsKind), physicsKind, box);
    getBody()->dynamic = false;
}

NormalObstacle::NormalObstacle(int id)
    : BaseObstacle(ObstacleType::normal, id, getBrickPicture(id), PhysicsKind::obstacle, cellBox)
{
    // The base constructor has tied the body by now, so it can be shifted here.
    getBody()->setOffset(brickBoxOffset);
}

ThornObstacle::ThornObstacle(int id)
    : BaseObstacle(ObstacleType::thorn, id, "map_brick_thorn_" + std::to_string(id) + ".png", PhysicsKind::thorn,
                   thornBox)
{
}

SunkenObstacle::SunkenObstacle(int id)
    : BaseObstacle(ObstacleType::sunken, id, getMapPicture("sunken", id), PhysicsKind::sunken, cellBox)
{
    setScale(scaleForWidth(this, sunkenWidth));
}

// The id is kept but does not choose the picture. The body stays off until setPhysicsEnable turns
// it on.
DynamicThorn::DynamicThorn(int id)
    : BaseObstacle(ObstacleType::dynamicThorn, id, "map_brick_dynamic_thorn_1.png", PhysicsKind::thorn, thornBox)
{
    setPhysicsEnable(false);
}

void DynamicThorn::setPhysicsEnable(bool enabled) { getBody()->setEnabled(enabled); }
