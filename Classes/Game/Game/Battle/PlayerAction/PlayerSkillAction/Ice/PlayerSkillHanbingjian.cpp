/*
 * Shoots a spread of ice arrows, spaced by m_interval, and ends by a timer when the last is due.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Ice/PlayerSkillHanbingjian.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"

void PlayerSkillHanbingjian::play()
{
    PlayerSkillEffectBase::play();
    shoot();
    // 0 for a single arrow or no interval, and then no hint is shown.
    const float seconds = float(m_arrows - 1) * m_interval;
    m_showPlayingHint = seconds > 0;
    shakeShort();
    setActionFinishDelay(seconds);
}

void PlayerSkillHanbingjian::shoot()
{
    Action volley;
    for (float angle : CommonHelper::createDisAngles(spell::defaultAim(), m_arrows, 0)) {
        // The angles are fixed at the cast, but the start is read at each shot, so the arrows
        // leave from where the mage is by then.
        volley += call([=, this] {
            BattleHelper::createIceArrowAndShoot(current::mage()->getSkillEnergyPoint(), angle, m_ice, m_bounces);
        });
        volley += wait(m_interval);
    }
    run(volley);
}
