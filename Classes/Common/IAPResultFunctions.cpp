/*
 * Ties each product id to its price, its goods and the function that grants it. A shop button
 * calls buy(), the platform's callback brings the id back to dealWithIAPResult(), and the row
 * found for it runs its own grant. The grants change the stored state first, then tell the
 * observers, which read that state again, and then confirm to the player.
 */
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Common/CurrencyConversion.h"
#include "Classes/Common/GiftPackManager.h"
#include "Classes/Common/GrowthFund.h"
#include "Classes/Common/Store/PurchaseReceiptBoard.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/EventHelper.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/core/Log.h"
#include "engine/node/Events.h"

namespace {

constexpr std::string_view removeADKey = "dLDKeyRemoveAD";
constexpr int diamondsForSpareRank = 65; // about what its share of a pack's price buys

void grantGoods(const IAPProduct& product)
{
    // Taken before the loop, because getGoodsNow() reads the room left in the magic array. Asked
    // afterwards, it would find less room and turn ranks just given into diamonds as well.
    const IAPGoods goods = product.getGoodsNow();
    std::map<int, int> ranksByHole;
    // A draw that names no hole is not counted. Draws of holes 2, 0 and 2 leave {0: 1, 2: 2},
    // which the receipt shows as +1 and +2.
    for (int i = 0; i < goods.gemstoneRanks; ++i)
        if (const std::optional<int> hole = GemstoneSystem::getInstance()->upgradeRandomGemstone())
            ++ranksByHole[*hole];
    if (!ranksByHole.empty())
        notices::post(GameEvent::PURCHASE_GEMSTONE_COMPLETE);
    make<PurchaseReceiptBoard>()->show(goods, ranksByHole);
}

// The pack type is a template argument, so that each pack has a plain function that fits the grant
// pointer in the product table.
template <GiftPackType type>
void grantGiftPack(const IAPProduct& product)
{
    // Marked before the event, since the pack's board and button ask isBoughtToday() when they
    // hear it.
    GiftPackManager::getInstance()->markBoughtToday(type);
    notices::post(GameEvent::IAP_BUTTON_CHANGED);
    grantGoods(product);
}

void confirmPurchase() { ToastUtil::showToastCenter(LanguageService::getText("购买成功")); }

void grantGrowthFund(const IAPProduct&)
{
    // The fund's board redraws itself on the event, so the purchase has to be noted by then.
    GrowthFund::markBought();
    notices::post(GameEvent::IAP_BUTTON_CHANGED);
    confirmPurchase();
}

void grantADRemoval(const IAPProduct&)
{
    LocalDataSer::getInstance()->setValue(removeADKey, 1);
    notices::post(GameEvent::PURCHASE_REMOVEAD_COMPLETE);
    confirmPurchase();
}

void grantChristmasCloak(const IAPProduct& product)
{
    ShopItemInfoBase* cloak = PlayerSkinInfoSer::getInstance()->getXmasSkinInfo();
    if (!cloak) {
        writeLog("The skin table has no cloak for the product %s", product.id);
        return;
    }
    cloak->useIAPToUpgradeComplete();
    make<BaseTipsDialog>()->show(LanguageService::getText(product.name),
                                 LanguageService::getText("恭喜，你的圣诞斗篷已解锁"));
    EventHelper::dispatchEvent(GameEvent::IAP_SHOP_ITEM_PURCHASE, cloak);
}

// The prices are those of currency_config.xml.
constexpr IAPProduct products[] = {
    {"kx_diamond_1", "钻石", "$0.99", grantGoods, {.diamonds = 60}},
    {"kx_diamond_2", "钻石", "$4.99", grantGoods, {.diamonds = 330}},
    {"kx_diamond_3", "钻石", "$9.99", grantGoods, {.diamonds = 700}},
    {"kx_diamond_4", "钻石", "$19.99", grantGoods, {.diamonds = 1500}},
    {"kx_diamond_5", "钻石", "$49.99", grantGoods, {.diamonds = 4000}},
    {"kx_diamond_6", "钻石", "$99.99", grantGoods, {.diamonds = 9000}},
    {"kx_gift_0", "每日礼包", "$1.99", grantGiftPack<GiftPackType::battlePage>, {.diamonds = 240}},
    {"kx_gift_1", "无尽礼包", "$4.99", grantGiftPack<GiftPackType::endlessPage>, {.diamonds = 330, .gemstoneRanks = 3}},
    {"kx_gemstone_1", "宝石礼包", "$4.99", grantGoods, {.gemstoneRanks = 5}},
    {"kx_gemstone_2", "宝石礼包", "$14.99", grantGoods, {.gemstoneRanks = 18}},
    {"kx_growthfund", "成长基金", "$9.99", grantGrowthFund},
    {"kx_removead", "去广告", "$2.99", grantADRemoval},
    {"kx_christmas", "圣诞斗篷", "$4.99", grantChristmasCloak},
};

} // namespace

// With room for 3 ranks, a pack of 5 has 2 to spare: it gives 3 ranks and 2 * 65 = 130 diamonds on
// top of its own.
IAPGoods IAPProduct::getGoodsNow() const
{
    int room = 0;
    for (const auto& hole : GemstoneSystem::getInstance()->getUsingFAMatrixGemstoneInfo()->getHoles())
        room += GSGemstoneConfig::s_fullRank - hole.rank;
    // Room beyond the pack's ranks makes the difference negative; the lower bound of 0 keeps it
    // from taking diamonds away.
    const int spare = std::max(goods.gemstoneRanks - room, 0);
    return {goods.diamonds + spare * diamondsForSpareRank, goods.gemstoneRanks - spare};
}

// "kx_diamond_1" becomes "iap_diamond_1.png", so a new product needs a picture named after its id.
std::string IAPProduct::getPicture() const { return QzStringUtil::replaceString(id, "kx_", "iap_") + ".png"; }

std::span<const IAPProduct> IAPResultFunctions::getProducts() { return products; }

// The pointer leads into the constant table and stays valid for the whole run, so callers may keep
// it.
const IAPProduct* IAPResultFunctions::findProduct(std::string_view productId)
{
    for (const IAPProduct& product : products)
        if (product.id == productId)
            return &product;
    return nullptr;
}

void IAPResultFunctions::buy(const IAPProduct& product)
{
    // The callback owns a copy of the id, so it depends on nothing of the caller when the store
    // answers.
    PlatformHelper::getInstance()->purchase(product.name, product.id, CurrencyConversion::convert(product.dollars),
                                            true, [id = std::string(product.id)] { dealWithIAPResult(id); });
}

// An id without a row in the table is logged and grants nothing.
void IAPResultFunctions::dealWithIAPResult(const std::string& productId)
{
    const IAPProduct* product = findProduct(productId);
    if (!product)
        return writeLog("Nothing is known of the product %s", productId.c_str());
    EventHelper::dispatchEvent(GameEvent::GAME_INTERRUPTED); // the store may report late
    product->grant(*product);
}

bool IAPResultFunctions::isADRemoved() { return LocalDataSer::getInstance()->getValue(removeADKey) != 0; }
