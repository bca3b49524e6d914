/*
 * Builds the fading ribbon behind one kind of bullet from that bullet's config, and clears it for
 * each new life.
 */
#include "Classes/Game/Game/Battle/Cache/BulletTail.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Util/Assertion.h"
#include "engine/picture/Effects.h"
#include "engine/picture/Picture.h"

namespace {

// A config tail of 6 fades in 0.3 seconds.
constexpr float secondsOfTailUnit = 0.05f;
constexpr float shareOfBodyWidth = 0.8f;

} // namespace

BulletTail::BulletTail(int bulletId)
{
    const BulletConfig* config = BaseBullet::findConfig(bulletId);
    // A tail of 0 means that the bullet has none, so it must not come here.
    expect(config->tail > 0);
    const SpriteFrame* picture = pictures::get(BaseBullet::getBulletFilename(config->imageId));
    // With both factors at 1, a picture 40 wide gives a ribbon 32 wide; without a picture the
    // width is 0.
    const float bodyWidth = (picture ? picture->getSize().width : 0) * config->bodyWidthRatio * config->imageScale;
    m_ribbon = addChildRetainOnDead(make<Ribbon>(Ribbon::Style{
        .fadeSeconds = float(config->tail) * secondsOfTailUnit,
        .shortestSegment = 10,
        .width = bodyWidth * shareOfBodyWidth,
        .color = GameHelper::getBulletColor(bulletId),
        .picture = "bullet_tail.png",
    }));
}

void BulletTail::setLive()
{
    GameEntity::setLive();
    // The ribbon is reused, so what it kept from its former bullet must go before a new one leads
    // it.
    m_ribbon->reset();
    m_ribbon->forgetLastPosition();
}

void BulletTail::setMotionPoint(Vec2 point) { m_ribbon->setPosition(point); }
