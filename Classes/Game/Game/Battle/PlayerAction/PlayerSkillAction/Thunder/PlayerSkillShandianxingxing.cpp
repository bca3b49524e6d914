/*
 * Sends thunder balls out from the mage in shuffled order, as one action of timed calls. The
 * manager of the balls is added first, because the calls use it and its callback is what finishes
 * this effect.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Thunder/PlayerSkillShandianxingxing.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/ThunderBallMgr.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/RandUtil.h"

void PlayerSkillShandianxingxing::play()
{
    PlayerSkillEffectBase::play();
    m_balls = add(make<ThunderBallMgr>([this] { onActionFinished(); }));
    createThunderBallGroup(m_count, 0, 0);
    shakeShort();
}

void PlayerSkillShandianxingxing::createThunderBallGroup(int count, float seconds, float spacing)
{
    std::vector<float> angles = CommonHelper::createDisAngles(spell::defaultAim(), count, spacing);
    RandUtil::shuffle(angles); // so that the lightning jumps about instead of going round
    // Five balls over one second come 0.25 seconds apart, since there are four gaps between them.
    // A single ball has no gap, and the check avoids dividing by zero.
    const float interval = count > 1 ? seconds / float(count - 1) : 0;
    Action volley;
    for (float angle : angles)
        volley += {call([=, this] { createThunderBall(angle); }), wait(interval)};
    run(volley);
}

void PlayerSkillShandianxingxing::createThunderBall(float angle)
{
    // The start is read when the ball is made, so in a slow volley later balls come from where the
    // mage is then.
    m_balls->createThunderBallWithShootAngle(current::mage()->getSkillEnergyPoint(), m_thunder, angle);
}
