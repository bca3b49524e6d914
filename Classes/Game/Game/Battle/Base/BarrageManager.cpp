/*
 * Puts bullets on the battle's map and turns a shot into a chain of actions. shootBullet() packs
 * its arguments into a Shot, and planFlight() picks the motion function for the bullet's
 * configured type. That function returns a Flight: the steps, how walls are noticed and how the
 * bullet ends. shootBullet() then adds the wall test, the caller's callback and the bullet's death
 * as the Flight demands, and runs the whole under the motion tag.
 */
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyHelper.h"
#include "Classes/Game/Game/Battle/Helper/CreateBulletPath.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/BulletManager.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/QzMathUtil.h"
#include "Classes/Util/QzPathActions.h"
#include "Classes/Util/QzVarActions.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <cmath>

namespace {

// Divided by the speed it gives the delay of the wall test: at speed 400, a quarter of a second.
constexpr float wayBeforeWallsCount = 100; // else a bullet would end at the wall that it was fired from
constexpr float beyondAnyWall = 5000;

// Lives only while a flight is planned and borrows its config and data. Actions that run later
// must therefore capture copies of what they need, never the Shot itself.
struct Shot {
    BaseBullet* bullet;
    const BulletConfig& config;
    float angle;
    float speed;
    const BarrageShootData* data;
    int reflectTimes;

