#pragma once
#include "Classes/Base/InputTextBoard.h"

// Takes a redeem code and asks the game's server what it is worth. The settings page opens it. A good code is paid
// also when the board is gone by the time of the answer.
class RCodeInputBoard : public InputTextBoard {
public:
    RCodeInputBoard();

protected:
    void onSureCallback(const std::string& code) override;
};
