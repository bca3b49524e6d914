#pragma once
#include "Classes/Game/Game/Entity/BaseAnimController.h"

class BaseEnemy;

// An enemy's skeleton, with the state tables of its row. It keeps the enemy's shadow in the same state.
class EnemyAnimController : public BaseAnimController {
public:
    explicit EnemyAnimController(BaseEnemy* enemy);

    Vec2 getShootCenterPoint() const;
    void attackWithAngle(float angle);                              // turns the enemy's gun
    float getCharacterStateAttackDelay(CharacterState state) const; // seconds from its start to its attack

protected:
    void onCharacterStateChanged(CharacterState from, CharacterState to, float seconds) override;

private:
    void resetAnimDatas();

    BaseEnemy* m_enemy;                       // this hangs on it
    std::set<CharacterState> m_turningStates; // if there are any, every other state stands upright
};

float getEnemyScale(const BaseEnemy* enemy); // of its skeleton
