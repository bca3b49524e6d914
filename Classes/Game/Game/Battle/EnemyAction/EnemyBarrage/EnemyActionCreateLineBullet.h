#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include <vector>

class BaseBullet;

// The cake's trail: bullets are dropped along its rush and, once it is over, all fly off at once, to the left and to
// the right in turn. While the enemy is held it drops none, but nothing stops the trail itself, not even its death.
class EnemyActionCreateLineBullet : public EnemyActionBase {
public:
    // The angle, length and duration are those of the rush.
    static void show(BaseEnemy* enemy, int bulletId, float angle, float length, float duration, float spacing);

    explicit EnemyActionCreateLineBullet(BaseEnemy* enemy) : EnemyActionBase(enemy) {}

private:
    void drop(int bulletId, float angle);
    void lineBulletsStartMove();

    std::vector<Weak<BaseBullet>> m_bullets;
};
