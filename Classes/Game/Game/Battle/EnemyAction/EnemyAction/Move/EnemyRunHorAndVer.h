#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"

// Runs an enemy along rows and columns until it dies: a few cells straight on, then round a corner if it can.
class EnemyRunHorAndVer : public EnemyActionBase {
public:
    enum Direction { left, up, right, down }; // clockwise

    EnemyRunHorAndVer(BaseEnemy* enemy, float speed);

private:
    void pauseAction() override { m_step.stop(); }
    void resumeAction() override { findAngleAndMove(); }

    void findAngleAndMove();
    void startLine(Direction direction);
    void moveWithCurrentAngle(int cellsLeft);
    MapPos cellToward(Direction direction) const;

    float m_speed;
    Direction m_direction = left;
    RunningAction m_step;
};
