/*
 * Takes the price from the purse first and redraws the counter afterwards, so that it shows the
 * new sum; without a room or counter the payment still goes through.
 */
#include "Classes/Game/Game/Helper/CoinPayment.h"
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"

namespace {

PlayerCoinUI* refreshedCounter()
{
    PlayerCoinUI* counter = current::room() ? current::room()->getPlayerCoinUI() : nullptr;
    if (counter)
        counter->refreshCoin();
    return counter;
}

} // namespace

bool CoinPayment::pay(int price)
{
    // The whole purse may be spent: 50 coins pay a price of 50, but not 51.
    if (current::player()->getCoin() < price)
        return false;
    current::player()->subCoin(price);
    refreshedCounter();
    return true;
}

void CoinPayment::showCounter()
{
    if (PlayerCoinUI* counter = refreshedCounter()) {
        counter->setVisible(true);
        counter->setAutoUpdateCoin(true);
    }
}
