/*
 * Keeps in the saved data whether the fund was bought and which steps were claimed. A step's state
 * is worked out from these and the player's rank at each call, so ranks reached before the
 * purchase count too.
 */
#include "Classes/Common/GrowthFund.h"
#include "Classes/Common/CollectDiamondAction.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/LocalDataSer.h"
#include "engine/data/Store.h"

namespace {

// The rank is part of the saved key, so changing 5 to 6 would make a claimed step claimable again.
// The steps add up to 2800 diamonds.
constexpr GrowthFund::Step steps[] = {{5, 200}, {10, 300}, {15, 400}, {20, 500}, {25, 600}, {30, 800}};
constexpr const char* boughtKey = "dLDKeyGrowthFundBought";

std::string claimedKey(const GrowthFund::Step& step) { return "dLDKeyGrowthFundClaimed_" + std::to_string(step.rank); }

} // namespace

std::span<const GrowthFund::Step> GrowthFund::getSteps() { return steps; }

int GrowthFund::getTotalDiamonds()
{
    int total = 0;
    for (const Step& step : steps)
        total += step.diamonds;
    return total;
}

bool GrowthFund::isBought() { return LocalDataSer::getInstance()->getValue(boughtKey) != 0; }
void GrowthFund::markBought() { LocalDataSer::getInstance()->setValue(boughtKey, 1); }

GrowthFund::State GrowthFund::getState(const Step& step)
{
    if (LocalDataSer::getInstance()->getValue(claimedKey(step)) != 0)
        return State::claimed;
    const bool reached = CommonData::getInstance()->getCurrentExpRankInfo().rank >= step.rank;
    return isBought() && reached ? State::due : State::locked;
}

void GrowthFund::claim(const Step& step)
{
    // Asked again here, so a second press on a claimed step pays nothing.
    if (getState(step) != State::due)
        return;
    // Ties the claimed mark to the diamonds, which show saves before they fly.
    const store::Transaction together;
    LocalDataSer::getInstance()->setValue(claimedKey(step), 1);
    make<CollectDiamondAction>()->show(step.diamonds, VqGetDiamondMethod::Purchase);
}
