/*
 * Logs the run's modifiers, one line each, so that a log shows what the curses came to. The print
 * overloads choose the format by type, and printData() lists the fields by hand, so a new modifier
 * needs a line there too.
 */
#include "Classes/Game/Game/NegativeArtifact/NegaArtiPlayerData.h"
#include "Classes/Util/LogUtil.h"

namespace {

// Takes the bools as well: bool promotes to int, so they appear as 0 or 1.
void print(const char* name, int value) { LogUtil::log("NegaArtiPlayerData _%s:%d", name, value); }

void print(const char* name, float value) { LogUtil::log("NegaArtiPlayerData _%s:%.2f", name, value); }

} // namespace

void NegaArtiPlayerData::printData() const
{
    print("fantandanAppearPercent", m_values.fantandanAppearPercent);
    print("kongbaodanAppearPercent", m_values.kongbaodanAppearPercent);
    print("fenliedanAppearPercent", m_values.fenliedanAppearPercent);
    print("enemyBulletSizeChangeRatio", m_values.enemyBulletSizeChangeRatio);
    print("enemyBulletSpeedUpRatio", m_values.enemyBulletSpeedUpRatio);
    print("eliteGuankiaCountPlusValue", m_values.eliteGuankiaCountPlusValue);
    print("playerCanNotGetCoinForever", m_values.playerCanNotGetCoinForever);
    print("enemyMoveSpeedUpRatio", m_values.enemyMoveSpeedUpRatio);
    print("shootLaserOnEnemyDead", m_values.shootLaserOnEnemyDead);
    print("blastBarrageIDOnEnemyDead", m_values.blastBarrageIDOnEnemyDead);
    print("enemyLoopFrequenceUpRatio", m_values.enemyLoopFrequenceUpRatio);
    print("enemyParabolaBulletPlusValue", m_values.enemyParabolaBulletPlusValue);
}
