/*
 * Registers with the shared pool manager how each kind of pooled thing is made, stocks some pools
 * ahead of a battle and hands the things out. A pool is addressed by a kind and a number: the
 * bullet id for bullets and tails, the picture variant for mists, and a constant 1 where there is
 * a single look. The constructor registers the makers, so it has to run before anything is
 * requested. Number labels have a cache of their own, and plain sprites come from SpriteCacheMgr.
 */
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/Caches.h"
#include "Classes/Game/Game/Battle/Cache/BulletTail.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Common/StrategyConfig.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/CacheSpriteManager.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Test/TestData.h"
#include "Classes/Trash/LPZFireBall.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr int onlyVariant = 1;
constexpr int mistVariants = 4;
constexpr int preloadedFireBalls = 8;

// Those that come many at a time.
constexpr struct {
    BulletType type;
    int id;
    int count;
} preloadedBullets[] = {
    {BulletType::player, BulletId::shadowBolt, 40},
    {BulletType::player, BulletId::iceArrow, 40},
    {BulletType::player, BulletId::arcaneBolt, 20},
    {BulletType::enemy, BulletId::clockBead, 45},
};

// Links an element to its pool. The constructor registers a maker for each row, and createMist()
// searches the same rows, so a new element needs just one more row and its own kind.
constexpr std::pair<SkillAttribute, CacheSpriteType> mistKinds[] = {
    {SkillAttribute::ice, CacheIceMist},         {SkillAttribute::fire, CacheFireMist},
    {SkillAttribute::thunder, CacheThunderMist}, {SkillAttribute::poison, CachePoisonMist},
    {SkillAttribute::dark, CacheDarkMist},       {SkillAttribute::wind, CacheWindMist},
    {SkillAttribute::none, CachePlainMist},
};

CacheSpriteManager* pools() { return CacheSpriteManager::getInstance(); }

// The word "ice" and variant 3 give "ice_mist_3.png".
std::string getMistPicture(const std::string& word, int variant)
{
    return word + "_mist_" + std::to_string(variant) + ".png";
}

// Without a config for the element the puff is an entity without a picture, so the pool still gets
// a node.
GameEntity* makeMist(SkillAttribute element, int variant)
{
    const AttributeConfig* config = ResConfigSer::getInstance()->getAttributeConfig(element);
    return config ? GameEntity::create(getMistPicture(config->fileString, variant)) : GameEntity::create();
}

} // namespace

CacheSpriteType getCacheSpriteTypeWithBulletType(BulletType type)
{
    return type == BulletType::player ? CachePlayerBullet : CacheEnemyBullet;
}

CacheFactory::CacheFactory() : m_labels(make<RefCacheMgr>())
{
    // The type is captured by value, because the makers are called long after this loop has ended.
    for (const BulletType type : {BulletType::player, BulletType::enemy})
        pools()->setCreateCacheSpriteFunc(getCacheSpriteTypeWithBulletType(type),
                                          [type](int id) { return BaseBullet::create(type, id); });
    pools()->setCreateCacheSpriteFunc(CacheBulletTail, [](int id) { return make<BulletTail>(id); });
    pools()->setCreateCacheSpriteFunc(CacheBulletShadow,
                                      [](int id) { return GameEntity::create(BaseBullet::getBulletFilename(id)); });
    pools()->setCreateCacheSpriteFunc(CacheFireBall, [] { return make<LPZFireBall>(); });
    pools()->setCreateCacheSpriteFunc(CacheCommonCircle, [] { return GameEntity::create("circle_1.png"); });
    for (const auto& mist : mistKinds)
        pools()->setCreateCacheSpriteFunc(mist.second, [mist](int variant) { return makeMist(mist.first, variant); });
}

