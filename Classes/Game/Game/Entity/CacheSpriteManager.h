#pragma once
#include "engine/core/Function.h"
#include <map>
#include <vector>

class GameEntity;

// The pools of map entities, one for each kind and id. An entity is free again as soon as nobody but its pool holds
// it, which is when it has left the map. The game asks the CacheFactory, not this.
class CacheSpriteManager : public Object {
public:
    using Pool = std::vector<Strong<GameEntity>>;

    static CacheSpriteManager* getInstance() { return service<CacheSpriteManager>(); }

    void setCreateCacheSpriteFunc(int kind, Function<GameEntity*(int id)> create);
    bool isCreateCacheSpriteFuncExisted(int kind) const { return m_creators.contains(kind); }

    // Both are null when the kind has no creator, or that makes nothing.
    GameEntity* newCacheSprite(int kind, int id);    // a free one or a new one, in a new life
    GameEntity* createCacheSprite(int kind, int id); // a new one for the pool, not yet revived
    void addCacheSpriteToCache(int kind, int id, GameEntity* entity);

    std::map<int, Pool>& getCacheSpritesWithKind(int kind) { return m_pools[kind]; }
    Pool& getCacheSpritesWithType(int kind, int id) { return m_pools[kind][id]; }
    void clearCache(); // the creators stay

private:
    std::map<int, std::map<int, Pool>> m_pools;
    std::map<int, Function<GameEntity*(int)>> m_creators;
};
