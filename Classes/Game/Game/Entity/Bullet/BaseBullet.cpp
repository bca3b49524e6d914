/*
 * Gives a bullet its look, its body and its repeated lives from one row of the bullet table. The
 * constructor reads the row; setLive resets the state of the flight, makes the body if there is
 * none yet and signs up for shadow and tail, and setDead switches the body off and signs out
 * again. bulletDead is the full end: it adds the blast and stops motion and delayed calls. As the
 * object is used again, a new flag that changes in flight needs its reset in setLive.
 */
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/GameNode/BulletShadowMgr.h"
#include "Classes/Game/Game/GameNode/BulletTailManager.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"
#include "engine/core/Log.h"

namespace {

// A tag of its own keeps the picture's animation running when stopMotion ends the flight and the
// spin.
constexpr int animationTag = 102;
constexpr int spinTag = 103;

// Stands in for a row that the table lacks.
struct PlainBulletConfig : BulletConfig {
    // With a scale or ratio of 0 the bullet would have no visible size or no box.
    PlainBulletConfig()
    {
        imageScale = bodyWidthRatio = bodyHeightRatio = 1;
        anchorY = 0.5f;
    }
};

} // namespace

BaseBullet* BaseBullet::create(BulletType type, int bulletId)
{
    if (type == BulletType::player)
        return make<PlayerBullet>(bulletId);
    return make<EnemyBullet>(bulletId);
}

std::string BaseBullet::getBulletFilename(int imageId) { return "bullet_" + std::to_string(imageId) + "_1.png"; }

const BulletConfig* BaseBullet::findConfig(int bulletId)
{
    if (const BulletConfig* config = ResConfigSer::getInstance()->getBulletConfig(bulletId))
        return config;
    writeLog("bullet_config.xml has no bullet %d.", bulletId);
    return service<PlainBulletConfig>();
}

// The picture is set first because the box is measured from it: 20 by 60 with ratios of 0.5 and
// 0.8 gives 10 by 48. The image scale is not in it; setLive applies that to the whole node.
BaseBullet::BaseBullet(BulletType type, int bulletId)
    : m_type(type), m_bulletId(bulletId), m_config(findConfig(bulletId))
{
    setPicture(getBulletFilename(m_config->imageId));
    setAnchor({0.5f, m_config->anchorY});
    m_physicsSize = {getWidth() * m_config->bodyWidthRatio, getHeight() * m_config->bodyHeightRatio};
}

void BaseBullet::setLive()
{
    GameEntity::setLive();
    if (const int children = getChildren().size(); children > 1)
        LogUtil::logWarn("BaseBullet childCount:%d", children);
    m_ignoreObstacle = false;
    m_wallTest = false;
    m_reflected = false;
    m_reflectTimes = 0;
    m_shootInfo.shootLength = 0;
    tiePhysics();
    setPhysicsEnable(true);

    float scale = m_config->imageScale;
    if (isEnemyType())
        BattleHelper::adjustEnemyBulletScale(scale);
    setScale(scale);
    setOpacity(255);
    runAnimation();

    if (const GameLayerBattle* battle = current::battle()) {
        if (m_config->shadowEnable)
            battle->getBulletShadowMgr()->createShadow(this);
        if (m_config->tail > 0)
            battle->getBulletTailManager()->createBulletTail(this);
    }
}

void BaseBullet::setDead(bool removeSelf)
{
    if (isDead())
        return;
    GameEntity::setDead(removeSelf);
    setPhysicsEnable(false);
    // One that has left the map has lost both already.
    if (const GameLayerBattle* battle = current::battle(); battle && isInScene()) {
        if (m_config->shadowEnable)
            battle->getBulletShadowMgr()->removeShadow(this);
        if (m_config->tail > 0)
            battle->getBulletTailManager()->removeBulletTail(this);
    }
}

// The bullet is dead before the blast is shown, so a further call in the same life returns at the
// check.
void BaseBullet::bulletDead(bool withBlast)
{
    if (isDead())
        return;
    setDead(true);
    if (withBlast)
        blast();
    stopShoot();
}

void BaseBullet::blast() { GameEffectHelper::showBulletBlast(this, getPointOnMap()); }

void BaseBullet::stopShoot()
{
    stopMotion();
    stopActions(stopOnDeadTag);
}

void BaseBullet::stopMotion()
{
    stopActions(motionTag);
    stopActions(spinTag);
    if (Node* steering = std::exchange(m_steering, {}))
        steering->removeSelf();
}

void BaseBullet::startSpin(float degreesPerSecond) { run(forever(rotateBy(1, degreesPerSecond)), spinTag); }

void BaseBullet::startSteering(Node* steering) { m_steering = addChildRemoveOnDead(steering); }

bool BaseBullet::isAttributeBullet() const { return m_config->attribute != SkillAttribute::none; }

void BaseBullet::setPhysicsEnable(bool enabled)
{
    if (m_bodyNode)
        m_bodyNode->getBody()->setEnabled(enabled);
}

// Rotation runs clockwise from straight up, while the angle runs counterclockwise from the right:
// rotation 0 gives pi / 2, rotation 90 gives 0. A spin changes the rotation all the time, so then
// the angle of BaseSprite is taken instead.
float BaseBullet::getAngle() const
{
    return getAction(spinTag) ? BaseSprite::getAngle() : pi / 2 - toRadians(getRotation());
}

// Half the scaled length ahead of the position: at angle 0 and length 40 that is 20 to the right.
Vec2 BaseBullet::getHeadPoint() const { return getPosition() + Vec2::polar(BaseSprite::getAngle(), getLength() / 2); }

// Without a map or a parent there is nothing to convert, and the bullet's own position is the
// answer.
Vec2 BaseBullet::getPointOnMap() const
{
    const Node* map = current::mapParent();
    return !map || !getParent() || getParent() == map ? getPosition() : map->toLocal(getWorldPosition());
}

// setLive sets the full opacity too, so a bullet that ends while hidden does not begin its next
// life unseen.
void BaseBullet::setStealthWithDuration(float seconds)
{
    setOpacity(0);
    runFuncActionWithDeadTag(seconds, [this] { setOpacity(255); });
}

// The body is made once and kept for later lives. It sits on the anchor point: a picture of 20 by
// 60 with anchorY 0.5 puts it at 10, 30. The box takes the physics size of that moment, so a later
// setPhysicsSize leaves it as it is.
void BaseBullet::tiePhysics()
{
    if (m_bodyNode || m_config->hurtType == BulletHurtType::area)
        return;
    m_bodyNode = addChildRetainOnDead(make<Node>());
    m_bodyNode->setPosition({getWidth() / 2, getHeight() * m_config->anchorY});
    const int kind = isEnemyType() ? PhysicsKind::enemyBullet : PhysicsKind::playerBullet;
    PhysicsSer::tiePhysicsBox(m_bodyNode, BitmaskHelper::getBitmask(kind), kind, m_physicsSize);
}

void BaseBullet::runAnimation()
{
    AnimationSer* animations = AnimationSer::getInstance();
    if (!animations->hasBulletAnim(m_config->imageId))
        return;
    // A bullet in a later life may still have the action of the last one, and the two would run
    // side by side.
    stopActions(animationTag);
    run(animations->getRepeatForever(AnimType::bullet, m_config->imageId), animationTag);
}