    Vec2 ahead(float length) const { return Vec2::polar(angle, length); }
};

// A motion that knows its whole way beforehand has the walls in it. The others must hear of them.
enum class Walls { planned, touched };
// The first two both end in bulletDead(), with true or false. With none, no death is added to the
// steps.
enum class Ending { blast, quiet, none };

// The defaults matter: an empty Flight has no steps and ends in a blast, so returning {} makes the
// bullet burst at once.
struct Flight {
    Action steps = {};
    Walls walls = Walls::planned;
    Ending ending = Ending::blast;
};

// The path is worked out in world points, but the bullet moves in its parent's, so each point is
// converted before use.
std::vector<Vec2> findWallPoints(const Shot& shot, int reflections, bool obstaclesBlock)
{
    std::vector<Vec2> points =
        CreateBulletPath::create(BarrageManager::getShooterPoint(shot.bullet, shot.data),
                                 shot.bullet->getWorldPosition(), shot.angle, reflections, obstaclesBlock)
            .points;
    for (Vec2& point : points)
        point = shot.bullet->getParent()->toLocal(point);
    return points;
}

void faceFlight(Node* bullet, float heading) { bullet->setRotation(rotationForHeading(heading)); }

// One leg up to each wall. The bullet's nose, not its middle, touches the wall.
Flight getStraightActions(const Shot& shot)
{
    BaseBullet* bullet = shot.bullet;
    Action legs;
    Vec2 corner = bullet->getPosition();
    for (Vec2 to : findWallPoints(shot, shot.reflectTimes, !bullet->getIgnoreObstacle())) {
        // The untrimmed wall point is kept as the next leg's start; the trimming below changes
        // only this leg.
        Vec2 from = std::exchange(corner, to);
        const float heading = (to - from).heading();
        // With a length of 40, a leg from x = 0 to 300 is flown by the middle from 20 to 280,
        // which is 260 points. A leg no longer than the bullet stays untrimmed, as the two cuts
        // would use it up or turn it round.
        if (from.distance(to) > bullet->getLength()) {
            const Vec2 nose = Vec2::polar(heading, bullet->getLength() / 2);
            from += nose;
            to -= nose;
        }
        const float length = from.distance(to);
        // Runs when the leg begins, not while planning, so the bullet jumps to the trimmed start
        // and turns only after the leg before is done.
        legs += call([=] {
            bullet->setShootInfo({from, length});
            bullet->setPosition(from);
            bullet->setRotationWithAngle(heading);
        });
        legs += moveTo(length / shot.speed, to);
    }
    return {legs};
}

// One turn of a spiral that reaches beyond every room.
Flight getCurveActions(const Shot& shot)
{
    constexpr float innerRadius = 1;
    constexpr float outerRadius = 4416;
    constexpr float wayAtSpeed = 6938.2075f; // gives the turn its duration

    BaseBullet* bullet = shot.bullet;
    const float side = shot.config.moveFlag ? -1 : 1; // clockwise is positive
    const Vec2 center = bullet->getPosition();
    bullet->setPosition(center + shot.ahead(innerRadius));

    // The duration shrinks as speed grows: at speed 400 the turn takes about 17.3 seconds.
    auto* spiral = QzCircleVarBy::create(wayAtSpeed / shot.speed, center, innerRadius, outerRadius, side * 360,
                                         QzVarAction::UNIFORM);
    // A spinning bullet's picture turns by itself, so the heading is only stored as its angle.
    // Otherwise the picture is turned to follow the flight.
    if (const int spin = shot.config.moveArg2; spin > 0) {
        bullet->startSpin(side * float(spin));
        spiral->setChangeRotationFunc([bullet](Node*, float heading) { bullet->setAngleData(heading); });
    } else {
        spiral->setChangeRotationFunc(faceFlight);
    }
    return {spiral, Walls::touched};
}

// Flies the mage's distance along the shot's own angle, and can only hit near the landing point.
Flight getParabolaAction(const Shot& shot)
{
    constexpr float shortestSeconds = 0.75f;
    constexpr float harmlessShare = 0.9f;

    BaseBullet* bullet = shot.bullet;
    const Vec2 start = bullet->getPosition();
    const float distance = start.distance(current::mage()->getBodyCenterPoint());
    // A mage 300 points away at speed 600 would be reached in 0.5 seconds; the lower bound
    // stretches that to 0.75.
    const float seconds = std::max(distance / shot.speed, shortestSeconds);
    const Vec2 way = shot.ahead(distance);

    bullet->setPhysicsEnable(false);
    // Of a flight of 1 second, the first 0.9 are harmless.
    bullet->runFuncActionWithDeadTag(harmlessShare * seconds, [bullet] { bullet->setPhysicsEnable(true); });
    GameEffectHelper::showShadow(seconds, start, start + way, bullet->getBodySize().width, 0.75f);

    if (const float radius = shot.config.blastRadius(); radius > 0) // its ring goes with it, however it ends
        bullet->addChildRemoveOnDead(make<BaseNode>())
            ->appendBoundObjectOnDead(EnemyHelper::showBlastMark(start + way, radius));

    // The height grows with the distance: 300 points give 300 / 5 + 150 = 210.
    auto* lob = QzJumpBy::create(seconds, way, distance / 5 + 150, 1);
    lob->setOnChangeAngleFunc([bullet](Node*, float heading) { bullet->setRotationWithAngle(heading); });
    return {lob};
}

// A wall shoots a bullet anew without its data, so those that need any can't go on as they were.
Flight getFlightWithoutData(const Shot& shot)
{
    writeLog("Bullet %d was shot without the data of its motion, and flies straight.", shot.config.bulletId);
    // Switched on here at once; the returned Flight keeps the planned setting, so shootBullet()
    // adds no delayed test.
    shot.bullet->setContactWallTest(true);
    return {moveBy(beyondAnyWall / shot.speed, shot.ahead(beyondAnyWall))};
}

Flight getFollowAction(const Shot& shot)
{
    const auto* data = dynamic_cast<const BarrageFollowData*>(shot.data);
    // The cast gives null for missing data and for data of another kind alike.
    if (!data)
        return getFlightWithoutData(shot);
    // Without a target it flies straight on, and no death follows the steps, since a wall is
    // expected to come first.
    if (!data->target)
        return {moveBy(beyondAnyWall / shot.speed, shot.ahead(beyondAnyWall)), Walls::touched, Ending::none};

    BaseBullet* bullet = shot.bullet;
    // Held weakly because the target may be gone before the bullet is. isLost tests the pointer
    // before it looks inside.
    const Weak<CharacterEntity> target = data->target;
    const auto isLost = [target] { return !target || !target.get()->isEnableHurt(); };
    const auto findGoal = [target] { return target.get()->getBodyCenterPoint(); }; // asked only while not lost
    auto* steering = make<FollowActionNode>(bullet, findGoal, shot.speed, data->turnRate, data->followTime, isLost,
                                            [bullet](float heading) { bullet->setRotationWithAngle(heading); });
    steering->setStartAngle(shot.angle);
    bullet->startSteering(steering);
    // The steering node does the moving, so the steps stay empty. Any other ending would kill the
    // bullet as soon as it was shot.
    return {{}, Walls::touched, Ending::none};
}

// From twice the shot's speed down to `finalShare` of it, over the distance in its row. It cruises on from there to the
// wall, unless it has come to a stop.
Flight getBrakingAction(const Shot& shot, float finalShare)
{
    const auto distance = float(shot.config.moveArg1);
    // Also keeps a zero distance out of the division below.
    if (distance <= 0)
        return {};
    const Vec2 start = shot.bullet->getPosition();
    const Vec2 wall = findWallPoints(shot, 0, true).front();
    // A nearer wall cuts the way short, while the acceleration still comes from the full distance,
    // so the braking is equally hard either way.
    const float way = std::min(distance, start.distance(wall));

    const float startSpeed = 2 * shot.speed;
    const float finalSpeed = finalShare * shot.speed;
    // From v² = u² + 2as. At speed 200 over 300 points to a stop, the start is 400 and the
    // acceleration about -267. A wall at 225 points is then met at speed 200.
    const float acceleration = (finalSpeed * finalSpeed - startSpeed * startSpeed) / (2 * distance);
    // Rounding can push the sum slightly below zero at a full stop, and the root of that would not
    // be a number.
    const float endSpeed = std::sqrt(std::max(0.f, startSpeed * startSpeed + 2 * acceleration * way));
    Action steps = QzMoveVarBy::create(startSpeed, endSpeed, acceleration, shot.ahead(1));
    // Cruising needs a speed to divide by and some way left before the wall.
    if (finalSpeed > 0 && distance < start.distance(wall)) {
        const Vec2 rest = wall - (start + shot.ahead(way));
        steps += moveBy(rest.length() / finalSpeed, rest);
    }
    return {steps};
}

Flight getSlowdownAction(const Shot& shot) { return getBrakingAction(shot, 0); }

Flight getSlowdownAndContinueAction(const Shot& shot) { return getBrakingAction(shot, 0.75f); }

// Half ellipses, to each side in turn.
Flight getSPathAction(const Shot& shot)
{
    constexpr int bends = 15;
    constexpr int pointsOfBend = 10;

    const auto* data = dynamic_cast<const BarrageSPathData*>(shot.data);
    if (!data)
        return getFlightWithoutData(shot);
    // Neighbouring bends share a point, so 15 bends of 10 points make 15 * 9 + 1 = 136.
    auto* points = make<PointArray>(bends * (pointsOfBend - 1) + 1);
    for (int i = 0; i < bends; ++i) {
        // Each bend spans two half-axes: with a halfWaveLength of 50 the centres lie 50, 150, 250
        // and so on ahead.
        const Vec2 center = shot.ahead(float((2 * i + 1) * data->halfWaveLength));
        // Unmirrored, even bends run clockwise and odd ones the other way; mirror swaps them.
        const bool clockwise = (i % 2 == 1) == data->mirror;
        const PointArray* bend = QzMathUtil::createEllipsePoints(data->halfWaveLength, data->amplitude, pointsOfBend,
                                                                 center, shot.angle, pi, clockwise);
        for (int k = i > 0; k < pointsOfBend; ++k) // it begins where the one before has ended
            points->append(bend->getPoint(k));
    }
    // The pace comes from halfWaveTime alone; the shot's speed does not enter here.
    auto* weave = QzCardinalSplineBy::create(bends * data->halfWaveTime, points, 0);
    weave->setOnChangeAngleFunc(faceFlight);
    return {weave, Walls::touched};
}

// A boomerang: it appears spinning, flies a slim loop out to the distance in its row, and fades as it returns.
Flight getTurnAroundAction(const Shot& shot)
{
    constexpr int halfLoopWidth = 30;
    constexpr int pointsOfLoop = 15;

    shot.bullet->setOpacity(0);
    shot.bullet->run(fadeIn(0.25f));
    shot.bullet->startSpin(540);

    // The loop's centre lies one radius ahead, so it starts and ends at the bullet and its far
    // point is two radii out. An odd distance loses a point: 301 gives a radius of 150.
    const int radius = shot.config.moveArg1 / 2;
    PointArray* loop = QzMathUtil::createEllipsePoints(radius, halfLoopWidth, pointsOfLoop, shot.ahead(float(radius)),
                                                       shot.angle, 2 * pi, true);
    // A distance of 300 at speed 540 takes 2 * 300 / 540 * 0.9 = 1 second, and the fade fills its
    // last 0.2.
    const float seconds = 2 * float(shot.config.moveArg1) / shot.speed * 0.9f;
    const Action fade = {wait(0.8f * seconds), fadeOut(0.2f * seconds)};
    // The wait outlasts the fade-in of 0.25 seconds. The ending is quiet because the bullet has
    // already faded out by then.
    return {
        {wait(0.3f), together({QzCardinalSplineBy::create(seconds, loop, 0), fade})}, Walls::planned, Ending::quiet};
}

// A motion missing from this table is treated as unknown, so a new type needs its entry here.
constexpr std::pair<BulletMoveType, Flight (*)(const Shot&)> motions[] = {
    {BulletMoveType::straight, getStraightActions}, {BulletMoveType::curve, getCurveActions},
    {BulletMoveType::parabola, getParabolaAction},  {BulletMoveType::follow, getFollowAction},
    {BulletMoveType::slowdown, getSlowdownAction},  {BulletMoveType::slowdownAndContinue, getSlowdownAndContinueAction},
    {BulletMoveType::sPath, getSPathAction},        {BulletMoveType::turnAround, getTurnAroundAction},
};

// A shot without speed or of an unknown motion bursts where it is.
Flight planFlight(const Shot& shot)
{
    // The speed is tested before any plan runs, because the plans divide by it.
    for (const auto& [type, plan] : motions)
        if (type == shot.config.moveType && shot.speed > 0)
            return plan(shot);
    return {};
}

} // namespace

