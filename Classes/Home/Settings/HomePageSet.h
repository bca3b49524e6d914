#pragma once
#include "Classes/Base/BaseDialog.h"

// The settings, behind the cog wheel of the battle page: five switches that are stored at once, the language, and
// what the edition and its store add, such as the redeem code and links. Web addresses come from the program's
// settings.
class HomePageSet : public BaseDialog {
public:
    HomePageSet();

    Vec2 getButtonPoint(int place) const; // two places a row, from the upper left

private:
    void initStatusMenu();
    void initLanBtn();
    void initCindralProxyBtn();
    void initOtherButton();
    void initContactInfo();
    void addLink(const std::string& text, float fromMiddle, const std::string& address);
};
