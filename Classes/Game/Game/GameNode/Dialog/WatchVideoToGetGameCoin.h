#pragma once
#include "Classes/Base/BaseDialog.h"

// The gift of the owl in lobby and bar: some coins for a video. Make it, set the result function, runEnter().
class WatchVideoToGetGameCoin : public BaseDialog {
public:
    WatchVideoToGetGameCoin();
    ~WatchVideoToGetGameCoin() override { reportResult(); }

    // Called once when the dialog has closed, but not when it goes down with its room.
    Function<void(bool coinsGiven)> getResultFunc() const { return m_onResult; }
    void setResultFunc(Function<void(bool coinsGiven)> function) { m_onResult = std::move(function); }

protected:
    void onLeft() override;

private:
    void initMenu();
    void watchVideo();
    void giveCoins();
    void reportResult();

    Function<void(bool)> m_onResult;
    bool m_coinsGiven = false;
};
