#pragma once
#include "Classes/Base/BaseVariableBoard.h"
#include "Classes/Service/Types/VelmoraTypes.h"

class CollectDiamondAction;

// Hands the player a heap of diamonds: for a run that was never settled, a rating or a redeem code. They
// are in the saved data as soon as it is shown, and fly into the counter after its button.
class DiamondCompensationBoard : public BaseVariableBoard {
public:
    void show(const std::string& title, const std::string& text, int amount, VqGetDiamondMethod method);

private:
    void onSureCallback();

    Weak<CollectDiamondAction> m_diamonds;
    VqGetDiamondMethod m_method = VqGetDiamondMethod::None;
};
