/*
 * Opens the pack's board and counts down the day. The offer is checked again on each store event
 * and every second, and once it has ended the button hides.
 */
#include "Classes/Common/Store/GiftPackButtonNode.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Common/Store/GiftPackBoard.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/QzTimeUtil.h"
#include "engine/node/Events.h"

GiftPackButtonNode::GiftPackButtonNode(GiftPackType type) : m_type(type)
{
    m_childCreator.createImageButton(QzStringUtil::format("iap_btn_gift_%d.png", int(type)),
                                     [type] { GiftPackBoard::create(type)->runEnter(); }, {0, 0});
    BaseLabel* timeLeft = m_childCreator.createChildLabel(QzTimeUtil::getTodayLeftTimeString(), 30, true, {0, -88});
    // Set directly, since hideIfEnded() would also post an event.
    setVisible(isActive());
    notices::observe(this, GameEvent::IAP_BUTTON_CHANGED, [this] { hideIfEnded(); });
    // The end of the day posts no event here, so the timer has to notice it.
    every(1, "updateLeftTime", [this, timeLeft] {
        timeLeft->setText(QzTimeUtil::getTodayLeftTimeString());
        hideIfEnded();
    });
}

bool GiftPackButtonNode::isActive() const
{
    // Once the stored day and the clock's day differ, the offer is over, even if unbought.
    return DailyDataManager::getInstance()->getCurrentDayString() == QzTimeUtil::getTodayString() &&
           !GiftPackManager::getInstance()->isBoughtToday(m_type);
}
