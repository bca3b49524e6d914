/*
 * Builds the title, picture and total once, and keeps everything that can change below m_state. A
 * claim and a store event both end in showState(), which throws that node away and builds it anew
 * from GrowthFund. No row has to be updated in place, and the board holds no copy of the fund's
 * state.
 */
#include "Classes/Common/Store/GrowthFuncBoard.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Common/GrowthFund.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/OfferWidgets.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/node/Events.h"
#include "engine/picture/Sprite.h"

namespace {

constexpr Size rowSize = {1000, 112};
// Leaves a gap of 10 between rows that are 112 high.
constexpr float rowStep = 122;
constexpr float firstRowY = 185;
constexpr Vec2 markPoint = {365, 0};
constexpr Vec2 pricePoint = {0, -620};

// Relies on the fund's row in the product table, which also outlives the board and its price
// button.
const IAPProduct& theFund() { return *IAPResultFunctions::findProduct("kx_growthfund"); }

// One step of the fund: its rank, its diamonds, and a lock, a button or a tick.
class StepRow : public BaseNode {
public:
    // onClaim is used only when the step is due; a locked or claimed row has nothing to press.
    StepRow(const GrowthFund::Step& step, Function<void(Object*)> onClaim)
    {
        m_childCreator.createColorRectNode({0, 0}, rowSize, {15, 12, 30, 150});
        BaseLabel* rank = m_childCreator.createChildLabel(
            QzStringUtil::format(LanguageService::getText("达到%d级").c_str(), step.rank), 50, true, {-465, 0});
        // Anchored at its left edge, so that ranks of different length begin at the same x.
        rank->setAnchor({0, 0.5f});
        rank->limitLength(390);
        add(make<GoodsNode>(IAPGoods{.diamonds = step.diamonds}, 250), {.at = {80, 0}, .scale = 0.85f});

        switch (GrowthFund::getState(step)) {
        case GrowthFund::State::locked:
            add(make<Sprite>("common_lock.png"), {.at = markPoint, .scale = 0.7f});
            break;
        case GrowthFund::State::due:
            m_childCreator.createTextButton(LanguageService::getText("领取"), std::move(onClaim), markPoint)
                ->setInitScale(0.6f);
            break;
        case GrowthFund::State::claimed:
            add(make<Sprite>("common_yes.png"), {.at = markPoint, .scale = 0.7f});
            break;
        }
    }
};

} // namespace

GrowthFuncBoard::GrowthFuncBoard()
{
    initWithDefault(LanguageService::getText(theFund().name), 1500, true, 1100);
    createBottomStrips();
    add(make<Sprite>(theFund().getPicture()), {.at = m_center + Vec2(0, 545), .scale = 0.8f});
    createLine(QzStringUtil::format(LanguageService::getText("随等级提升，共可领取%d钻石").c_str(),
                                    GrowthFund::getTotalDiamonds()),
               310);
    showState();
    addDiamondUI(false);
    notices::observe(this, GameEvent::IAP_BUTTON_CHANGED, [this] { showState(); });
}

void GrowthFuncBoard::showState()
{
    // There is nothing to remove on the first call, which comes from the constructor.
    if (m_state)
        m_state->removeSelf();
    m_state = add(make<Node>(), {.at = m_center});

    // The rows run downwards from here, at 185, 63, -59 and so on.
    float y = firstRowY;
    for (const GrowthFund::Step& step : GrowthFund::getSteps()) {
        // The step is copied, because the button calls this long after the loop has ended.
        const auto claim = [this, step] {
            // Claimed before the redraw, so that the new row is built from the new state.
            GrowthFund::claim(step);
            showState();
        };
        m_state->add(make<StepRow>(step, claim), {.at = {0, y}});
        y -= rowStep;
    }

    // The label and the price share one place. Both hang below m_state, so the next rebuild takes
    // them away with the rows.
    if (GrowthFund::isBought())
        m_childCreator.createChildLabel(LanguageService::getText("已购买"), 60, true, pricePoint, m_state)
            ->setColor({255, 194, 0});
    else
        m_state->add(make<Menu>())->add(make<PriceButton>(theFund()), {.at = pricePoint});
}
