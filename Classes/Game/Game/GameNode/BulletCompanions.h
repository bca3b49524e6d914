#pragma once
#include "engine/core/Object.h"
#include <vector>

class BaseBullet;
class GameEntity;

// Pooled entities that each go with one bullet, as its shadow or its tail. A companion dies when it is removed or
// replaced, and when its bullet has left the map without dying.
class BulletCompanions {
public:
    void set(BaseBullet* bullet, GameEntity* companion);
    bool remove(const BaseBullet* bullet); // false when it has none
    void follow(void (*place)(const BaseBullet& bullet, GameEntity& companion));

private:
    struct Pair {
        const BaseBullet* key;
        Weak<BaseBullet> bullet;
        Weak<GameEntity> companion;
    };
    std::vector<Pair> m_pairs;
};
