/*
 * Fills a grid of two columns with the diamond offers, in the order of the product table. A new
 * row whose id has the right prefix appears here by itself, but the board's height is fixed.
 */
#include "Classes/Common/Store/DiamondShopBoard.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/OfferWidgets.h"
#include "Classes/Service/LanguageService.h"
#include "engine/picture/Sprite.h"

namespace {

constexpr int columns = 2;
constexpr Vec2 firstShelf = {-255, 440};
constexpr Vec2 shelfStep = {510, -440};

} // namespace

DiamondShopBoard::DiamondShopBoard()
{
    initWithDefault(LanguageService::getText("钻石"), 1400, true, 1100);
    createBottomStrips();

    int index = 0;
    for (const IAPProduct& product : IAPResultFunctions::getProducts()) {
        if (!std::string_view(product.id).starts_with("kx_diamond_"))
            continue;
        // The fourth offer has index 3: column 1 and row 1, so it lies at (-255 + 510, 440 - 440)
        // = (255, 0) from the centre.
        const Vec2 shelf = m_center + firstShelf + Vec2(index % columns * shelfStep.x, index / columns * shelfStep.y);
        // Counts only the products shown, so skipped ones leave no gap.
        ++index;
        add(make<Sprite>("iap_product_bg.png"), {.at = shelf});
        add(make<Sprite>(product.getPicture()), {.at = shelf + Vec2(0, 12), .scale = 0.9f});
        add(make<GoodsNode>(product.goods, 400), {.at = shelf + Vec2(0, 138), .scale = 0.85f});
        m_childCreator.checkCreateMenu()
            ->add(make<PriceButton>(product, 620), {.at = shelf + Vec2(0, -142)})
            ->setInitScale(0.62f);
    }

    addDiamondUI(false);
    BwEventMgr::getInstance()->event("act_open_diamond");
}
