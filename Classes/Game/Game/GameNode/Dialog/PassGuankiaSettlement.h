#pragma once
#include "Classes/Base/BaseLayer.h"
#include <vector>

class PGSettlementItemNode;

// One reason for coins.
struct PGSettlementItemInfo {
    std::string caption; // translated
    int coins;
};

// The reward for a cleared room ("guankia"): lines of coins flip up one after another and then fly to the counter.
// The coins are the player's as soon as show() returns. It lies in the room, so that the pause holds it, takes no
// touches, and stays, empty, until the room ends.
class PassGuankiaSettlement : public BaseLayer {
public:
    void show(Function<void()> onFinished = {}); // that is, when the coins have flown

private:
    void addCoinData();
    void showSettlementItemInfo(std::size_t index, float delay);
    void completeShow();
    void collectCoins();

    Node* m_title = nullptr;
    std::vector<PGSettlementItemInfo> m_items;
    std::vector<PGSettlementItemNode*> m_itemNodes;
    Function<void()> m_onFinished;
};