BaseBullet* BarrageManager::createBaseBullet(Vec2 position, BulletType type, int bulletId, bool ignoreObstacle,
                                             int hurt)
{
    BaseBullet* bullet = CacheFactory::getInstance()->createBullet(type, bulletId);
    bullet->setIgnoreObstacle(ignoreObstacle);
    bullet->setHurtHp(hurt);
    bullet->setPosition(position);
    // It faces upward until shootBullet() gives it a heading.
    bullet->setRotationWithAngle(pi / 2);
    current::battle()->getBulletManager()->addBulletToMap(bullet);
    return bullet;
}

void BarrageManager::shootBullet(BaseBullet* bullet, float angle, float speed, const BarrageShootData* data,
                                 int reflectTimes, Function<void()> onEnd)
{
    // A bullet that is dead or off the map is left alone, and onEnd is then dropped without being
    // called.
    if (bullet->isDead() || !bullet->getParent())
        return;
    // The old motion must go first, or it would pull against the new one and could still bring its
    // own ending.
    bullet->stopMotion();
    bullet->setRotationWithAngle(angle); // it may be drawn once before its motion begins
    bullet->setCurrentReflectTimes(reflectTimes);
    bullet->setMoveVelocity(speed);

    auto [steps, walls, ending] = planFlight({bullet, *bullet->getBulletConfig(), angle, speed, data, reflectTimes});
    // planFlight() returns touched only for a speed above zero, so this never divides by zero.
    if (walls == Walls::touched)
        bullet->runFuncActionWithDeadTag(wayBeforeWallsCount / speed, [bullet] { bullet->setContactWallTest(true); });
    if (onEnd)
        steps += call(std::move(onEnd));
    // Stays behind onEnd, so the callback still meets a living bullet.
    if (ending != Ending::none)
        steps += call([bullet, blast = ending == Ending::blast] { bullet->bulletDead(blast); });
    bullet->run(steps, BaseBullet::motionTag);
}

// Straight data with a shooter gives the position of the shooter's brick, and data of another kind
// gives the zero point. No data, or straight data without a shooter, gives the bullet's own place.
Vec2 BarrageManager::getShooterPoint(const BaseBullet* bullet, const BarrageShootData* data)
{
    const auto* straight = dynamic_cast<const BarrageStraightData*>(data);
    if (straight && straight->shooter)
        return current::map()->getBrickWorldPosition(straight->shooter->getMapPos());
    return data && !straight ? Vec2() : bullet->getWorldPosition();
}
