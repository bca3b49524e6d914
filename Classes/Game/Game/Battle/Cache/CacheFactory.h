#pragma once
#include "Classes/Game/Game/Entity/Bullet/BulletType.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Service/Types/StrategyType.h"
#include "engine/core/Object.h"
#include <string>

class BaseBullet;
class BaseLabel;
class BaseSprite;
class BulletTail;
class GameEntity;
class LPZFireBall;
class RefCacheMgr;

// The kinds of pool in the CacheSpriteManager.
enum CacheSpriteType : int {
    CachePlayerBullet = 1,
    CacheEnemyBullet = 2,
    CacheBulletTail = 3,
    CacheFireBall = 4,
    CacheIceMist = 5,
    CacheFireMist = 6,
    CacheThunderMist = 7,
    CachePoisonMist = 8,
    CacheDarkMist = 9,
    CacheCommonCircle = 10,
    CacheBulletShadow = 11,
    CachePlainMist = 12,
    CacheWindMist = 13,
};

CacheSpriteType getCacheSpriteTypeWithBulletType(BulletType type);

// Hands out what a battle uses by the hundred, from pools. Each thing comes visible and without a parent, and is free
// again once it has left its parent: hold it through that parent, or as a Weak.
class CacheFactory : public Object {
public:
    static CacheFactory* getInstance() { return service<CacheFactory>(); }
    CacheFactory();

    void load(); // fills the pools before the first room, which does not exist yet
    void unload();

    BaseBullet* createBullet(BulletType type, int bulletId);
    BulletTail* createBulletTail(int bulletId);
    GameEntity* createBulletShadow(int bulletId);
    LPZFireBall* createLPZFireBall();

    // Place, scale, turn and opacity of these two are as their last user left them.
    GameEntity* createCommonCircle();
    GameEntity* createMist(SkillAttribute element); // one of its four puffs

    // These are unscaled and opaque.
    BaseSprite* createMist(StrategyType strategy);
    BaseSprite* createSprite(const std::string& picture);
    BaseLabel* createNumberLabel(); // the caller sets text and colour

private:
    bool m_loaded = false;
    Strong<RefCacheMgr> m_labels;
};
