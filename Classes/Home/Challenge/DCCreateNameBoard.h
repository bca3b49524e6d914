#pragma once
#include "Classes/Base/InputTextBoard.h"

// Asks for the nickname that the leaderboards show, and says why one is refused. The daily challenge opens it before
// the first attempt, the endless leaderboard by its button. It enters itself:
//   make<DCCreateNameBoard>()->show(true, {});
class DCCreateNameBoard : public InputTextBoard {
public:
    // createMode: the player has no nickname yet. The function runs once a name is accepted and all have heard of it.
    void show(bool createMode, Function<void()> followUp);

protected:
    void onSureCallback(const std::string& nickname) override;

private:
    void accept(const std::string& nickname);

    Function<void()> m_followUp;
    bool m_createMode = true;
};
