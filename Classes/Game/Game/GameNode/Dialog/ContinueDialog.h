#pragma once
#include "Classes/Base/BaseTipsDialog.h"

enum class ADPositionType;

// Offers the dead mage a new life for a video. It stays open until a video has paid or the player declines, and then
// calls one of the battle room's two functions.
class ContinueDialog : public BaseTipsDialog {
public:
    void show(Function<void()> onRevive, Function<void()> onGiveUp);

private:
    void onSureCallback();
    void revive();

    Function<void()> m_onRevive;
};

ADPositionType getADPositionTypeRelive();
