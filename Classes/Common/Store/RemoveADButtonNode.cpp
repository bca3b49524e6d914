/*
 * Shows a button that opens RemoveADBoard. It starts hidden if the advertisements are already
 * removed, and the notice of a completed purchase calls hideIfEnded() on one that is still on
 * screen.
 */
#include "Classes/Common/Store/RemoveADButtonNode.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/Store/RemoveADBoard.h"
#include "Classes/Service/GameEvent.h"
#include "engine/node/Events.h"

RemoveADButtonNode::RemoveADButtonNode()
{
    m_childCreator.createImageButton("home_btn_removead.png", [] { make<RemoveADBoard>()->runEnter(); }, {0, 0})
        ->createBubble();
    setVisible(isActive());
    notices::observe(this, GameEvent::PURCHASE_REMOVEAD_COMPLETE, [this] { hideIfEnded(); });
}

bool RemoveADButtonNode::isActive() const { return !IAPResultFunctions::isADRemoved(); }