void CacheFactory::load()
{
    // A second load() with no unload() in between would stock everything twice.
    expect(!m_loaded);
    m_loaded = true;
    for (int i = 0; i < preloadedFireBalls; ++i)
        pools()->createCacheSprite(CacheFireBall, onlyVariant);
    for (const auto& [type, id, count] : preloadedBullets) {
        const BulletConfig* config = BaseBullet::findConfig(id);
        for (int i = 0; i < count; ++i) {
            pools()->createCacheSprite(getCacheSpriteTypeWithBulletType(type), id);
            // Tails are stocked one for one: 40 bullets with a tail bring 40 tails. A bullet whose
            // tail is 0 is skipped, as BulletTail's constructor expects more than 0.
            if (config->tail > 0)
                pools()->createCacheSprite(CacheBulletTail, id);
            if (config->shadowEnable)
                pools()->createCacheSprite(CacheBulletShadow, id);
        }
    }
}

// What is pooled would keep the battle's atlases in memory, and a label the font of a former language.
void CacheFactory::unload()
{
    // load() may run again from here. The makers are registered in the constructor alone, so this
    // relies on clearCache() dropping the things and keeping the makers.
    m_loaded = false;
    pools()->clearCache();
    SpriteCacheMgr::getInstance()->releaseAll();
    m_labels = make<RefCacheMgr>();
}

BaseBullet* CacheFactory::createBullet(BulletType type, int bulletId)
{
    // The test switch passes the pool by and makes a new bullet on each call, which is why
    // setLive() is called by hand here.
    if (TestData::s_disableCacheBullet) {
        BaseBullet* bullet = BaseBullet::create(type, bulletId);
        bullet->setLive();
        return bullet;
    }
    // The cast holds because the maker registered for both bullet kinds is BaseBullet::create().
    return static_cast<BaseBullet*>(pools()->newCacheSprite(getCacheSpriteTypeWithBulletType(type), bulletId));
}

BulletTail* CacheFactory::createBulletTail(int bulletId)
{
    return static_cast<BulletTail*>(pools()->newCacheSprite(CacheBulletTail, bulletId));
}

GameEntity* CacheFactory::createBulletShadow(int bulletId)
{
    return pools()->newCacheSprite(CacheBulletShadow, bulletId);
}

LPZFireBall* CacheFactory::createLPZFireBall()
{
    return static_cast<LPZFireBall*>(pools()->newCacheSprite(CacheFireBall, onlyVariant));
}

GameEntity* CacheFactory::createCommonCircle() { return pools()->newCacheSprite(CacheCommonCircle, onlyVariant); }

GameEntity* CacheFactory::createMist(SkillAttribute element)
{
    // An element without a row ends the search at the end of the table and gets the plain mist.
    const auto* mist = std::ranges::find(mistKinds, element, &std::pair<SkillAttribute, CacheSpriteType>::first);
    const CacheSpriteType kind = mist != std::end(mistKinds) ? mist->second : CachePlainMist;
    // The variant is also the pool's number, so a reused puff already wears the picture that was
    // drawn.
    return pools()->newCacheSprite(kind, RandUtil::randInt(1, mistVariants));
}

BaseSprite* CacheFactory::createMist(StrategyType strategy)
{
    // These come from SpriteCacheMgr and not from the mist pools. A strategy without a config
    // gives an empty sprite, never null.
    const StrategyConfig* config = ResConfigSer::getInstance()->getStrategyConfig(strategy);
    return config ? createSprite(getMistPicture(config->tag, RandUtil::randInt(1, mistVariants))) : make<BaseSprite>();
}

BaseSprite* CacheFactory::createSprite(const std::string& picture)
{
    return SpriteCacheMgr::getInstance()->getResetSprite(picture);
}

BaseLabel* CacheFactory::createNumberLabel()
{
    auto* label = static_cast<BaseLabel*>(m_labels->getCacheRef());
    // Null means that no label is free. The new one goes into the cache at once, so that a later
    // call can find it again.
    if (!label) {
        label = BaseLabel::create("", 50, BaseLabel::NUMBER, false);
        m_labels->insertRefToCache(label);
    }
    // The last user may have hidden, scaled or faded the label. Its place and turn are not reset
    // here.
    label->setVisible(true);
    label->setScale(1);
    label->setOpacity(255);
    return label;
}
