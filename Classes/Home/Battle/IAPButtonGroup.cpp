/*
 * Stacks purchase buttons without gaps. The places are dealt out afresh after each addition and
 * whenever the notice says that an offer has changed.
 */
#include "Classes/Home/Battle/IAPButtonGroup.h"
#include "Classes/Common/Store/IAPButtonNodeBase.h"
#include "Classes/Home/HomePageBase.h"
#include "Classes/Service/GameEvent.h"
#include "engine/node/Events.h"

IAPButtonGroup::IAPButtonGroup()
{
    notices::observe(this, GameEvent::IAP_BUTTON_CHANGED, [this] { adjustPosition(); });
}

void IAPButtonGroup::addButton(IAPButtonNodeBase* button)
{
    m_buttons.push_back(add(button));
    adjustPosition();
}

void IAPButtonGroup::adjustPosition()
{
    int nextPlace = 0;
    // An inactive button uses up no place and stays where it was: if the second of three is
    // inactive, the third gets place 1.
    for (IAPButtonNodeBase* button : m_buttons)
        if (button->isActive())
            button->setPosition(HomePageBase::getSmallBtnPoint(true, nextPlace++));
}
