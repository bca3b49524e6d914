#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include <optional>

// Walks an enemy to the mage cell by cell, around obstacles, and plans anew at every cell. It marks the cell that it
// is stepping into, so that other followers take another way.
class EnemyFollowPlayer : public EnemyActionBase {
public:
    // Hopping: each cell takes `step` seconds, of which it first waits, then moves, and rests for what is left.
    struct Rhythm {
        float step;
        float wait;
        float move;
    };

    EnemyFollowPlayer(BaseEnemy* enemy, float speed);
    EnemyFollowPlayer(BaseEnemy* enemy, Rhythm rhythm);

    void startFollow();
    void stopAction() override { stopFollow(); }
    void update(float dt) override;

private:
    void pauseAction() override { stopFollow(); }
    void resumeAction() override { startFollow(); }
    void onEnemyWillDead() override { checkUnmarkPos(); }

    void stopFollow();
    void gotoNextBrick();
    void markPos(MapPos cell);
    void checkUnmarkPos();

    float m_speed = 0;
    std::optional<Rhythm> m_rhythm;
    RunningAction m_step;
    MapPos m_lastCell;
    std::optional<MapPos> m_markedCell;
    bool m_facePlayer = false;
};
