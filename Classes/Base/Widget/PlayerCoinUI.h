#pragma once
#include "Classes/Base/BaseNode.h"

class QzNumberLabel;

// The counter of the run's coins. It follows them by itself, unless it is told to count flying coins
// as they land.
class PlayerCoinUI : public BaseNode {
public:
    PlayerCoinUI();
    static PlayerCoinUI* create() { return make<PlayerCoinUI>(); }

    bool getAutoUpdateCoin() const { return m_autoUpdate; }
    void setAutoUpdateCoin(bool on) { m_autoUpdate = on; }
    void refreshCoin();

    // These change what is shown, not what the player owns.
    int getCoin() const;
    void setCoin(int coins);
    void addCoin(int coins) { setCoin(getCoin() + coins); }

    Vec2 getCoinPoint() const; // where flying coins land, in the parent's space
    void startCollectCoin() { m_collected = 0; }
    void collectCoin(); // one has landed

    void update(float dt) override;

private:
    QzNumberLabel* m_label;
    bool m_autoUpdate = true;
    int m_collected = 0;
};
