/*
 * Lends out pooled entities by kind and id. newCacheSprite takes a free one, or has the kind's
 * creator make one that joins the pool, and then starts its new life. Nothing is handed back by a
 * call: the reference count alone tells whether an entity is free.
 */
#include "Classes/Game/Game/Entity/CacheSpriteManager.h"
#include "Classes/Game/Game/Entity/GameEntity.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>

void CacheSpriteManager::setCreateCacheSpriteFunc(int kind, Function<GameEntity*(int)> create)
{
    m_creators[kind] = std::move(create);
}

GameEntity* CacheSpriteManager::newCacheSprite(int kind, int id)
{
    const Pool& pool = getCacheSpritesWithType(kind, id);
    // A count of 1 means that only the pool holds the entity.
    const auto free = std::ranges::find(pool, 1, [](const auto& entity) { return entity->getReferenceCount(); });
    GameEntity* entity = free != pool.end() ? free->get() : createCacheSprite(kind, id);
    if (!entity)
        return nullptr;
    entity->keepThisFrame(); // else it would be handed out again before its taker has given it a parent
    entity->startNewLife();
    entity->setLive();
    return entity;
}

GameEntity* CacheSpriteManager::createCacheSprite(int kind, int id)
{
    // Without this check the lookup below would add an empty function for the kind and call it.
    if (!expect(isCreateCacheSpriteFuncExisted(kind)))
        return nullptr;
    GameEntity* entity = m_creators[kind](id);
    addCacheSpriteToCache(kind, id, entity);
    return entity;
}

void CacheSpriteManager::addCacheSpriteToCache(int kind, int id, GameEntity* entity)
{
    if (entity)
        getCacheSpritesWithType(kind, id).emplace_back(entity);
}

// The pools are emptied before the loop, and their entities are let go after it. One that is still
// held elsewhere lives on but is not lent out again.
void CacheSpriteManager::clearCache()
{
    for (const auto& [kind, pools] : std::exchange(m_pools, {}))
        for (const auto& [id, pool] : pools)
            LogUtil::log("##clearCache CS:%d %d %zu个", kind, id, pool.size());
}
