/*
 * Shows one shop item with its values and price, and carries out its purchase. The spotlight and
 * the board's background are built once; name, values, remark and button hang under m_dynamicPart
 * and are thrown away and rebuilt on a change. A purchase with diamonds arrives in onPaid, one
 * with money as an IAP_SHOP_ITEM_PURCHASE event. Both end in the purchase callback, which the
 * owner must set after construction and answers through onItemChagned.
 */
#include "Classes/Home/Shop/ShopDetailNodeBase.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/CurrencyConversion.h"
#include "Classes/Common/DiamondButton.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Component/LightSpotRisingEffect.h"
#include "Classes/Game/Game/Effect/FlastDotGroupEffect.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/EventHelper.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ShopItemInfoBase.h"
#include <algorithm>

namespace {

constexpr Vec2 boardOffset = {590, 360}; // these two from the showcase
constexpr Vec2 buttonOffset = {590, 55};
constexpr float textWidth = 430;
constexpr float buttonWidthFactor = 0.9f;
constexpr int frontZ = 10;

int getNameSize(const std::string& name)
{
    // Bytes are counted, not characters: in UTF-8 five Chinese characters take 15 and keep a
    // larger size, six take 18 and get 45.
    constexpr std::size_t longNameBytes = 16;
    return name.size() >= longNameBytes ? 45 : LanguageService::getInstance()->isLongTextLan() ? 50 : 60;
}

EffectLabel* createValueLines(const std::string& text)
{
    constexpr int roomyLines = 3;
    const auto create = [&](float size) { return EffectLabel::create(text, size, true, {}, {textWidth - 20, 0}); };
    EffectLabel* large = create(40);
    // The line count is known only once a label is made, so the text is laid out at 40 first, and
    // again at 35 when it wraps past three lines.
    return large->getLineCount() <= roomyLines ? large : create(35);
}

void reportPurchase(const ShopItemInfoBase& item)
{
    const VqItemType type =
        item.getCostMethod() == VqCostDiamondMethod::Skin ? VqItemType::Skin : VqItemType::SkillBook;
    // The rank has been raised before this call, so 1 means a first purchase; a rise from 2 to 3
    // is reported as an upgrade with both numbers.
    const bool bought = item.getRank() == 1;
    BwEventMgr::getInstance()->event(item.getEventName(), bought ? "buy" : "upgrade");
    if (bought)
        VelmoraEventMgr::getInstance()->eventGetItem(item.getIndex(), item.getName(), type);
    else
        VelmoraEventMgr::getInstance()->eventItemLevelUp(item.getIndex(), item.getName(), type, item.getRank() - 1,
                                                         item.getRank());
}

} // namespace

ShopDetailNodeBase::ShopDetailNodeBase(ShopItemInfoBase* item)
    : m_item(item), m_dynamicPart(add(make<Node>(), {.z = frontZ}))
{
    initStaticPart();
    initOrResetDynamicPart();
    const auto onGranted = [this](void* granted) {
        // A grant for an item other than the one on show is ignored. Pointers are compared, so an
        // equal copy of the item would not match.
        if (granted == m_item.get())
            m_onPurchaseOrUpgrade(m_item);
    };
    EventHelper::addListener(GameEvent::IAP_SHOP_ITEM_PURCHASE, onGranted, this);
}

Vec2 ShopDetailNodeBase::getShowcasePoint() { return screen::bandPoint(-275, 1408); }

void ShopDetailNodeBase::initStaticPart()
{
    Node* light = add(make<Sprite>("shop_player_light.png"), {.at = getShowcasePoint(), .scale = 2});
    light->setAnchor({0.5f, anchorAt(light, {0, 95}).y});
    CommonActionHelper::runRepeatFadeAction(light, 1.5f, 100, 255);
    add(make<Sprite>("com_board_bg.png"), {.at = getShowcasePoint() + boardOffset});
}

void ShopDetailNodeBase::onItemChagned(ShopItemInfoBase* item, bool purchased)
{
    m_item = item;
    if (purchased)
        AudioSer::getInstance()->playEffect(EffectType::cardUpgraded);
}

