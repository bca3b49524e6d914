/*
 * Ties each curse to code by its Chinese name: a table pairs the name with a small function that
 * writes one modifier. activeNegaArtifactFunc() finds the holding's config, then the table entry
 * of that name, and lets it write into m_modifiers. The amounts come from getNegaArtiValue() and
 * getNegaArtiRatioValue(), which look the curse up again through NegativeArtifactSystem.
 */
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactFunction.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Util/Assertion.h"
#include <algorithm>

namespace {

using Run = NegaArtiPlayerData;
using Holding = NegaArtiPlayerHolding;

// Rank 1 and ranks above 3 share 193, so the result is never 0, which would mean no barrage.
int deathBarrageOf(int rank) { return rank == 2 ? 157 : rank == 3 ? 158 : 193; }

struct Effect {
    std::string_view name;
    void (*apply)(Run&, Holding);
};

// The names must equal the table's display_name exactly, or the curse is held without effect. The
// lambdas capture nothing, which lets them be stored as plain function pointers.
constexpr Effect effects[] = {
    {"弹丸大小增加", [](Run& run, Holding curse) { run.setEnemyBulletSizeChangeRatio(getNegaArtiRatioValue(curse)); }},
    {"弹丸速度增加", [](Run& run, Holding curse) { run.setEnemyBulletSpeedUpRatio(getNegaArtiRatioValue(curse)); }},
    {"反弹弹增加", [](Run& run, Holding curse) { run.setFantandanAppearPercent(getNegaArtiValue(curse)); }},
    {"空爆弹增加", [](Run& run, Holding curse) { run.setKongbaodanAppearPercent(getNegaArtiValue(curse)); }},
    {"分裂弹增加", [](Run& run, Holding curse) { run.setFenliedanAppearPercent(getNegaArtiValue(curse)); }},
    {"精英关增加", [](Run& run, Holding curse) { run.setEliteGuankiaCountPlusValue(getNegaArtiValue(curse)); }},
    {"无法获得金币", [](Run& run, Holding) { run.setPlayerCanNotGetCoinForever(true); }},
    {"怪物移动速度增加", [](Run& run, Holding curse) { run.setEnemyMoveSpeedUpRatio(getNegaArtiRatioValue(curse)); }},
    {"死亡爆弹", [](Run& run, Holding curse) { run.setBlastBarrageIDOnEnemyDead(deathBarrageOf(curse.rank)); }},
    {"怪物狂暴", [](Run& run, Holding curse) { run.setEnemyLoopFrequenceUpRatio(getNegaArtiRatioValue(curse)); }},
    {"投弹强化", [](Run& run, Holding curse) { run.setEnemyParabolaBulletPlusValue(getNegaArtiValue(curse)); }},
};

} // namespace

void NegativeArtifactFunction::activeNegaArtifactFunc(const NegaArtiPlayerHolding& holding) const
{
    const NegativeArtifactConfig* curse = m_configs.getNegativeArtifactConfig(holding.negaArtiID);
    if (!curse)
        return;
    // For an unknown name the search ends at std::end(effects), which must not be dereferenced.
    if (const Effect* effect = std::ranges::find(effects, curse->displayName, &Effect::name);
        effect != std::end(effects))
        effect->apply(m_modifiers, holding);
}

bool NegativeArtifactFunction::hasEffect(std::string_view displayName)
{
    return std::ranges::count(effects, displayName, &Effect::name) > 0;
}

void NegativeArtifactFunction::checkAllNegaArtiFuncExisted() const
{
    // Walks the table's names, so it finds curses without an effect, not effects whose curse is
    // gone.
    for (const std::string& name : m_configs.getAllNegaArtiNames())
        expect(hasEffect(name));
}
