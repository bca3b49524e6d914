#pragma once
#include "Classes/Base/BaseNode.h"

class QzNumberLabel;

// A small price tag: a coin and an amount. The skill page and priced buttons wear it; the run's counter is
// PlayerCoinUI.
class CoinUI : public BaseNode {
public:
    CoinUI();
    int getCoin() const;
    void setCoin(int coins);

private:
    QzNumberLabel* m_label;
};
