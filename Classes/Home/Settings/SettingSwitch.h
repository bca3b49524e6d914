#pragma once
#include "Classes/Base/BaseNode.h"

// A green or red plate that says "on" or "off", under its caption. The settings and the developer page are made of
// them.
class SettingSwitch : public BaseNode {
public:
    SettingSwitch(const std::string& caption, bool on, Function<void(bool on)> onChange);

private:
    void showState(bool on);

    BaseLabel* m_state;
};
