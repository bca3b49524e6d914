/*
 * Pays out won diamonds in two stages: hold counts them as flying and saves them, then fly sends
 * pictures to the counter, and each arrival moves a share into the balance through pay. m_unpaid
 * holds what is still to be paid, so fly needs hold before it, and onLeft can settle the rest.
 */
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

} // namespace

void CollectDiamondAction::show(int amount, VqGetDiamondMethod method, Function<void()> onDone)
{
    hold(amount);
    fly(method, std::move(onDone));
}

void CollectDiamondAction::hold(int amount)
{
    CommonData* game = CommonData::getInstance();
    LocalDataSer* saved = LocalDataSer::getInstance();
    m_unpaid = std::max(amount, 0);
    game->addFlyingDiamonds(m_unpaid);
    game->addDiamondOnlyForLocalData(m_unpaid); // on top of what the results may have saved
    // The greater value is kept, so this step cannot lower a saved amount that is already higher.
    saved->setValue(LocalDataType::diamonds,
                    std::max(saved->getValue(LocalDataType::diamonds), game->getFinalDiamondValue()));
    runEnter();
}

void CollectDiamondAction::fly(VqGetDiamondMethod method, Function<void()> onDone)
{
    VelmoraEventMgr::getInstance()->eventGetDiamond(method, m_unpaid,
                                                    CommonData::getInstance()->getFinalDiamondValue());
    AudioSer::getInstance()->playEffect(EffectType::diamondsCollected);

    const int perPicture = ProxyDataMgr::getInstance()->isSmallDiamondValue() ? 1 : 10;
    // At 10 a picture, 250 diamonds would make 25 pictures and are held to 20, while 5 would make
    // none and get one. Even 0 sends one picture, since its arrival is what closes the layer and
    // calls onDone.
    m_flying = std::clamp(m_unpaid / perPicture, 1, mostPictures);

    const Vec2 middle = screen::center();
    const auto makeDiamond = [this, middle] {
        return m_childCreator.createChildSprite("com_diamond_icon.png", middle);
    };
    const auto onArrive = [this, onDone = std::move(onDone)] {
        // Dividing the rest by the pictures still in flight leaves no remainder: 25 diamonds in
        // two pictures pay 12, then 13.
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
    CommonData::getInstance()->addFlyingDiamonds(-amount);
    CommonData::getInstance()->addDiamondValue(amount, false);
    // Posted last, so that whoever answers finds both numbers already changed.
    notices::post(GameEvent::DYNAMIC_ADD_DIAMOND);
}
