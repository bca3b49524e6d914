/*
 * Gathers what could hurt the mage into boxes that his feet must keep out of. Each look first ages
 * the tracks, then lets the see methods renew those still there, and drops the ones unseen for
 * longer than they linger. Speeds come from comparing a track with its place at the look before,
 * so the time handed to look() must be above zero and true. Thorns have no tracks and are added
 * afresh at the end.
 */
#include "tools/robot/Lookout.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/BulletManager.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/BattleWatchdogs.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsWorld.h"
#include "tools/robot/Sight.h"
#include <algorithm>
#include <cmath>

namespace robot {
namespace {

constexpr float range = 900;     // around the mage, of shots
constexpr float topSpeed = 3000; // what seems faster has been put somewhere else
constexpr float berthOfEnemies = 130;
constexpr float armsLength = 30;    // enemies turn, burst and shoot from near by
constexpr float berthOfMarks = 120; // what lands there often bursts
constexpr float weightOfWarnings = 0.25f;
constexpr float warningLingers = 0.5f;
constexpr float lobReach = 100;
constexpr float thornsStayDown = 1.8f; // seconds, to be on the safe side

Vec2 onMap(Vec2 worldPoint) { return current::mapParent()->toLocal(worldPoint); }

// From two edges of a turned box, made wider by half of the mage's own box.
Threat boxAround(Vec2 middle, Vec2 along, Vec2 across, Size mage)
{
    // A circle of no size has no direction, so the plain x axis stands in.
    const Vec2 axis = along == Vec2() ? Vec2(1, 0) : along.normalized();
    // The mage's box as wide as it appears along the axis and across it. For a mage of 60 by 80
    // and a level box of 100 by 40 the reach is (80, 60); with the axis upright, the 60 and the 80
    // change places.
    const Vec2 turned = {std::abs(axis.x) * mage.width + std::abs(axis.y) * mage.height,
                         std::abs(axis.y) * mage.width + std::abs(axis.x) * mage.height};
    return {.middle = middle, .axis = axis, .reach = (Vec2(along.length(), across.length()) + turned) / 2};
}

} // namespace

const std::vector<Threat>& Lookout::look(float secondsSinceLast)
{
    m_interval = secondsSinceLast;
    for (Track& track : m_tracks)
        track.unseenFor += m_interval;
    seeShots();
    seeLobs();
    seeEnemies();
    seeWarnings();
    // What was seen in this look has an age of 0 and stays. With no lingering, a track goes at the
    // first look that misses it.
    std::erase_if(m_tracks, [](const Track& track) { return track.unseenFor > track.lingers; });

    m_threats.clear();
    // Weightless ones are still tracked, so that their speed is known once they count.
    for (const Track& track : m_tracks)
        if (track.threat.weight > 0)
            m_threats.push_back(track.threat);
    seeThorns();
    return m_threats;
}

Lookout::Track* Lookout::findTrack(const Node* node)
{
    const auto track = std::ranges::find_if(m_tracks, [node](const Track& track) { return track.node.get() == node; });
    return track == m_tracks.end() ? nullptr : &*track;
}

// The answer points into the list of tracks, so it holds only until the next call, which may move
// them. A new track has no speed yet; the second look gives it one.
Lookout::Track& Lookout::see(Node* node, Threat threat)
{
    Track* track = findTrack(node);
    if (!track)
        return m_tracks.emplace_back(Track{node, threat});
    const Vec2 velocity = (threat.middle - track->threat.middle) / m_interval;
    // After a jump the speed stays at zero, instead of sending the threat far across the room.
    if (velocity.length() < topSpeed)
        threat.velocity = velocity;
    // Once set, this stays for the life of the track.
    track->hasMoved |= velocity.length() > 10;
    track->threat = threat;
    track->unseenFor = 0;
    return *track;
}

void Lookout::seeShots()
{
    const PlayerEntity* mage = current::mage();
    const Vec2 body = mage->getBodyPhysicsNode()->getWorldPosition();
    // Shots hit the body, but threats are measured against the feet, so each box is shifted by the
    // distance between the two.
    const Vec2 feetToBody = body - mage->getWorldPosition();
    const auto hurts = [](int tag) { return tag == PhysicsKind::enemyBullet || tag == PhysicsKind::enemyWeapon; };
    for (const PhysicsShape* shape :
         stage::scene()->getPhysics().shapesIn(Rect::around(body, Size(2, 2) * range), hurts)) {
        const Vec2 middle = onMap(shape->getBody()->getWorldPosition()) - feetToBody;
        const std::span<const Vec2> corners = shape->getCorners();
        const float diameter = 2 * shape->getOutline().radius;
        see(shape->getNode(),
            corners.size() == 4
                ? boxAround(middle, corners[1] - corners[0], corners[2] - corners[1], mage->getPhysicsSize())
                : boxAround(middle, {diameter, 0}, {0, diameter}, mage->getPhysicsSize()));
    }
}

// They come down where he stood when they were thrown.
void Lookout::seeLobs()
{
    const Vec2 feet = current::mage()->getPosition();
    for (BaseBullet* bullet : current::battle()->getBulletManager()->getBulletsWithRadius(feet, INFINITY)) {
        if (bullet->getBulletConfig()->moveType != BulletMoveType::parabola)
            continue;
        // The place is kept from the first look at the lob, however far he has walked since; so it
        // also has no speed. A hurtTypeArg of 120 gives a reach of 150, a small one the least of
        // 100.
        const Track* known = findTrack(bullet);
        const float reach = std::max(lobReach, 1.25f * float(bullet->getBulletConfig()->hurtTypeArg));
        see(bullet,
            {.middle = known ? known->threat.middle : feet, .reach = {reach, reach}, .weight = weightOfWarnings});
    }
}

void Lookout::seeEnemies()
{
    const Size mage = getCharacterBoundBox(current::mage()).size;
    for (BaseEnemy* enemy : current::room()->getLiveEnemyies()) {
        const Rect box = enemy->getUseBodyToTestContactPlayer()
                             ? Rect::around(enemy->getBodyCenterPoint() - current::mage()->getChildCenterBonePoint(),
                                            Size(0.5f, 0.5f) * enemy->getRealBodySize().width)
                             : getCharacterBoundBox(enemy);
        Threat threat = boxAround(box.center(), {box.size.width, 0}, {0, box.size.height}, mage);
        threat.reach += Vec2(armsLength, armsLength);
        threat.berth = berthOfEnemies;
        // One that cannot hurt now keeps its track, and so its speed is there when it can.
        threat.weight = enemy->enableHurtPlayer() ? 1 : 0;
        see(enemy, threat);
    }
}

// One that follows the mage around cannot be stepped out of, and is left alone.
void Lookout::seeWarnings()
{
    const Size mage = getCharacterBoundBox(current::mage()).size;
    for (Node* layer : current::mapParent()->getChildren()) {
        // Among the floor marks every sprite counts, among the hint lines only a HintLine.
        if (layer->getZ() != mapZ::floorMarks && layer->getZ() != mapZ::hintLines)
            continue;
        for (Sprite* mark : findAll<Sprite>(layer)) {
            if (layer->getZ() == mapZ::hintLines && !dynamic_cast<HintLine*>(mark))
                continue;
            // Edges are differences of points in the world, so a mark that is turned or scaled
            // gets its true box.
            const Vec2 corner = mark->toWorld({});
            Track& track = see(mark, boxAround(onMap(mark->toWorld(mark->getSize() / 2)),
                                               mark->toWorld({mark->getWidth(), 0}) - corner,
                                               mark->toWorld({0, mark->getHeight()}) - corner, mage));
            // see() has just replaced the whole threat, so weight and berth are set again at each
            // look.
            track.threat.weight = track.hasMoved ? 0 : weightOfWarnings;
            if (!dynamic_cast<HintLine*>(mark))
                track.threat.berth = berthOfMarks;
            track.lingers = warningLingers;
        }
    }
}

// Those that move do so all together, in a rhythm that one soon knows.
void Lookout::seeThorns()
{
    const Rect feet = current::mage()->getGroundBoundBox();
    bool anyDown = false;
    for (const auto& [box, isUp] : findThorns()) {
        anyDown |= !isUp;
        Threat& threat =
            m_threats.emplace_back(boxAround(box.center(), {box.size.width, 0}, {0, box.size.height}, feet.size));
        threat.berth = 5;
        threat.weight = 0.5f;
        // Thorns that have been down for 0.5 seconds leave 1.3. Beyond 1.8 this falls below zero,
        // and no time is left.
        threat.harmlessFor = isUp ? 0 : thornsStayDown - m_thornsDownFor;
    }
    // One clock serves them all: it runs while any are down and starts again from zero when none
    // are.
    m_thornsDownFor = anyDown ? m_thornsDownFor + m_interval : 0;
}

} // namespace robot
