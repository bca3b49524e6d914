/*
 * Adds coins to the purse first and then plays their flight from one point or from many. A
 * CoinFlight node in the scene makes the coin sprites, hears of each landing and holds the counter
 * back meanwhile. Because the purse is already full when the flight starts, the flight finds the
 * number to show by subtracting its own coins. Without a counter the payment stands and nothing
 * flies.
 */
#include "Classes/Game/Game/Helper/CollectCoinAction.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Game/Component/CollectObjectAction.h"
#include "Classes/Game/Game/Common/Battle/CoinSprite.h"
#include "Classes/Game/Game/Helper/CoinPayment.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

PlayerCoinUI* roomCounter()
{
    const GameLayerBase* room = current::room();
    return room ? room->getPlayerCoinUI() : nullptr;
}

// Carries coins that are paid already. The counter goes without them until they land, and follows the purse again
// when the flight is over, whether all have arrived or not.
class CoinFlight : public BaseNode {
public:
    CoinFlight(PlayerCoinUI* counter, int coins) : m_counter(counter)
    {
        counter->setVisible(true);
        counter->setAutoUpdateCoin(false);
        // With 30 coins in the purse, 5 of them in flight, the counter starts from 25.
        counter->setCoin(std::max(0, current::player()->getCoin() - coins));
        counter->startCollectCoin();
        // The end goes by time and not by landings, so a coin that fails to arrive cannot leave
        // the counter stuck.
        run({wait(3), call(CoinPayment::showCounter), leave()});
    }

    Node* makeCoin() { return add(make<CoinSprite>()); }

    void onCoinLanded()
    {
        // The counter is held weakly, since it may be gone before the last coin lands.
        if (PlayerCoinUI* counter = m_counter) {
            counter->collectCoin();
            counter->setCoin(std::min(counter->getCoin(), current::player()->getCoin())); // flights may overlap
        }
    }

private:
    Weak<PlayerCoinUI> m_counter;
};

} // namespace

void CollectCoinAction::collectWithNumber(int count)
{
    if (!current::player()->canGetCoins())
        return;
    current::player()->addCoin(count);
    PlayerCoinUI* counter = roomCounter();
    if (!counter)
        return;
    auto* flight = stage::scene()->add(make<CoinFlight>(counter, count), {.z = 4}); // over the board that pays them
    CollectObjectAction(screen::center() + Vec2(0, 300), counter->getCoinPoint(), count,
                        {flight, &CoinFlight::makeCoin}, {flight, &CoinFlight::onCoinLanded});
}

// With addCoins false the purse must already hold these coins, because the flight still subtracts
// one for each point from what the counter shows.
void CollectCoinAction::collectWithPoints(const std::vector<Vec2>& points, bool addCoins)
{
    if (!current::player()->canGetCoins())
        return;
    const int count = int(points.size());
    if (addCoins)
        current::player()->addCoin(count);
    PlayerCoinUI* counter = roomCounter();
    if (!counter)
        return;

    // The mean of all points. Each coin sets out in the direction that leads from this middle to
    // its own point, so the group spreads outwards. With no points the loop does not run and
    // nothing is divided by 0.
    Vec2 middle;
    for (const Vec2 point : points)
        middle += point / float(count);
    auto* flight = stage::scene()->add(make<CoinFlight>(counter, count), {.z = 2});
    for (const Vec2 point : points)
        CollectSingleObjectAction(point, counter->getCoinPoint(), (point - middle).heading(),
                                  {flight, &CoinFlight::makeCoin}, {flight, &CoinFlight::onCoinLanded});
}
