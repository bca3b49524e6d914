/*
 * Shows sparks where a bullet ends. The manager takes the colour from the bullet's id and the size
 * from its body, has the effect build its lines and optional ring at a standard size, then scales
 * the whole node and puts it on the map for a second.
 */
#include "Classes/Game/Game/Effect/Hit/BulletBlastMgr.h"
#include "Classes/Game/Component/RingEffects.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

BulletBlastEffect03* BulletBlastEffect03::show(Color3B color, bool ring)
{
    static const std::string picture = "bullet_blast_line.png";
    if (ring)
        showBlastRing(color);
    for (int i = 0; i < 4; ++i) {
        const float heading = RandUtil::randFloat(0, 2 * pi);
        BaseSprite* line = add(CacheFactory::getInstance()->createSprite(picture), {.rotation = -toDegrees(heading)});
        const float length = scaleForWidth(line, 10);
        const float thickness = scaleForHeight(line, 5);
        line->setColor(color);
        line->setScale(0, thickness);
        // A line starts with no length, shoots out, holds and shrinks again in 0.25 seconds, the
        // same time that its drift takes. The starts are 0.02 apart, so the last line is gone
        // after about 0.31 seconds.
        line->run({
            wait(0.02f * i),
            together({
                {scaleTo(0.05f, length, thickness), wait(0.15f), scaleTo(0.05f, 0, thickness)},
                moveBy(0.25f, Vec2::polar(heading, 0.7f * RandUtil::randFloat(80, 100))),
            }),
            leave(),
        });
    }
    return this;
}

void BulletBlastEffect03::showBlastRing(Color3B color) { add(make<EfficientCircleToRing>(color, 15), {.z = 1}); }

void BulletBlastEffect03::showBlastAnim(bool big)
{
    const AnimType type = big ? AnimType::playerBulletBlast : AnimType::enemyBulletBlast;
    auto* blast = make<Sprite>(AnimationSer::getInstance()->getAnimationFrame(type, 1));
    add(blast, {.z = 1, .scale = scaleForWidth(blast, big ? 30 : 45)});
    blast->run({AnimationSer::getInstance()->getAnimate(type), leave()});
}

void BulletBlastEffect03::runLightAction(Node* node)
{
    const auto tint = [node](Color3B color) { return Action{call([=] { node->setColor(color); }), wait(0.02f)}; };
    // The node's colour is read once, here, so it has to be set before the call; a colour set
    // later is overwritten within a few hundredths of a second.
    node->run(forever({tint({}), tint(node->getColor())}));
}

BulletBlastEffect03* BulletBlastMgr::showBulletBlsatEffect(BaseBullet* bullet, Vec2 point, bool noRing)
{
    const Size body = bullet->getBodySize();
    // A player's bullet counts by its width alone, others by the mean of both sides.
    const float size = bullet->getBulletType() == BulletType::player ? body.width : (body.width + body.height) / 2;
    BulletBlastEffect03* blast =
        make<BulletBlastEffect03>()->show(GameHelper::getBulletColor(bullet->getBulletId()), !noRing);
    // Up to a size of 40 the sparks keep their standard size; 50 gives 1.25, and from 60 on it
    // stays at 1.5.
    blast->setScale(std::clamp(size / 40, 1.f, 1.5f));
    blast->addSelfToMapAndRomoveWithDelay(1, point, mapZ::bulletBlasts);
    return blast;
}

int BulletBlastMgr::parseInt(Vec2 point)
{
    const MapPos cell = GameHelper::getMapPosWithMapPoint(point);
    // Row 3 and column 7 give 307. The numbers are distinct as long as columns stay between 0 and
    // 99.
    return 100 * cell.row + cell.column;
}
