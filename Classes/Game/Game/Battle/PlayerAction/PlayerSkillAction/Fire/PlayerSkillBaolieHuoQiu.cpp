/*
 * Builds a ring of fire balls around the mage and throws them one by one. The balls start under
 * m_ballParent, which follows him, and circle there with physics off; shootFireBall() moves each
 * one over to the skill, turns its physics on and throws it. m_ballsLeft counts the balls yet to
 * burst, and the last burst ends the skill. The parent and the count must therefore be set before
 * createMultBalls().
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Fire/PlayerSkillBaolieHuoQiu.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/SkillWeapons.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/QzVarActions.h"

namespace {

constexpr float ballSpeed = 2000;
constexpr float ballScale = 0.7f;
constexpr float degreesASecond = 180;

} // namespace

void PlayerSkillBaolieHuoQiu::play()
{
    PlayerSkillEffectBase::play();
    m_target = {};
    m_ballsLeft = m_ballCount;
    m_ballParent = spell::addMageFollower(this);
    createMultBalls();
    shakeShort();
}

// Needs the parent that play() makes, so it can only be called after play().
void PlayerSkillBaolieHuoQiu::runCircleAction() { m_ballParent->run(forever(rotateBy(1, degreesASecond))); }

void PlayerSkillBaolieHuoQiu::createMultBalls()
{
    // Six balls more widen the ring by 30: 6 give a radius of 150, 12 give 180.
    const float radius = (float(m_ballCount) / 6 - 1) * 30 + 150;
    // The throws go by i but the places by seats[i], so the balls leave from here and there on the
    // ring and not in order around it.
    const std::vector<int> seats = CommonHelper::createRandNumberSequence(m_ballCount);
    for (int i = 0; i < m_ballCount; ++i) {
        const Vec2 outward = Vec2::polar(float(seats[i]) * 2 * pi / float(m_ballCount));
        FireBall* ball = createFireBall();
        ball->setPosition(outward * 5);
        // The ball overshoots the ring by a fifth and settles back within 0.3 seconds. With the
        // wait, ball 0 is thrown after 0.8 seconds and ball 5 after 1.3.
        ball->run({
            moveTo(0.225f, outward * radius * 1.2f),
            moveTo(0.075f, outward * radius),
            call([=] { createCircleAction(ball, radius); }),
            wait(0.5f + 0.1f * float(i)),
            call([=, this] { shootFireBall(ball); }),
        });
    }
}

FireBall* PlayerSkillBaolieHuoQiu::createFireBall()
{
    FireBall* ball = m_ballParent->add(make<FireBall>(m_fire), {.scale = ballScale});
    ball->setAngle(-pi / 2);
    // Off until shootFireBall(), so a circling ball isn't used up by an enemy that it brushes.
    ball->setPhysicsEnable(false);
    ball->setDeadOnHitEnemy(true);
    ball->setOnDeadEffectFunc({this, [this](Vec2 point) {
                                   GameEffectHelper::showSuperFireBallBlast(point, ballScale);
                                   if (--m_ballsLeft == 0)
                                       onActionFinished();
                               }});
    return ball;
}

void PlayerSkillBaolieHuoQiu::createCircleAction(FireBall* ball, float radius)
{
    // Equal radii at both ends make a plain circle; each run of the action is half a turn.
    ball->run(forever(QzCircleVarBy::create(1, {0, 0}, radius, radius, degreesASecond, QzVarAction::UNIFORM)));
}

void PlayerSkillBaolieHuoQiu::shootFireBall(FireBall* ball)
{
    KprCommon::changeParent(ball, this); // ends its circling, and its flame too
    ball->run(AnimationSer::getInstance()->getRepeatForever(AnimType::fireBall));
    ball->setPhysicsEnable(true);

    BaseEnemy* target = findTarget();
    // The ball's position is now relative to the skill, no longer to the ring, so the aim has to
    // be worked out after the change of parent.
    const float angle = target ? BattleHelper::computeEnemyTargetAngle(ball->getPosition(), ballSpeed, target)
                               : GameHelper::getWidePlayerAttackAngle();
    spell::throwAtWall(ball, angle, ballSpeed);
}

// All balls go for one enemy, for as long as it lives and can be hit.
BaseEnemy* PlayerSkillBaolieHuoQiu::findTarget()
{
    if (const BaseEnemy* target = m_target; !target || !target->isEnableHurt())
        m_target = current::battle()->getEnemyTargetFinder()->getSkillDefaultAttackEnemy(false);
    return m_target;
}
