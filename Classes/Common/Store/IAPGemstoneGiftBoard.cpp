/*
 * Shows both gemstone packs with what they would give right now. The offers are rebuilt after
 * every gemstone purchase, because the room left in the magic array decides how many ranks become
 * diamonds, and whether anything is still sold.
 */
#include "Classes/Common/Store/IAPGemstoneGiftBoard.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/OfferWidgets.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "engine/node/Events.h"

namespace {

constexpr std::pair<const char*, float> packs[] = {{"kx_gemstone_1", -260}, {"kx_gemstone_2", 260}};
// The packs stand 520 apart, so this width leaves 80 between them.
constexpr float offerWidth = 440;

} // namespace

IAPGemstoneGiftBoard::IAPGemstoneGiftBoard()
{
    initWithDefault(LanguageService::getText("宝石礼包"), 1000, true, 1100);
    createBottomStrips();
    createNote(LanguageService::getText("随机提升魔法阵中的宝石"), -410);
    showOffers();
    // The event is posted after the ranks are raised, so the rebuild reads the new ones.
    notices::observe(this, GameEvent::PURCHASE_GEMSTONE_COMPLETE, [this] { showOffers(); });
}

void IAPGemstoneGiftBoard::showOffers()
{
    if (m_offers)
        m_offers->removeSelf();
    m_offers = add(make<Node>(), {.at = m_center});
    Menu* menu = m_offers->add(make<Menu>());

    const bool full = GemstoneSystem::getInstance()->getUsingFAMatrixGemstoneInfo()->isFAMatrixFull();
    for (const auto& [id, x] : packs) {
        const IAPProduct& product = *IAPResultFunctions::findProduct(id);
        m_offers->add(make<ProductShowcase>(product), {.at = {x, 240}, .scale = 1.2f});
        // Without any room, getGoodsNow() would show the pack of 5 ranks as 325 diamonds. A full
        // array therefore shows the goods as listed, above a button that is disabled.
        m_offers->add(make<GoodsNode>(full ? product.goods : product.getGoodsNow(), offerWidth), {.at = {x, -40}});
        auto* button = menu->add(make<PriceButton>(product, offerWidth), {.at = {x, -235}});
        if (full) {
            button->setLabelString("MAX");
            button->setEnabled(false);
        }
    }
}
