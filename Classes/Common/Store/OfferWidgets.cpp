/*
 * The building blocks that the store's boards share: a button that starts the purchase, the list
 * of goods and the animated picture. They take all they show from the product or goods passed in,
 * and do not follow later changes; a board that needs fresh values builds new ones.
 */
#include "Classes/Common/Store/OfferWidgets.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Common/CurrencyConversion.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/picture/Sprite.h"

// The action keeps a reference to the product, which must outlive the button. Rows of the product
// table do; a temporary copy would not.
PriceButton::PriceButton(const IAPProduct& product, float width)
    : QzCommonButton(
          CurrencyConversion::convert(product.dollars), [&product] { IAPResultFunctions::buy(product); }, 76,
          {width, standardSize.height}, GREEN)
{
}

GoodsNode::GoodsNode(const IAPGoods& goods, float maxWidth)
{
    // With both kinds of goods the diamonds move up by 42 and the ranks down by 42; a single kind
    // stays in the centre.
    const Vec2 halfLine(0, goods.diamonds > 0 && goods.gemstoneRanks > 0 ? 42 : 0);
    if (goods.diamonds > 0) {
        Node* icon = add(make<Sprite>("com_diamond_icon.png"));
        Node* number = add(BaseLabel::create(std::to_string(goods.diamonds), 64, BaseLabel::NUMBER, true));
        KprCommon::adjustLineNodePoints({icon, number}, {10}, halfLine);
    }
    if (goods.gemstoneRanks > 0) {
        const std::string text =
            QzStringUtil::format(LanguageService::getText("宝石等级+%d").c_str(), goods.gemstoneRanks);
        BaseLabel* line = add(BaseLabel::create(text, 56, BaseLabel::NORMAL, true), {.at = -halfLine});
        line->setColor({255, 194, 0});
        line->limitLength(maxWidth);
    }
}

ProductShowcase::ProductShowcase(const IAPProduct& product)
{
    Node* rays = add(make<Sprite>("com_rotate_light.png"));
    Node* picture = add(make<Sprite>(product.getPicture()));
    // The rays grow with the picture: one that is 240 high scales them to 0.8.
    rays->setScale(picture->getHeight() / 300);
    rays->run(forever(rotateBy(1, 30)));
    CommonActionHelper::runMoveAndBackAction(picture, 2.4f, {0, 12}, true);
}
