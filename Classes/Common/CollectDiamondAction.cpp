#include "Classes/Common/CollectDiamondAction.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Game/Component/CollectObjectAction.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/Shared/DiamondNode.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "engine/node/Events.h"
#include <algorithm>

namespace {

constexpr int mostPictures = 20;

// What all flights together still owe the counter.
struct UnpaidDiamonds : Object {
    std::int64_t amount = 0;
};

int getFinalBalance()
{
    const std::int64_t balance = CommonData::getInstance()->getDiamondValue() + service<UnpaidDiamonds>()->amount;
    return static_cast<int>(std::min<std::int64_t>(balance, std::numeric_limits<int>::max()));
}

void storeFinalBalance()
{
    LocalDataSer* saved = LocalDataSer::getInstance();
    saved->setValue(LocalDataType::diamonds, std::max(saved->getValue(LocalDataType::diamonds), getFinalBalance()));
}

} // namespace

void CollectDiamondAction::show(int amount, VqGetDiamondMethod method, Function<void()> onDone)
{
    hold(amount);
    fly(method, std::move(onDone));
}

void CollectDiamondAction::hold(int amount)
{
    m_unpaid = std::max(amount, 0);
    service<UnpaidDiamonds>()->amount += m_unpaid;
    CommonData::getInstance()->addDiamondOnlyForLocalData(m_unpaid); // on top of what the results may have saved
    storeFinalBalance();
    runEnter();
}

void CollectDiamondAction::fly(VqGetDiamondMethod method, Function<void()> onDone)
{
    VelmoraEventMgr::getInstance()->eventGetDiamond(method, m_unpaid, getFinalBalance());
    AudioSer::getInstance()->playEffect(EffectType::diamondsCollected);

    const int perPicture = ProxyDataMgr::getInstance()->isSmallDiamondValue() ? 1 : 10;
    m_flying = std::clamp(m_unpaid / perPicture, 1, mostPictures);

    const Vec2 middle = screen::center();
    const auto makeDiamond = [this, middle] {
        return m_childCreator.createChildSprite("com_diamond_icon.png", middle);
    };
    const auto onArrive = [this, onDone = std::move(onDone)] {
        pay(m_unpaid / m_flying);
        if (--m_flying == 0) {
            runLeave();
            onDone();
        }
    };
    CollectObjectAction(middle, DiamondNode::getIconPoint(), m_flying, makeDiamond, {this, onArrive});
}

void CollectDiamondAction::onLeft()
{
    if (m_unpaid > 0)
        pay(m_unpaid);
}

void CollectDiamondAction::pay(int amount)
{
    m_unpaid -= amount;
    service<UnpaidDiamonds>()->amount -= amount;
    CommonData::getInstance()->addDiamondValue(amount, false);
    storeFinalBalance(); // something bought meanwhile has stored the counter alone
    notices::post(GameEvent::DYNAMIC_ADD_DIAMOND);
}
