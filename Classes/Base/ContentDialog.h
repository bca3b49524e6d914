#pragma once
#include "Classes/Base/BaseBoard.h"

// A text on the standard board, with a button that closes it. The caller enters it.
class ContentDialog : public BaseBoard {
public:
    ContentDialog(const std::string& title, const std::string& content);
    static ContentDialog* create(const std::string& title, const std::string& content);
};
