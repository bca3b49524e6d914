#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"

// Keeps an enemy running in straight lines from one wall or obstacle to the next. Each leg is one very long move,
// which the enemy's own feet cut short and which its pauses hold.
class EnemyBouncingMover : public EnemyActionBase {
public:
    void stopAction() override;
    void checkEnemyMoveStatus(); // from now on a move that something else has stopped starts again within a second

protected:
    EnemyBouncingMover(BaseEnemy* enemy, float speed) : EnemyActionBase(enemy), m_speed(speed) {}

    void move();
    virtual float chooseAngle() = 0;
    virtual void bounce(float /*reflectedAngle*/) { move(); }

private:
    float m_speed;
};

// The diagonal bouncer: it turns by a right angle at every wall.
class EnemyMove45 : public EnemyBouncingMover {
public:
    // Along the angle that its maker left on the enemy, else along any diagonal; until the enemy dies.
    static EnemyMove45* show(BaseEnemy* enemy, float speed);

    EnemyMove45(BaseEnemy* enemy, float speed, float angle);

    float getCurrentMoveAngle() const { return m_angle; }
    Function<void(float newAngle)> getOnContactObstacleFunc() const { return m_onBounce; }
    void setOnContactObstacleFunc(Function<void(float newAngle)> function) { m_onBounce = std::move(function); }

private:
    float chooseAngle() override { return m_angle; }
    void bounce(float reflectedAngle) override;

    float m_angle;
    Function<void(float)> m_onBounce;
};

// The wanderer: at every wall it picks a fresh direction, a free one or the mage's.
class EnemyWander : public EnemyBouncingMover {
public:
    EnemyWander(BaseEnemy* enemy, float speed, bool towardPlayer);

private:
    float chooseAngle() override;

    bool m_towardPlayer;
};
