/*
 * Draws a gemstone and plays a light that hops over the candidates until it lands on the result.
 * The outcome is settled and saved before the light starts, so the animation only reveals it.
 * Touches are blocked on entering and given back either on landing or on leaving, whichever comes
 * first.
 */
#include "Classes/Main/Gemstone/View/GSDrawGemstoneEffect.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Main/Gemstone/View/GSFamatrixGemstoneView.h"
#include "Classes/Service/AudioSer.h"
#include "engine/picture/Sprite.h"
#include <algorithm>

namespace {

constexpr int hops = 16;

// 1.3 seconds in all.
float getRestSeconds(int hop)
{
    const float share = float(hop) / (hops - 1);
    // The cube keeps the early hops quick: the rest grows from 0.035 seconds at the first hop to
    // 0.21 at the last.
    return 0.035f + 0.175f * share * share * share;
}

} // namespace

bool GSDrawGemstoneEffect::init(GSFamatrixGemstoneView* view, Function<void(int)> onDrawn)
{
    // Taken before the upgrade, because a gemstone that becomes full by it would be missing from
    // the list.
    const std::vector<int> candidates = view->getFAMatrixGemstoneInfo()->getUpgradableHoles();
    const std::optional<int> drawn = GemstoneSystem::getInstance()->upgradeRandomGemstone();
    if (!drawn)
        return false;
    BwEventMgr::getInstance()->event("act_gem_upgrade");
    AudioSer::getInstance()->playEffect(EffectType::gemstoneDraw);
    setPosition(view->getPosition());

    // It passes only the holes that could have won, counted back from the one that has.
    const int count = int(candidates.size());
    const int last = int(std::ranges::find(candidates, *drawn) - candidates.begin());
    const auto pointOf = [&](int hop) {
        // Adding count - 1 steps back by one without going negative. With 3 candidates and the
        // winner at 1, the last hops are at 2, 0 and 1.
        return view->getHolePoint(candidates[(last + (count - 1) * (hops - 1 - hop)) % count]);
    };
    Action hopping;
    for (int hop = 0; hop < hops; ++hop)
        hopping += {moveTo(0, pointOf(hop)), scaleTo(0, 1.15f), scaleTo(getRestSeconds(hop), 0.9f)};

    const auto land = [this, onDrawn, hole = *drawn] {
        AudioSer::getInstance()->playEffect(EffectType::gemstoneDrawn);
        giveTouchesBack();
        onDrawn(hole);
    };
    auto* light = add(make<Sprite>("gs_draw_light.png"), {.at = pointOf(0)});
    light->setBlend(Blend::add);
    light->run({hopping, call(land), together({easeOut(2, scaleTo(0.3f, 2.4f)), fadeOut(0.3f)}),
                call([this] { removeSelf(); })});
    return true;
}

void GSDrawGemstoneEffect::onEntering()
{
    m_blocking = true;
    GlobalHelper::blockTouch();
}

void GSDrawGemstoneEffect::giveTouchesBack()
{
    // The flag is cleared with the first call, so landing and then leaving unblocks only once.
    if (std::exchange(m_blocking, false))
        GlobalHelper::unblockTouch();
}
