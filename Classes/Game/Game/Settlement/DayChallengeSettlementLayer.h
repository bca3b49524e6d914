#pragma once
#include "Classes/Game/Game/Settlement/SettlementLayerBase.h"

// The results of a daily challenge. Its total is the score for the day's leaderboard, and half of it pays diamonds;
// it gives no experience and leaves the saved runs alone.
class DayChallengeSettlementLayer : public SettlementLayerBase {
public:
    DayChallengeSettlementLayer();

    static int getTimeScore(int battleSeconds);

private:
    std::vector<SettlementScoreItemInfo> createScoreItems() const;
    void rewardDiamond();
    void initMenu() { addHomeButton("关闭", 800); }
};
