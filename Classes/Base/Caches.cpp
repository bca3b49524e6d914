#include "Classes/Base/Caches.h"
#include "Classes/Base/BaseSprite.h"

Object* RefCacheMgr::getCacheRef()
{
    for (Object* object : m_objects)
        if (object->getReferenceCount() == 1) {
            object->keepThisFrame(); // else it would be handed out again before its taker has given it a parent
            object->startNewLife();
            return object;
        }
    return nullptr;
}

BaseSprite* SpriteCacheMgr::getSprite(const std::string& picture)
{
    Object* free = poolOf(picture)->getCacheRef();
    return free ? static_cast<BaseSprite*>(free) : createCacheSprite(picture);
}

BaseSprite* SpriteCacheMgr::getResetSprite(const std::string& picture)
{
    BaseSprite* sprite = getSprite(picture);
    sprite->setVisible(true); // removeSelfNextFrame() and an owner that leaves hide it on its way back
    sprite->setScale(1);
    sprite->setOpacity(255);
    sprite->setRotation(0);
    sprite->setPosition({0, 0});
    sprite->stopActions();
    return sprite;
}

BaseSprite* SpriteCacheMgr::createCacheSprite(const std::string& picture)
{
    BaseSprite* sprite = BaseSprite::create(picture);
    poolOf(picture)->insertRefToCache(sprite);
    return sprite;
}

RefCacheMgr* SpriteCacheMgr::poolOf(const std::string& picture)
{
    Strong<RefCacheMgr>& pool = m_pools[picture];
    if (!pool)
        pool = make<RefCacheMgr>();
    return pool;
}
