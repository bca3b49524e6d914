/*
 * Joins a character's skeleton, its two physics boxes and its moves. The body box follows the
 * center bone and the foot box stays at the character's own origin; each can be switched off for a
 * while on its own. A move passes from runMoveActionWithRecord through runMoveAction to
 * setPhysicsBodyVelocity, which cuts it to the free way and runs it as one tagged action.
 * setAnimController has to come before the methods that ask for size, side or bone, as they use
 * the controller unchecked.
 */
#include "Classes/Game/Game/Entity/CharacterEntity.h"
#include "Classes/Game/Game/Battle/Helper/FindCollisionLength.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/CharacterMoveInfo.h"
#include "Classes/Game/Game/Entity/CharacterShader.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "engine/app/Loop.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr float standingBoxWidthRatio = 0.6f;
constexpr float standingBoxMostHeight = 150;
constexpr float leastSidewaysShare = 0.01f; // of a heading that turns a character round
constexpr std::string_view recoverBodyKey = "recoverPhysciscBodyFunc";
constexpr std::string_view recoverFootKey = "recoverFootPhysciscFunc";

int s_charactersMade = 0;

bool hasEnabledBody(const Node* node) { return node && node->getBody() && node->getBody()->isEnabled(); }

void setBodyEnabled(const Node* node, bool enabled)
{
    if (node && node->getBody())
        node->getBody()->setEnabled(enabled);
}

// An earlier recovery is dropped first, so that it cannot cut the new wait short: switched off for
// 2 seconds and again 1 second later, the box is back after 3 seconds and not after 2. Body and
// foot have separate keys, so neither cancels the other's recovery.
void disableBox(Node* character, const Node* box, std::string_view recoveryKey, bool recover, float delay)
{
    character->stopTimer(recoveryKey);
    setBodyEnabled(box, false);
    if (box && recover)
        character->after(delay, recoveryKey, [box] { setBodyEnabled(box, true); });
}

} // namespace

CharacterEntity::CharacterEntity() : m_id(s_charactersMade++), m_moveInfo(make<CharacterMoveInfo>(this)) {}

// The sizes are read at once, so the controller must have loaded its skeleton by now.
void CharacterEntity::setAnimController(BaseAnimController* controller, Vec2 bodyRatios)
{
    m_controller = controller;
    m_shader = make<CharacterShader>(this);
    const Size size = controller->getAnimSize();
    m_realBodySize = {size.width * bodyRatios.x, size.height * bodyRatios.y};
}

void CharacterEntity::createGroundPhysics(Size size, int kind)
{
    m_footNode = addChildRetainOnDead(make<Node>());
    PhysicsSer::tiePhysicsBox(m_footNode, BitmaskHelper::getBitmask(kind), kind, size);
    m_footSize = size;
}

void CharacterEntity::createBodyPhysics(Size size, int kind, Vec2 offset)
{
    m_bodyNode = addChildRetainOnDead(make<Node>());
    PhysicsSer::tiePhysicsBox(m_bodyNode, BitmaskHelper::getBitmask(kind), kind, size);
    m_bodyNode->getBody()->setOffset(offset);
    m_physicsSize = size;

    m_bodyFollowsBone = true;
    const auto followBone = [this] {
        if (m_bodyFollowsBone)
            m_bodyNode->setPosition(getChildCenterBonePoint());
    };
    // Called once directly, so that the box is in place before the first frame update.
    followBone();
    m_bodyNode->everyFrame("updateBodyPhysicsNode", followBone);
}

CharacterShader* CharacterEntity::getCharacterShader() const { return m_shader; }

CharacterMoveInfo* CharacterEntity::getMoveInfo() const { return m_moveInfo; }

Size CharacterEntity::getCharacterSize() const { return m_controller->getAnimSize(); }

// The flip mirrors only the controller, while the body box hangs on the character itself. So x is
// mirrored here: a bone at 12, 80 is at -12, 80 when flipped.
Vec2 CharacterEntity::getChildCenterBonePoint() const
{
    const Vec2 bone = m_controller->getCenterBonePoint();
    return {isFlippedX() ? -bone.x : bone.x, bone.y};
}

Vec2 CharacterEntity::getWorldBodyCenterPoint() const
{
    return getParent() ? getParent()->toWorld(getBodyCenterPoint()) : getBodyCenterPoint();
}

// The box is centered sideways on the character's position and starts at its height. A skeleton of
// 200 by 180 gives 120 by 150, beginning 60 to the left.
Rect CharacterEntity::getWorldBoundBox() const
{
    const Size skeleton = getCharacterSize();
    const Size size = {skeleton.width * standingBoxWidthRatio, std::min(skeleton.height, standingBoxMostHeight)};
    return {getWorldPosition() - Vec2(size.width / 2, 0), size};
}

void CharacterEntity::setFlippedX(bool flipped) { m_controller->setScale(flipped ? -1 : 1, m_controller->getScaleY()); }

