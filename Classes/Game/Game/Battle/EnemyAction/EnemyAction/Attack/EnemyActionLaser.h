#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"

class GameEntity;
class LaserBase;
struct EnemyLoopConfig;

enum class EnemyLaserType : int { thin = 1, thick = 2 }; // any other number means `thick`

// The laser step of a loop: after the delay one beam, two, or a ring of them, each behind its warning line if the row
// has a warning. Sweeping beams turn the way that the mage last ran round the room.
struct EnemyActionShootLaser {
    static void show(BaseEnemy* enemy, const EnemyLoopConfig& config, float duration, float delay);
};

// One beam, from its enemy to the first wall or obstacle, which it scorches. It stays where it began, and any pause of
// a living enemy cuts it off.
class EnemyActionLaser : public EnemyActionBase {
public:
    struct Shot {
        EnemyLaserType type;
        float lifeTime;
        float angle;
        float maxLength;
        bool playSound = false;
        bool fromGunMuzzle = false;
    };

    EnemyActionLaser(BaseEnemy* enemy, const Shot& shot);

    void moveWithAngle(float sweep); // over the rest of its life
    void update(float dt) override;

private:
    void pauseAction() override;
    void onEnemyWillDead() override { laserComplete(); }

    void updatePosition();
    void createLaserRemain();
    void keepScorching();
    void laserComplete();

    Shot m_shot;
    Vec2 m_start;
    bool m_startedDead;
    Weak<LaserBase> m_beam; // these three lie on the map
    Weak<BaseNode> m_cracks;
    Weak<GameEntity> m_smokeSource;
    Vec2 m_crackPoint;
    float m_crackRotation = 0;
};
