#pragma once
#include "Classes/Game/Game/Entity/GameEntity.h"
#include "Classes/Service/Types/ObstacleType.h"

// What stands on a cell and shapes the room: bricks, thorns and pits. The room places them from its level record.
class BaseObstacle : public GameEntity {
public:
    static BaseObstacle* create(ObstacleType type, int id); // null for an unknown type

    ObstacleType getObstacleType() const { return m_type; }
    void setObstacleType(ObstacleType type) { m_type = type; }
    int getObstacleId() const { return m_id; } // the variant of its picture
    void setObstacleId(int id) { m_id = id; }

protected:
    BaseObstacle(ObstacleType type, int id, const std::string& picture, int physicsKind, Size box);

private:
    ObstacleType m_type;
    int m_id;
};

// A brick: it stops walkers and bullets.
class NormalObstacle : public BaseObstacle {
public:
    explicit NormalObstacle(int id);
};

// Hurts the mage again and again while he stands in it.
class ThornObstacle : public BaseObstacle {
public:
    explicit ThornObstacle(int id);
};

// A pit: it stops walkers only.
class SunkenObstacle : public BaseObstacle {
public:
    explicit SunkenObstacle(int id);
};

// A thorn that the DynamicThornMgr raises and lowers. It begins lowered.
class DynamicThorn : public BaseObstacle {
public:
    explicit DynamicThorn(int id);
    void setPhysicsEnable(bool enabled);
};
