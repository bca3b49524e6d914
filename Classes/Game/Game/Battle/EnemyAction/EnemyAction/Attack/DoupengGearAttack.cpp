/*
 * Throws copies of an enemy's gears and brings them home. Each show() makes the attack node, lets
 * begin() count the gears and put the node on the map, and then has throwGear() swap every gear
 * for a copy. After its flight bringBack() makes a copy home in on its gear, and onGearBack()
 * swaps the two again and counts down; the last one reports completion and removes the node.
 * begin() has to come first, because places are converted through a parent that must already be on
 * the map.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/DoupengGearAttack.h"
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/QzVarActions.h"

namespace {

constexpr float homingTurnRate = 2;
constexpr float homingLimit = 100;  // seconds
constexpr float holdSeconds = 0.5f; // in formation, as a warning

constexpr float spreadSeconds = 0.25f;
constexpr float scatterSpeed = 800;

constexpr float lineUpSeconds = 0.5f;
constexpr float firstGearDistance = 150;
constexpr float gearSpacing = 300;
constexpr float secondsPerTurn = 4;
constexpr float pillarHomingSpeed = 2000;

// The gear and its copy have different parents, so the place goes through world coordinates to let
// the copy start exactly over the gear.
Vec2 placeIn(const Node* parent, const Node* gear) { return parent->toLocal(gear->getWorldPosition()); }

Action takeStation(float seconds, Vec2 point, float heading)
{
    return together({moveTo(seconds, point), rotateTo(seconds, rotationForHeading(heading))});
}

} // namespace

DoupengGearAttack::DoupengGearAttack(BaseEnemy* enemy, Function<void()> onComplete)
    : EnemyActionBase(enemy), m_onComplete(std::move(onComplete))
{
}

bool DoupengGearAttack::begin(const std::vector<EnemyWeapon*>& gears)
{
    m_gearsAway = int(gears.size());
    // Without gears no copy would ever count down to the end, so completion is reported at once
    // and the node is not added.
    if (gears.empty())
        m_onComplete();
    else
        current::mapParent()->addSpecEffectChild(this);
    return !gears.empty();
}

EnemyWeapon* DoupengGearAttack::throwGear(EnemyWeapon* gear, Node* parent)
{
    gear->setVisible(false);
    // Hiding the gear does not stop its body, which would go on hurting unseen.
    gear->setPhysicsEnable(false);
    auto* copy =
        parent->add(EnemyWeapon::create("enemy_doupeng_gear.png", gear->getHurt()), {.at = placeIn(parent, gear)});
    // The radius is half that of the picture: a gear 200 wide hurts within 50 of its centre.
    copy->tiePhysicsCircle(copy->getWidth() / 4);
    copy->setAngle(gear->getAngle());
    return copy;
}

// A ring stays on the map for as long as the room does, and so do its gears.
void DoupengGearAttack::bringBack(EnemyWeapon* copy, EnemyWeapon* gear, float speed)
{
    // The target is a function and not a point, so the copy can follow a gear that moves
    // meanwhile.
    auto* homing = copy->add(make<FollowActionNode>(
        copy, [=] { return placeIn(copy->getParent(), gear); }, speed, homingTurnRate, homingLimit, nullptr,
        [=](float heading) { copy->setAngle(heading); }));
    // The gear comes back when the homing stops, so every copy has to pass through here for the
    // count to reach zero.
    homing->setOnStopFunc([=, this] {
        onGearBack(copy, gear);
        return true;
    });
}

void DoupengGearAttack::onGearBack(EnemyWeapon* copy, EnemyWeapon* gear)
{
    copy->removeSelf();
    gear->setVisible(true);
    gear->setPhysicsEnable(true);
    if (--m_gearsAway > 0)
        return;
    // Completion is called before removeSelf(), which may free this node and the function with it.
    m_onComplete();
    removeSelf();
}

void DoupengEnemyLuandanfantan::show(BaseEnemy* enemy, const std::vector<EnemyWeapon*>& gears, int bounces,
                                     Function<void()> onComplete)
{
    auto* attack = make<DoupengEnemyLuandanfantan>(enemy, onComplete);
    if (!attack->begin(gears))
        return;
    float speed = scatterSpeed;
    // Adjusted before the functions below copy it, so the flights out and home share one speed.
    BattleHelper::adjustEnemyBulletVelocity(speed, 0.5f);
    const Vec2 center = enemy->getBodyCenterPoint();
    const Vec2 toFirst = placeIn(attack, gears.front()) - center;

    for (std::size_t i = 0; i < gears.size(); ++i) {
        // Even steps from where the first gear is: with 4 gears and the first at 30 degrees, the
        // others go to 120, 210 and 300.
        const float angle = toFirst.heading() + float(i) * 2 * pi / float(gears.size());
        EnemyWeapon* gear = gears[i];
        EnemyWeapon* copy = attack->throwGear(gear, attack);
        const auto launch = [=] {
            BattleHelper::shootObject(
                copy, angle, speed, [=] { attack->bringBack(copy, gear, speed); }, false, false, bounces);
        };
        copy->run({takeStation(spreadSeconds, center + Vec2::polar(angle, toFirst.length()), angle),
                   callAfter(holdSeconds, launch)});
    }
}

void DoupengEnemyQingtianzhu::show(BaseEnemy* enemy, const std::vector<EnemyWeapon*>& gears, float angle, float turns,
                                   Function<void()> onComplete)
{
    auto* attack = make<DoupengEnemyQingtianzhu>(enemy, onComplete);
    if (!attack->begin(gears))
        return;
    float sweepSeconds = secondsPerTurn * turns;
    BattleHelper::adjustEnemyLoopFrequence(sweepSeconds, 0.3f);
    Node* arm = attack->add(make<Node>(), {.at = enemy->getBodyCenterPoint()});
    // The arm waits until the gears are lined up and have held still. One half of the sweep then
    // speeds up and the other slows down: 2 turns are twice -360 degrees, each in 4 seconds before
    // the adjustment.
    Action sweep = {
        wait(lineUpSeconds + holdSeconds),
        QzRotateVarBy::create(sweepSeconds / 2, -180 * turns, QzVarAction::ACCELERATE),
        QzRotateVarBy::create(sweepSeconds / 2, -180 * turns, QzVarAction::DECELERATE),
    };

    for (std::size_t i = 0; i < gears.size(); ++i) {
        // The first three gears stand 150, 450 and 750 from the centre.
        const Vec2 station = Vec2::polar(angle, firstGearDistance + gearSpacing * float(i));
        EnemyWeapon* gear = gears[i];
        EnemyWeapon* copy = attack->throwGear(gear, arm);
        copy->setAngle((station - copy->getPosition()).heading());
        copy->run(takeStation(lineUpSeconds, station, angle));
        // Appended behind the sweep, so the gears start home only when the arm has stopped. The
        // arm must therefore run after this loop.
        sweep += call([=] { attack->bringBack(copy, gear, pillarHomingSpeed); });
    }
    arm->run(sweep);
}
