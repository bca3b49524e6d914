#pragma once
#include "Classes/Base/BaseDialog.h"
#include <vector>

// One line of the diamond board. The name is translated already.
struct SettlementDiamondItemInfo {
    std::string name;
    int count;
};

int sumDiamonds(const std::vector<SettlementDiamondItemInfo>& items);

// Pays the diamonds of a finished run: it lists where they come from, and a video doubles them. Until they are
// collected they are noted as unpaid, so that a game that ends here pays them at its next start.
class SettlementRewardDiamond : public BaseDialog {
public:
    void show(const std::vector<SettlementDiamondItemInfo>& items, Function<void()> onCollected,
              Function<void()> onLanded = {}); // that is, on the counter

private:
    void addLine(const SettlementDiamondItemInfo& item, Vec2 point);
    void collectDiamond(int amount);

    Function<void()> m_onCollected;
    Function<void()> m_onLanded;
    int m_amount = 0; // without the doubling
};

// Announces the diamonds of a new experience rank. The diamond board pays them afterwards.
class UpgradeDiamondEffect : public BaseDialog {
public:
    void show(int amount, Function<void()> onConfirm);
};
