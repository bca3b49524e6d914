/*
 * Builds a board around an amount of diamonds, which a collect action holds until the button sends
 * them flying and the board leaves.
 */
#include "Classes/Main/DiamondCompensationBoard.h"
#include "Classes/Common/CollectDiamondAction.h"
#include "Classes/Service/LanguageService.h"

void DiamondCompensationBoard::show(const std::string& title, const std::string& text, int amount,
                                    VqGetDiamondMethod method)
{
    auto* diamonds = make<CollectDiamondAction>();
    diamonds->hold(amount);
    m_diamonds = diamonds;
    m_method = method;

    runEnter();
    initWithDefault(title, 1050, false, 1100);
    createContentText(text, 350);
    createDiamondGroup(amount, 0);
    createDefaultButton(LanguageService::getText("好的"), {this, &DiamondCompensationBoard::onSureCallback}, -350,
                        0.9f);
}

void DiamondCompensationBoard::onSureCallback()
{
    // The reference is weak: if the action is already gone, nothing flies and the board just
    // leaves.
    if (CollectDiamondAction* diamonds = m_diamonds)
        diamonds->fly(m_method);
    runLeave();
}
