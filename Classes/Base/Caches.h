#pragma once
#include "engine/core/Object.h"
#include <map>
#include <string>
#include <vector>

class BaseSprite;

// A pool for objects that a battle makes and drops at a high rate. An object is free again as soon as
// nobody but the pool holds it. The taker resets its state.
class RefCacheMgr : public Object {
public:
    Object* getCacheRef(); // in a new life; null when all are in use
    void insertRefToCache(Object* object) { m_objects.emplace_back(object); }

private:
    std::vector<Strong<Object>> m_objects;
};

// One pool of sprites for each picture, for the effects of a battle.
class SpriteCacheMgr : public Object {
public:
    static SpriteCacheMgr* getInstance() { return service<SpriteCacheMgr>(); }

    BaseSprite* getSprite(const std::string& picture);      // as its last user left it
    BaseSprite* getResetSprite(const std::string& picture); // visible, unscaled, opaque, unturned, at rest on (0, 0)
    BaseSprite* createCacheSprite(const std::string& picture);
    void releaseAll() { m_pools.clear(); }

private:
    RefCacheMgr* poolOf(const std::string& picture);

    std::map<std::string, Strong<RefCacheMgr>> m_pools;
};
