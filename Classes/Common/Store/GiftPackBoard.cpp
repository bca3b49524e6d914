/*
 * Offers the product that belongs to a pack type, and notes on construction that it was shown
 * today. It closes itself once that pack is bought.
 */
#include "Classes/Common/Store/GiftPackBoard.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/OfferWidgets.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "engine/node/Events.h"

GiftPackBoard::GiftPackBoard(GiftPackType type)
{
    // The type's number ends the product id, so every type needs such a row in the table.
    const IAPProduct& product = *IAPResultFunctions::findProduct("kx_gift_" + std::to_string(int(type)));
    initWithDefault(LanguageService::getText(product.name), 1150, true, 1050);
    createBottomStrips();
    add(make<ProductShowcase>(product), {.at = m_center + Vec2(0, 260)});
    add(make<GoodsNode>(product.getGoodsNow(), 750), {.at = m_center + Vec2(0, -110), .scale = 1.25f});
    m_childCreator.checkCreateMenu()->add(make<PriceButton>(product), {.at = m_center + Vec2(0, -340)});
    createNote(LanguageService::getText("每天限购一次"), -490);

    GiftPackManager::getInstance()->markShownToday(type);
    // Other offers post this event too, hence the question about this very pack.
    notices::observe(this, GameEvent::IAP_BUTTON_CHANGED, [this, type] {
        if (GiftPackManager::getInstance()->isBoughtToday(type))
            runLeave();
    });
}