// The exact comparison works because setFlippedX writes just 1 or -1. Another x scale on the
// controller, such as -1.2, would read as not flipped.
bool CharacterEntity::isFlippedX() const { return m_controller->getScaleX() == -1; }

// A heading within about 0.6 degrees of straight up or down keeps the present side, so tiny
// sideways shares do not make the character flicker. A heading of pi has a cosine of -1 and flips
// it.
void CharacterEntity::setFlippedXWithAngle(float heading)
{
    if (const float rightward = std::cos(heading); std::abs(rightward) > leastSidewaysShare)
        setFlippedX(rightward < 0);
}

bool CharacterEntity::beingHurt() const { return m_controller->getCurCharacterState() == CharacterState::hurt; }

void CharacterEntity::disableBodyPhysics(bool recover, float delay)
{
    disableBox(this, m_bodyNode, recoverBodyKey, recover, delay);
}

void CharacterEntity::disableFootPhysics(bool recover, float delay)
{
    disableBox(this, m_footNode, recoverFootKey, recover, delay);
}

void CharacterEntity::disableBodyAndFootPhysics(bool recover, float delay)
{
    disableBodyPhysics(recover, delay);
    disableFootPhysics(recover, delay);
}

// A jump or a blink that ends after the character's death must not leave a corpse that stops bullets.
void CharacterEntity::recoverBodyPhysics() { setBodyEnabled(m_bodyNode, !isDead()); }

void CharacterEntity::recoverFootPhysics() { setBodyEnabled(m_footNode, true); }

void CharacterEntity::recoverBodyAndFootPhysics()
{
    recoverBodyPhysics();
    recoverFootPhysics();
}

bool CharacterEntity::isEnableHurt() const { return hasEnabledBody(m_bodyNode); }

bool CharacterEntity::isFootPhysicsEnable() const { return hasEnabledBody(m_footNode); }

bool CharacterEntity::isPhysicsEnable() const { return hasEnabledBody(this); }

// Answers the way and the time that the move really takes. At a speed of 200 for 1 second with
// only 50 free, it goes 50 in 0.25 seconds: the speed stays and the time shrinks. A velocity or
// time of 0 just stops the current move.
Vec3 CharacterEntity::setPhysicsBodyVelocity(Vec2 velocity, float seconds)
{
    stopPhysicsBody();
    const float fullLength = velocity.length() * seconds;
    if (!(fullLength > 0))
        return {0, 0, seconds};

    const float heading = velocity.heading();
    const FindCollisionResult free =
        FindCollisionLength::find(getGroundWorldBoundBox(), heading, fullLength, !isGroundEntity());
    const Vec2 way = Vec2::polar(heading, free.length);
    const float duration = free.length / fullLength * seconds;

    // Movers set their callback after starting the move, so even one that is blocked at once takes a frame.
    const Action walk = free.length > 0 ? moveBy(duration, way) : wait(frameInterval);
    // The velocity is cleared before onMoveBlocked, so a move that is started in there keeps its
    // own. The callback gets a copy of the old one for the same reason.
    const auto arrive = [this, velocity, free] {
        m_velocity = {};
        if (free.collided)
            onMoveBlocked(velocity, free.reflectAngle);
    };
    run({walk, call(arrive)}, moveTag);
    m_velocity = velocity;
    return {way.x, way.y, duration};
}

// A way of 100 in 0.5 seconds becomes a speed of 200. A dead character stays where it is, yet the
// answer is the full way and time; a time of 0 or less gives zeros and avoids the division.
Vec3 CharacterEntity::runMoveAction(Vec2 way, float seconds, bool evenIfDead)
{
    if (isDead() && !evenIfDead)
        return {way.x, way.y, seconds};
    return seconds > 0 ? setPhysicsBodyVelocity(way / seconds, seconds) : Vec3();
}

void CharacterEntity::runMoveActionWithRecord(Vec2 way, float seconds)
{
    setFlippedXWithAngle(way.heading());
    runMoveAction(way, seconds);
    // The record takes the way that was asked for, not the part that was free.
    m_moveInfo->startRecord(way, seconds);
    // A move that is begun during a pause must not run, so the pause is applied to it again.
    if (m_moveInfo->getPause())
        m_moveInfo->pause();
}

void CharacterEntity::stopPhysicsBody()
{
    stopActions(moveTag);
    m_velocity = {};
}

void CharacterEntity::stopMoveAction(bool clearRecord)
{
    stopPhysicsBody();
    if (clearRecord)
        m_moveInfo->clear();
}

Vec2 CharacterEntity::prejudgeMovePointWithTime(float seconds) const
{
    return m_moveInfo->prejudgeMovePointWithTime(seconds);
}

// The character is marked dead but not removed, so its figure can stay on the map. The foot box is
// left as it is.
void CharacterEntity::setCharacterDead()
{
    setDead(false);
    disableBodyPhysics();
}

void CharacterEntity::setCharacterRelive()
{
    // The status has to change first, because recoverBodyPhysics leaves the body of a dead
    // character switched off.
    setStatus(Status::live);
    recoverBodyPhysics();
}
