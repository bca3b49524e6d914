#pragma once
#include "Classes/Base/BaseNode.h"
#include <vector>

class BaseEnemy;
struct EnemyChapterLoop;

// Plays an enemy's behaviour from the tables: lists of steps, one step after another, all of it standing
// still while the enemy is paused. Each living enemy has one as its child. EnemyLoopSteps says what a step does.
class EnemyLoopManager : public BaseNode {
public:
    void readyLoop(BaseEnemy* enemy); // waits until the enemy is on the screen, lets it pose, then starts
    virtual void startLoop(BaseEnemy* enemy);

    void startLoopForOnce(BaseEnemy* enemy);
    void startLoopForNormal(BaseEnemy* enemy); // and the next one after it, until the enemy dies
    void startLoopForManual(BaseEnemy* enemy, Function<void()> onComplete);

    // A dead enemy has no manager and stays paused, so only the first step acts.
    static void startLoopForDeadIfNeed(BaseEnemy* enemy);

private:
    int m_normalLoopCount = 0;
};

bool isTooCrowdedToBreed();
std::vector<int> createLoopIdsFromECLoops(const std::vector<EnemyChapterLoop>& groups);
