#pragma once

class BaseEnemy;
class EnemyLoopManager;

// Gives an enemy its loop manager when it is readied for battle. The jelly boss has one of its own kind.
class EnemyLoopMgrFactory {
public:
    static EnemyLoopManager* createEnemyLoopManager(BaseEnemy* enemy); // for the enemy to add
};
