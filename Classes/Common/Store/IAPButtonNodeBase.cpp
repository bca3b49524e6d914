/*
 * Hides the button of an ended offer and tells the other buttons.
 */
#include "Classes/Common/Store/IAPButtonNodeBase.h"
#include "Classes/Service/GameEvent.h"
#include "engine/node/Events.h"

void IAPButtonNodeBase::hideIfEnded()
{
    if (!isVisible() || isActive())
        return;
    // Comes before the event: a button that observes it returns early instead of posting again.
    setVisible(false);
    notices::post(GameEvent::IAP_BUTTON_CHANGED);
}
