/*
 * Sets the size and look of enemy bars and steps the boss bar through its states. recoverToFullHP
 * starts the filling, and manualUpdate moves on to following once the bar meets the bosses' HP.
 */
#include "Classes/Game/Game/GameNode/Hud/HPBarEnemyHP.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include <algorithm>

HPBarEnemyHPBase::HPBarEnemyHPBase(int fullHp, Size size)
    : HPBarBase("hpbar_bg.png", "hpbar_enemy_hp.png", fullHp, size)
{
}

HPBarEnemyHPNormal::HPBarEnemyHPNormal(BaseEnemy* enemy, int fullHp)
    : HPBarEnemyHPBase(fullHp, {enemy->getRealBodySize().width, 21})
{
}

HPBarEnemyHPBoss::HPBarEnemyHPBoss(int totalHp) : HPBarEnemyHPBase(totalHp, {800, 50})
{
    m_shadowPart->setVisible(false);
    setHP(0, true);
}

void HPBarEnemyHPBoss::manualUpdate()
{
    constexpr int fillingFrames = 120;
    if (m_state == State::idle)
        return;
    const int bossHp = GameHelper::getCurrentBossEnemyHP();
    if (m_state == State::following) {
        m_shadowPart->setVisible(true);
        setHP(bossHp, false);
        if (bossHp == 0)
            setVisible(false);
        return;
    }
    // With 6000 HP the step is 50. The min below makes the last step land exactly on the bosses'
    // HP, which the equality test needs.
    const int step = std::max(1, getFullHp() / fillingFrames);
    setHP(getCurrentHp() + std::min(step, bossHp - getCurrentHp()), true);
    if (getCurrentHp() == bossHp)
        m_state = State::following;
}
