#pragma once
#include "Classes/Base/BaseBoard.h"

// Asks the player for a rating, after a new best score. Either answer ends the asking; who comes back from the
// store's page is thanked with diamonds.
class AskCommentBoard : public BaseBoard {
public:
    AskCommentBoard();

private:
    void rate();
    void thank();
};
