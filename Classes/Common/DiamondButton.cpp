/*
 * Puts a diamond and the price under the button's caption and handles the press in pay. There the
 * guard is asked first, then the balance; after both the price is taken and reported, and the
 * callback runs last. A press that stops earlier changes no diamonds.
 */
#include "Classes/Common/DiamondButton.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Util/KprCommon.h"
#include "engine/data/Store.h"

namespace {

constexpr float smallFontSize = 46; // where caption and price stand one above the other

} // namespace

DiamondButton::DiamondButton(const std::string& text, int price, Function<void(Object*)> onPaid,
                             VqCostDiamondMethod method, float widthFactor)
    : QzCommonButton(
          text, [this] { pay(); }, smallFontSize, {standardSize.width * widthFactor, standardSize.height}, GREEN),
      m_price(price), m_method(method), m_onPaid(std::move(onPaid))
{
    // Without a caption the price has the button to itself: it stays in the middle and is drawn
    // larger.
    const bool alone = text.empty();
    const Vec2 middle = getTextLabel()->getPosition();
    // Caption and price move 30 each in opposite directions from the middle, so they stand 60
    // apart.
    const Vec2 halfLine(0, alone ? 0 : 30);
    getTextLabel()->setPosition(middle + halfLine);

    Node* diamond = add(BaseSprite::create("com_diamond_icon.png"), {.scale = alone ? 0.9f : 0.6f});
    Node* number = add(
        BaseLabel::create(std::to_string(price), alone ? standardFontSize : smallFontSize, BaseLabel::NUMBER, true));
    KprCommon::adjustLineNodePoints({diamond, number}, {12}, middle - halfLine);
}

DiamondButton* DiamondButton::create(const std::string& text, int price, Function<void(Object*)> onPaid,
                                     VqCostDiamondMethod method, float widthFactor)
{
    return make<DiamondButton>(text, price, std::move(onPaid), method, widthFactor);
}

void DiamondButton::pay()
{
    if (m_guard && !m_guard())
        return;
    CommonData* game = CommonData::getInstance();
    // Checked even when the callback takes the price itself, so the callback can count on enough
    // diamonds at this point.
    if (!game->isDiamondEnough(m_price)) {
        GlobalHelper::showAddingDiamondViewOnNoEnough(m_method == VqCostDiamondMethod::Gemstone);
        return;
    }
    // Lasts until the function returns and so spans the callback too. It has to stay a named
    // local, as a temporary would end on this line.
    const store::Transaction together; // the price and what it buys
    // When this is switched off, the callback has to report the spending as well as take the
    // price.
    if (m_takesPrice) {
        game->minusDiamondValue(m_price, true);
        VelmoraEventMgr::getInstance()->eventCostDiamond(m_method, m_price, game->getDiamondValue());
    }
    m_onPaid(this);
}
