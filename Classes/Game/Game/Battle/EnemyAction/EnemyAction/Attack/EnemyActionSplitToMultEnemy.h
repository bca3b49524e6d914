#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include <vector>

// A boss hides behind up to three parts, which share its HP. When the time is up those that are left fly back and the
// boss returns with what they have not lost; when all are killed before, it returns only to die.
class EnemyActionSplitToMultEnemy : public EnemyActionBase {
public:
    // The time counts from now, the split animation included. A boss that dies does not complete.
    static EnemyActionSplitToMultEnemy* show(BaseEnemy* boss, float duration, int count, int enemyId,
                                             Function<void()> onComplete);

    EnemyActionSplitToMultEnemy(BaseEnemy* boss, Function<void()> onComplete);

    std::vector<BaseEnemy*> getSplitEnemys() const; // those made so far, dead or alive
    void update(float dt) override;

private:
    void startSplitEnemy(int count, int enemyId);
    void bossHpLoseOut();
    void timeOver();
    void setBossShown(bool shown);

    Function<void()> m_onComplete;
    std::vector<Strong<BaseEnemy>> m_parts;
    int m_hpAtSplit = 0;
    bool m_merging = false;
};
