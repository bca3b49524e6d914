/*
 * Sizes the mage's two bars from the run's data and refills the armour bar on a named timer.
 */
#include "Classes/Game/Game/GameNode/Hud/HPBarPlayer.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"

namespace {

constexpr int hpPerCell = 100;
constexpr std::string_view autoIncrease = "updateAutoIncreaseHp";

} // namespace

HPBarPlayerHP::HPBarPlayerHP()
    : HPBarBase("hpbar_bg.png", "hpbar_player_hp.png", PlayerBaseData::getBaseHPCount(), {120, 28})
{
    createGridLines(hpPerCell);
}

HPBarPlayerArmor::HPBarPlayerArmor()
    : HPBarBase("hpbar_bg.png", "player_armor.png", current::player()->getFullArmor(), {120, 21})
{
    createGridLines(hpPerCell);
}

void HPBarPlayerArmor::startAutoIncreaseHp(float interval, int amount)
{
    // A new start replaces the old rhythm, so two timers never add to the bar together.
    stopAutoIncreaseHp();
    every(interval, autoIncrease, [this, amount] { addHP(amount); });
}

void HPBarPlayerArmor::stopAutoIncreaseHp() { stopTimer(autoIncrease); }