void ShopDetailNodeBase::initOrResetDynamicPart()
{
    m_dynamicPart->removeChildren();
    createSkinDetailBoard();
    createMenu();
}

void ShopDetailNodeBase::createSkinDetailBoard()
{
    const Vec2 middle = getShowcasePoint() + boardOffset;
    BaseLabel* name = m_childCreator.createChildLabel(m_item->getName(), getNameSize(m_item->getName()), false,
                                                      middle + Vec2(0, 180), m_dynamicPart);
    name->setColor({102, 43, 0});
    name->limitLength(textWidth - 60); // between the stars in its corners

    EffectLabel* values =
        m_dynamicPart->add(createValueLines(m_item->getDetailDescriptiton()), {.at = middle + Vec2(0, 30), .z = 1});
    constexpr float lineHeight = 45;
    values->setLineHeight(lineHeight);
    const Rect plate = Rect::around(values->getPosition(), {textWidth, lineHeight * values->getLineCount() + 35});
    m_childCreator.createColorRectNode(plate, {110, 91, 71, 200}, m_dynamicPart);

    if (m_item->getRemark().empty())
        return;
    // The remark's top lies 50 below the middle, or lower if the plate needs the room: with one
    // line of values it stays at 50, while three lines make a plate 170 high that ends 55 below,
    // which moves it to 75.
    m_dynamicPart
        ->add(BaseLabel::create(m_item->getRemark(), 30, Size(textWidth - 20, 0)),
              {.at = {middle.x, std::min(middle.y - 50, plate.minY() - 20)}, .anchor = {0.5f, 1}})
        ->setColor({110, 91, 71});
}

void ShopDetailNodeBase::createMenu()
{
    const auto text = LanguageService::getText;
    const Vec2 point = getShowcasePoint() + buttonOffset;
    if (m_item->isFullRank()) {
        m_childCreator.createChildLabel(m_item->getDefault() ? text("基础") : "MAX", 60, true, point, m_dynamicPart);
        return;
    }

    Menu* menu = m_dynamicPart->add(make<Menu>());
    if (m_item->usingIAPToUpgrade()) {
        // The price is read from the product at once, so the table must contain this id.
        const IAPProduct* cloak = IAPResultFunctions::findProduct("kx_christmas"); // the only one sold for money
        // m_active is tested on the tap, not when the menu is built, so a button can rest and work
        // again without a rebuild. The diamond button gets the same test as its guard.
        const auto buy = [this, cloak] {
            if (m_active)
                IAPResultFunctions::buy(*cloak);
        };
        const Size size = {QzCommonButton::standardSize.width * buttonWidthFactor, QzCommonButton::standardSize.height};
        menu->add(
            QzCommonButton::create(CurrencyConversion::convert(cloak->dollars), buy, 60, size, QzCommonButton::PURPLE),
            {.at = point});
        return;
    }
    DiamondButton* button = DiamondButton::create(
        text(m_item->isUnlocked() ? "升级" : "购买"), m_item->getUpgradePrice(), [this] { onPaid(); },
        m_item->getCostMethod(), buttonWidthFactor);
    button->setGuard([this] { return m_active; });
    menu->add(button, {.at = point});
}

void ShopDetailNodeBase::onPaid()
{
    // The rank rises first, since the report and the rebuilt board both read it. The callback
    // leads back to onItemChagned, where the menu is replaced along with the button just used.
    m_item->addRank();
    reportPurchase(*m_item);
    m_onPurchaseOrUpgrade(m_item);
    addBuyItemTimes();
}

void ShopDetailNodeBase::addBuyItemTimes()
{
    constexpr int purchaseWithOffer = 3;
    GlobalData* visit = GlobalData::getInstance();
    visit->setBuySkinOrBookTimes(visit->getBuySkinOrBookTimes() + 1);
    // The test is for equality, so the fourth and later purchases bring no offer.
    if (visit->getBuySkinOrBookTimes() == purchaseWithOffer)
        GlobalHelper::checkShowGiftPack();
}

void ShopDetailNodeBase::showUpgradeEffect(const Rect& area)
{
    FlastDotGroupEffect::show(area, 3, this, 1)->setZ(frontZ);
}
