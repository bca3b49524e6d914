#pragma once
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"

class EnemyComponentRotateGear;

// The cloak. Rings of gears circle it from the start of its loops; they swell and shrink, and elites and the boss
// throw them.
class DoupengEnemy : public BaseEnemy {
public:
    using BaseEnemy::BaseEnemy;

    void onLoopStart() override;
    static bool hasGearAttack(const EnemyConfig& config, int type);
    void uniqueAttack(int type, Function<void()> onComplete) override;

private:
    void runRepeatExpandAction();
    void expandGears(float ratio, Function<void()> onComplete);

    std::vector<Strong<EnemyComponentRotateGear>> m_gears; // the innermost first
};
