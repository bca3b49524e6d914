#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Common/CollectDiamondAction.h"
#include "Classes/Common/CurrencyConversion.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/EventHelper.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "engine/core/Log.h"
#include "engine/node/Events.h"

namespace {

constexpr std::string_view removeADKey = "dLDKeyRemoveAD";

void grantDiamonds(const IAPProduct& product)
{
    auto* diamonds = make<CollectDiamondAction>();
    diamonds->hold(product.diamonds);

    auto* board = make<BaseBoard>();
    board->initWithTitle(LanguageService::getText("购买成功"), false);
    board->createDiamondGroup(product.diamonds, 60);
    const auto take = [board, diamonds = Weak(diamonds)] {
        BackKeyHelper::getInstance()->pop(board);
        board->runLeave();
        notices::post(GameEvent::PURCHASE_DIAMOND_COMPLETE);
        if (CollectDiamondAction* waiting = diamonds)
            waiting->fly(VqGetDiamondMethod::Purchase);
    };
    board->createDefaultButton(LanguageService::getText("收下"), take, -250, 1);
    BackKeyHelper::getInstance()->push(board, take);
    board->runEnter();
}

void grantADRemoval(const IAPProduct&)
{
    LocalDataSer::getInstance()->setValue(removeADKey, 1);
    notices::post(GameEvent::PURCHASE_REMOVEAD_COMPLETE);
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

// The prices are those of currency_config.xml. Diamonds count as the player sees them.
constexpr IAPProduct products[] = {
    {"kx_diamond_1", "钻石", "$0.99", grantDiamonds, 60},    {"kx_diamond_2", "钻石", "$4.99", grantDiamonds, 330},
    {"kx_diamond_3", "钻石", "$9.99", grantDiamonds, 700},   {"kx_diamond_4", "钻石", "$19.99", grantDiamonds, 1500},
    {"kx_diamond_5", "钻石", "$49.99", grantDiamonds, 4000}, {"kx_diamond_6", "钻石", "$99.99", grantDiamonds, 9000},
    {"kx_removead", "去广告", "$2.99", grantADRemoval},      {"kx_christmas", "圣诞斗篷", "$4.99", grantChristmasCloak},
};

} // namespace

std::span<const IAPProduct> IAPResultFunctions::getProducts() { return products; }

const IAPProduct* IAPResultFunctions::findProduct(std::string_view productId)
{
    for (const IAPProduct& product : products)
        if (product.id == productId)
            return &product;
    return nullptr;
}

void IAPResultFunctions::buy(const IAPProduct& product)
{
    PlatformHelper::getInstance()->purchase(product.name, product.id, CurrencyConversion::convert(product.dollars),
                                            true, [id = std::string(product.id)] { dealWithIAPResult(id); });
}

void IAPResultFunctions::dealWithIAPResult(const std::string& productId)
{
    if (const IAPProduct* product = findProduct(productId))
        product->grant(*product);
    else
        writeLog("Nothing is known of the product %s", productId.c_str());
}

bool IAPResultFunctions::isADRemoved() { return LocalDataSer::getInstance()->getValue(removeADKey) != 0; }
