#pragma once
#include "Classes/Base/BaseLayer.h"
#include "Classes/Service/Types/VelmoraTypes.h"

// Diamonds that the player has won fly from the middle of the screen into the counter, which rises as
// they arrive. They are in the saved data from the start, and what has not arrived when the scene ends
// is added at once. It enters the running scene itself:
//   make<CollectDiamondAction>()->show(10, VqGetDiamondMethod::Video);
class CollectDiamondAction : public BaseLayer {
public:
    void show(int amount, VqGetDiamondMethod method, Function<void()> onDone = {});

    // The same in two steps, for diamonds that wait behind a board.
    void hold(int amount);
    void fly(VqGetDiamondMethod method, Function<void()> onDone = {});

protected:
    void onLeft() override;

private:
    void pay(int amount);

    int m_unpaid = 0;
    int m_flying = 0; // pictures, each with its share of the amount
};
