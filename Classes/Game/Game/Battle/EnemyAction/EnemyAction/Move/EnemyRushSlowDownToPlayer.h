#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Service/Types/CharacterState.h"
#include <vector>

// Where a rush sets off to. Any other number means `anyFree`.
enum class EnemyRushSlowDownAngle : int { player = 0, freeDiagonal = 1, anyFree = 2, facing = 3 };

struct EnemyRushSlowDownPara {
    CharacterState readyState = CharacterState::charge;
    CharacterState rushState = CharacterState::dash;
    int barrageId = -1;    // fired at each bounce, if above 0
    int lineBulletId = -1; // dropped along the way, if above 0
    float lineBulletSpacing = 0;
    bool reflect = true; // else it stops short of the first wall
    bool showReadyHint = true;
    float readyDelay = 1;
    EnemyRushSlowDownAngle pathKind = EnemyRushSlowDownAngle::player;
};

// A rush that starts fast and slows evenly to a stop, bouncing off the walls on its way. The enemy first crouches
// while lines on the floor show the whole path.
class EnemyRushSlowDownToPlayer : public EnemyActionBase {
public:
    // Where the room leaves it a shorter path, the time shrinks with it.
    static void show(BaseEnemy* enemy, float length, float duration, const EnemyRushSlowDownPara& para,
                     Function<void()> onComplete);

    EnemyRushSlowDownToPlayer(BaseEnemy* enemy, const EnemyRushSlowDownPara& para, Function<void()> onComplete);

private:
    void getReady(float length, float duration);
    void stopShortOfTheWall();
    void rush();
    void dropLineBullets(float duration);

    EnemyRushSlowDownPara m_para;
    Function<void()> m_onComplete;
    std::vector<Vec2> m_points; // the ends of its legs
    float m_length = 0;
    float m_meanSpeed = 0;
    bool m_playSound = false;
};
