/*
 * Flies a ring of fire balls along ellipses that begin and end at the mage. The balls hang on
 * m_ballParent, which follows him, so the loops are laid out around its origin. With orbitAndDrop
 * the last lap stops halfway, and soarAndDrop() takes the ball up, across to its ground and down.
 * Either way a flight ends by counting the ball off and setting it dead, and the last one ends the
 * skill.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Fire/PlayerSkillLongpozhan.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Trash/LPZFireBall.h"
#include "Classes/Util/QzMathUtil.h"
#include "Classes/Util/QzPathActions.h"
#include "engine/math/PointArray.h"
#include "engine/node/Stage.h"

namespace {

constexpr int loopHalfLength = 275;
constexpr int loopHalfWidth = 110;
constexpr int loopPoints = 50;
constexpr float lapSeconds = 1;
constexpr float dropRadius = 100;

} // namespace

PlayerSkillLongpozhan::PlayerSkillLongpozhan(int laps, int balls, const GameSkillFireInfo& fire, LPZType type)
    : m_laps(laps), m_ballCount(balls), m_fire(fire), m_type(type)
{
    m_useBigSkillSound = true;
}

void PlayerSkillLongpozhan::play()
{
    PlayerSkillEffectBase::play();
    m_ballsLeft = m_ballCount;
    m_ballParent = spell::addMageFollower(this);
    shootFireBallGroup(spell::defaultAim());
    shakeShort();
}

void PlayerSkillLongpozhan::shootFireBallGroup(float aim)
{
    std::vector<Vec2> grounds = spell::findStrikePoints(m_ballCount);
    // Without a strike point the balls fall on the mage's own cell. This also keeps the list from
    // being empty for the modulo below.
    if (grounds.empty())
        grounds = {current::map()->getBrickPosition(current::mage()->getMapPos())};
    // The balls spread evenly around the aim, and share the grounds in turn if there are too few:
    // with 2 grounds, balls 0 and 2 fall on the same one.
    for (int i = 0; i < m_ballCount; ++i)
        createAndShootFireBall(aim + float(i) * 2 * pi / float(m_ballCount), grounds[i % grounds.size()], i);
}

LPZFireBall* PlayerSkillLongpozhan::createFireBall()
{
    LPZFireBall* ball = m_ballParent->add(CacheFactory::getInstance()->createLPZFireBall(), {.at = {0, 0}, .scale = 1});
    ball->setFireInfo(m_fire);
    // Set outright, whatever state the cache hands the ball over in: soarAndDrop() turns physics
    // off.
    ball->setPhysicsEnable(true);
    ball->setRepelType(RepelType::strong);
    return ball;
}

void PlayerSkillLongpozhan::createAndShootFireBall(float angle, Vec2 ground, int index)
{
    LPZFireBall* ball = createFireBall();
    ball->setAngle(angle + pi / 2); // the way in which the loop begins
    // The centre lies half a length out, so the ellipse touches the mage at one end and reaches
    // 550 from him at the other.
    PointArray* loop = QzMathUtil::createEllipsePoints(loopHalfLength, loopHalfWidth, loopPoints,
                                                       Vec2::polar(angle, loopHalfLength), angle, 2 * pi, true);

    Action flight;
    for (int lap = 1; lap <= m_laps; ++lap) {
        const bool cutShort = m_type == LPZType::orbitAndDrop && lap == m_laps; // ends at the far end of the loop
        // Half the points in half the time keep the speed of a full lap.
        auto* round = cutShort ? QzCardinalSplineBy::create(lapSeconds / 2, loop->first(loopPoints / 2), 0)
                               : QzCardinalSplineBy::create(lapSeconds, loop, 0);
        round->setOnChangeAngleFunc([=](Node*, float heading) { ball->setAngle(heading); });
        flight += round;
    }
    if (m_type == LPZType::orbitAndDrop)
        flight += soarAndDrop(ball, ground, index);
    flight += call([=, this] {
        if (--m_ballsLeft == 0)
            onActionFinished();
        ball->setDead(true);
    });
    ball->run(flight);
}

Action PlayerSkillLongpozhan::soarAndDrop(LPZFireBall* ball, Vec2 ground, int index)
{
    const Vec2 rise = {0, stage::size().height};
    return {
        call([=, this] {
            if (index == 0)
                ShakeScreen::shakeWeak(0);
            // Ends the following of the mage: the drop is worked out from the parent's position,
            // and a parent that moved on would carry the ball off its ground.
            m_ballParent->stopTimers();
            ball->setPhysicsEnable(false);
            ball->setAngle(pi / 2);
        }),
        moveBy(0.5f, rise),
        vanish(), // the sky over a cell far below the mage may be on the screen
        call([=, this] {
            // The ground is in the skill's space, the ball in its parent's. With the ground at
            // (400, 100), the parent at (300, 200) and a rise of 1000, the ball goes to (100, 900)
            // and falls to (100, -100), which is the ground again.
            ball->setPosition(ground + rise - m_ballParent->getPosition());
            ball->setAngle(-pi / 2);
        }),
        wait(0.2f * float(index)),
        appear(),
        moveBy(0.5f, -rise),
        call([=, this] { onSoaringDropGround(ground); }),
    };
}

void PlayerSkillLongpozhan::onSoaringDropGround(Vec2 point)
{
    // The ball falls with physics off, so the harm of the landing comes from here.
    spell::strikeArea(point, dropRadius, m_fire);
    GameEffectHelper::showSuperFireBallBlast(point, 1);
}
