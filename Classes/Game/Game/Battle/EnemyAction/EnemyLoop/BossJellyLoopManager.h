#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopManager.h"

class EnemyMove45;

// The jelly boss's own way to fight. It bounces about the room, sheds a small jelly now and then, and every few bounces
// blinks three times along its path, firing as it comes back. The last of its kind plays its manual loop instead.
class BossJellyLoopManager : public EnemyLoopManager {
public:
    void startLoop(BaseEnemy* enemy) override;
    void update(float dt) override;

private:
    void resetCOTimes();
    void move45(float speed);
    void stopMove();
    void stopAndReMove(float speed);
    void onContactObstacle(float angle);
    void createEnemy(float angle);

    void blinkOnSamePath();
    void disappear(int blink);
    void appear(int blink);
    void holdStill(bool hold);
    void endBlinking();

    void startSecondLoop();
    void runManualLoop();

    BaseEnemy* m_enemy = nullptr; // this hangs on it
    Weak<EnemyMove45> m_move;
    RunningAction m_blinking;
    float m_speed = 0;
    int m_bounces = 0;
    int m_bouncesUntilBlink = 0;
    int m_blinkBarrageId = 0;
    bool m_canSpawn = false;
    bool m_holding = false; // one of the enemy's pauses is ours
    bool m_lastOfItsKind = false;
};
