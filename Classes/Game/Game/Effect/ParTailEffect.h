#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"

class GameEntity;

// A tail of mist that follows an entity until it is dead or gone: behind elemental bullets, and where a laser meets
// the wall. Change its look between making and show():
//   auto* tail = make<ParTailEffect>(bullet, makePuff, 0.05f, 0.3f, Vec2(1, 1));
//   tail->look.offset = {10, 10};
//   tail->show();
class ParTailEffect : public BaseGameEffect {
public:
    // A "var" is the most by which a puff differs, to either side.
    struct Look {
        float updateTime; // seconds between puffs
        float life;
        float lifeVar;
        Vec2 scale;
        Vec2 scaleVar;
        Vec2 endScale;
        Color3B tailColor = {};
        int startAlpha = 255;
        int endAlpha = 0;
        Vec2 offset = {};        // the farthest that a puff lies from the entity
        bool randomAngle = true; // else it points the way that the entity moves
        Function<void(Node*)> onParCreated = {};
    };

    // makePuff answers a live entity without a parent, usually from a pool. It must not hold the followed entity.
    ParTailEffect(GameEntity* entity, Function<GameEntity*()> makePuff, float updateTime, float life, Vec2 scale);
    void show();
    void stop(); // the last puffs fade, then it is gone
    void update(float dt) override;

    Look look;

private:
    void updateCreateMist();

    Weak<GameEntity> m_entity;
    Function<GameEntity*()> m_makePuff;
    Vec2 m_lastPosition;
};
