/*
 * Spreads the orbs over the ring and keeps them circling around the mage. The seats are children
 * of the ring and run the laps; each frame the ring moves to the mage, and orbs that are not
 * attacking are set on their seats before the attack system looks for targets. Orbs and seats are
 * made in the constructor, but tails and laps start only when the ring enters the scene.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationCircle.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PRCAttackSystem.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationBall.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/QzVarActions.h"
#include <algorithm>
#include <numeric>

namespace {

constexpr float firstAttackDelay = 1;

// The length of the circle over the time of a lap: radius 150 in 3 seconds gives about 314 a
// second.
float speedOn(PRCActionInfo track) { return 2 * pi * track.radius / track.cycle; }

} // namespace

PlayerRotationCircle::PlayerRotationCircle(std::vector<RotationBallInfo> kinds, PRCActionInfo normal, PRCActionInfo big)
    : m_normalTrack(normal), m_bigTrack(big)
{
    // The orbs must be there before the attack system, which sizes its cooldown list by them.
    // Until the timer has made it, m_attackSystem is null.
    initBalls(std::move(kinds));
    if (runValue(PDTypeRotationBallLeave) != 0)
        after(firstAttackDelay, "attack", [this] { m_attackSystem = add(make<PRCAttackSystem>(this)); });
}

float PlayerRotationCircle::getMaxTrackSpeed() const { return std::max(speedOn(m_normalTrack), speedOn(m_bigTrack)); }

// The largest kind that has orbs left opens each round. The others follow with one each, for as long as enough places
// remain to keep its orbs apart.
std::vector<std::vector<int>> PlayerRotationCircle::computeBallsPos(const std::vector<int>& counts)
{
    // Counts of 3, 2 and 1 give the places 0 2 4, 1 3 and 5.
    std::vector<std::vector<int>> places(counts.size());
    const auto left = [&](std::size_t kind) { return counts[kind] - int(places[kind].size()); };
    const int total = std::accumulate(counts.begin(), counts.end(), 0);
    int place = 0;
    for (std::size_t leader = 0; leader < counts.size(); ++leader) {
        while (left(leader) > 0) {
            places[leader].push_back(place++);
            for (std::size_t kind = leader + 1; kind < counts.size(); ++kind) {
                if (left(kind) <= 0)
                    continue;
                places[kind].push_back(place++);
                // Each orb the leader has left needs a place for itself and one to part it from
                // the next. In the example, after place 1 there are 4 places for 2 such orbs, so
                // the third kind has to wait.
                if (total - place <= 2 * left(leader))
                    break;
            }
        }
    }
    return places;
}

void PlayerRotationCircle::initBalls(std::vector<RotationBallInfo> kinds)
{
    std::erase_if(kinds, [](const RotationBallInfo& kind) { return kind.count < 1; });
    // computeBallsPos() looks for fillers only among later kinds, so the largest must come first.
    // Kinds of equal count keep their given order.
    std::ranges::stable_sort(kinds, std::greater(), &RotationBallInfo::count);
    std::vector<int> counts;
    for (const RotationBallInfo& kind : kinds)
        counts.push_back(kind.count);
    const float total = float(std::accumulate(counts.begin(), counts.end(), 0));

    const std::vector<std::vector<int>> places = computeBallsPos(counts);
    // The list is filled kind by kind, so an orb's index is not its place on the ring: in a mix of
    // 3, 2 and 1, orb 1 has place 2.
    for (std::size_t kind = 0; kind < kinds.size(); ++kind)
        for (const int place : places[kind])
            m_orbs.push_back({
                current::mapParent()->add(make<PlayerRotationBall>(kinds[kind]), {.z = mapZ::companions}),
                add(make<Node>(), {.at = Vec2::polar(2 * pi * float(place) / total, m_normalTrack.radius)}),
            });
}

void PlayerRotationCircle::onEntering()
{
    // Puts the orbs on their seats first, because each tail starts at its orb's position.
    update(0);
    for (const Orb& orb : m_orbs)
        orb.ball->createTail();
    startUpdates(); // after the room has moved the mage, and ahead of the younger flights that aim at the seats
    runChangeTrackAction(m_normalTrack);
}

// One lap leads from wherever a seat is onto the track.
void PlayerRotationCircle::runChangeTrackAction(PRCActionInfo track)
{
    for (std::size_t orb = 0; orb < m_orbs.size(); ++orb) {
        Node* seat = m_orbs[orb].seat;
        // Otherwise the old lap would go on moving the seat along with the new one.
        seat->stopActions();
        seat->run({makeLap(orb, seat->getPosition().length(), track), forever(makeLap(orb, track.radius, track))});
    }
}

Action PlayerRotationCircle::makeLap(std::size_t orb, float fromRadius, PRCActionInfo track)
{
    auto* lap = QzCircleVarBy::create(track.cycle, {0, 0}, fromRadius, track.radius, 360, QzVarAction::UNIFORM);
    // The heading is kept by index for update() to hand to the orb; an orb that is away is not
    // turned by its seat's lap.
    lap->setChangeRotationFunc([this, orb](Node*, float heading) { m_orbs[orb].heading = heading; });
    return lap;
}

void PlayerRotationCircle::update(float)
{
    setPosition(current::mage()->getBodyCenterPoint());
    for (const Orb& orb : m_orbs) {
        // Its flight moves it now, and setting it here would pull it back to the ring.
        if (orb.ball->getAttacking())
            continue;
        orb.ball->setPosition(getPosition() + orb.seat->getPosition());
        orb.ball->setAngle(orb.heading);
    }
    // After the placing, so that distances are measured from where the orbs are in this frame.
    if (m_attackSystem)
        m_attackSystem->checkToAttack();
}

void PlayerRotationCircle::removeAllBalls()
{
    // The delayed start of the attack system may still be pending and would add one to an emptied
    // ring.
    stopTimers();
    removeChildren(); // the seats, and the attack system with its flights
    m_attackSystem = nullptr;
    // The list is emptied before the first orb goes, while the moved copy keeps the orbs alive
    // through the loop.
    for (const Orb& orb : std::exchange(m_orbs, {}))
        orb.ball->removeSelf();
}
