#pragma once
#include "Classes/Base/BaseBoard.h"

class BaseEditBox;

// A board with a line to type in and a button to confirm it. The boards for nicknames and redeem
// codes derive from it, and decide when it closes.
class InputTextBoard : public BaseBoard {
public:
    bool init(int maxLength, const std::string& title, const std::string& placeholder);
    void initOrResetNameField(); // a new, empty line
    void setTouchEmptyEnable(bool enable);

protected:
    virtual void onSureCallback(const std::string& /*text*/) {} // without blanks at its ends

    BaseEditBox* m_editBox = nullptr;

private:
    int m_maxLength = 0;
    std::string m_placeholder;
};
