/*
 * Rewrites enemy numbers in place for the curses the run holds, reading the ratios from the player
 * data of NegativeArtifactSystem at each call. Nothing is stored between calls, so each caller
 * passes in its own base value; feeding an adjusted value back in would apply the curse twice.
 * Speed curses come in two kinds, frenzy and haste: moves feel both, other actions and loop
 * intervals only frenzy.
 */
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Common/EnemyBarrageConfig.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyLoopConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>
#include <cmath>

namespace {

const NegaArtiPlayerData& curses() { return *NegativeArtifactSystem::getInstance()->getPlayerData(); }

// No curse slows the enemies down.
float frenzy() { return std::max(curses().getEnemyLoopFrequenceUpRatio(), 0.f); }
float haste() { return std::max(curses().getEnemyMoveSpeedUpRatio(), 0.f); }

bool isLobbed(const BulletConfig* bullet) { return bullet && bullet->moveType == BulletMoveType::parabola; }

struct ConvertBulletID {
    int plain;
    int variants[3]; // that rebounds, that bursts in the air, that splits
};
// The variants stand in the same order as the weights in adjustEnemyBulletID, which uses one index
// for both. An id that is not a plain one here is never converted.
constexpr ConvertBulletID conversions[] = {
    {BulletId::smallPellet, {BulletId::smallRebounding, BulletId::smallBursting, BulletId::smallSplitting}},
    {BulletId::pellet, {BulletId::rebounding, BulletId::bursting, BulletId::splitting}},
    {BulletId::bigPellet, {BulletId::bigRebounding, BulletId::bigBursting, BulletId::bigSplitting}},
};

} // namespace

void BattleHelper::adjustEnemyBulletScale(float& scale)
{
    // The ratio may be negative and shrink bullets: -0.2 turns a scale of 1.5 into 1.2.
    const float factor = 1 + curses().getEnemyBulletSizeChangeRatio();
    expect(factor > 0.5f);
    scale *= factor;
}

void BattleHelper::adjustEnemyBulletVelocity(float& velocity, float factor)
{
    velocity *= 1 + std::max(curses().getEnemyBulletSpeedUpRatio(), 0.f) * factor;
}

void BattleHelper::adjustEnemyActionTime(const BaseEnemy* enemy, const EnemyLoopConfig* step, float& seconds)
{
    // With a speedRate of 1, haste 0.2, frenzy 0.3 and a tag of 1, a move gets rate 1.5, so 3
    // seconds become 2. A rate of 1 or less returns early, so a step is never lengthened.
    float rate = step->isMove ? enemy->getEnemyChapterConfig()->speedRate + haste() * step->frequenceTag : 1;
    rate += frenzy() * std::max(step->frequenceTag, 0.f);
    if (rate <= 1)
        return;
    LogUtil::log("##speedRate:%.2f", rate);
    seconds /= rate;
}

void BattleHelper::adjustEnemyLoopFrequence(float& interval, float factor) { interval /= 1 + frenzy() * factor; }

void BattleHelper::adjustEnemyMoveVelocity(float& velocity, float factor)
{
    // The two curses add up rather than multiply: 0.2 and 0.3 at factor 1 give 1.5 times the
    // velocity.
    velocity *= 1 + haste() * factor + frenzy() * factor;
}

void BattleHelper::adjustEnemyParaBulletScatter(const BulletConfig* bullet, int& count, float& angleStep)
{
    const int more = curses().getEnemyParabolaBulletPlusValue();
    if (!isLobbed(bullet) || count < 2 || more <= 0)
        return;
    // Must be tested before the count grows. A ring of 8 at 45 degrees plus 2 closes again as 10
    // at 36, while an open fan keeps its step and gets wider.
    const bool fullCircle = std::abs(float(count) * angleStep - 2 * pi) <= 0.01f;
    count += more;
    if (fullCircle)
        angleStep = 2 * pi / float(count);
}

// A single lobbed bullet is no fan that could grow: it is thrown more often.
void BattleHelper::adjustBarrageNumber(const EnemyBarrageConfig* barrage, int& waves)
{
    if (!barrage->scatters.empty() && barrage->scatters[0].bulletCount <= 1 && isLobbed(barrage->getBulletConfig()))
        waves += curses().getEnemyParabolaBulletPlusValue();
}

void BattleHelper::adjustEnemyBulletID(int& bulletId)
{
    const ConvertBulletID* conversion = std::ranges::find(conversions, bulletId, &ConvertBulletID::plain);
    if (conversion == std::end(conversions))
        return;
    const int weights[] = {curses().getFantandanAppearPercent(), curses().getKongbaodanAppearPercent(),
                           curses().getFenliedanAppearPercent()};
    // Weights 20, 0 and 15 give 20 + 7 = 27 percent, as the half is cut to a whole number. The
    // variant is then drawn with the unhalved weights.
    int percent = 0;
    for (const int weight : weights) // the first of these curses counts whole, each further one half
        if (weight > 0)
            percent += percent == 0 ? weight : weight / 2;
    if (percent > 0 && RandUtil::randFloat(0, 1) <= float(percent) / 100)
        bulletId = conversion->variants[KprCommon::getIndexFromVecWeight({std::begin(weights), std::end(weights)})];
}
