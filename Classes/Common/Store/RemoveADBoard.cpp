/*
 * Lays out the purchase board for the product "kx_removead" from the centre outward: showcase, two
 * texts and a price button. It does not follow the purchase itself but leaves on
 * PURCHASE_REMOVEAD_COMPLETE, whoever started that purchase.
 */
#include "Classes/Common/Store/RemoveADBoard.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/OfferWidgets.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "engine/node/Events.h"

RemoveADBoard::RemoveADBoard()
{
    // The answer is dereferenced at once, so findProduct must know this id.
    const IAPProduct& product = *IAPResultFunctions::findProduct("kx_removead");
    initWithDefault(LanguageService::getText("去广告"), 1000, true, 1050);
    createBottomStrips();
    add(make<ProductShowcase>(product), {.at = m_center + Vec2(0, 230)});
    createLine(LanguageService::getText("永久移除所有广告"), -50);
    createNote(LanguageService::getText("视频奖励无需观看即可领取"), -140);
    m_childCreator.checkCreateMenu()->add(make<PriceButton>(product), {.at = m_center + Vec2(0, -330)});
    notices::observe(this, GameEvent::PURCHASE_REMOVEAD_COMPLETE, [this] { runLeave(); });
}
