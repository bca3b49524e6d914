#pragma once
#include "Classes/Game/Game/Settlement/SettlementLayerBase.h"
#include "Classes/Game/Game/Settlement/SettlementRewardDiamond.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Service/Types/VelmoraTypes.h"

class ExpRankNode;
struct MissionConfig;

// The results of a normal or endless run: score, grade, experience with its ranks, diamonds, new modes, and the way
// home. All that the run has earned is stored in one write while the page is made; the rest only shows it.
class SettlementLayer : public SettlementLayerBase {
public:
    SettlementLayer();

    int getScoreLevel() const { return m_scoreLevel; } // the grade, from 1 to 6
    int getDiamondCount() const { return sumDiamonds(m_diamonds); }

private:
    void initScoreLevel(int rowCount);
    void initExp(int experience);
    void initDiamonds(const std::vector<const MissionConfig*>& missions, int rankUpDiamonds);
    void unlockModes();

    void updateExpRank();
    void rewardOnUpgradeRank();
    void onUpdateExpRankFinish();
    void rewardDiamond();
    void initMenu();
    void checkShowTips();
    bool asksForRating() const;

    const bool m_isFirstRun;
    bool m_isNewBestScore = false;
    int m_scoreLevel = 0;
    ExpRankInfo m_shownRank; // moves on to the new one, rank by rank
    ExpRankInfo m_newRank;
    ExpRankNode* m_rankNode = nullptr;
    std::vector<SettlementDiamondItemInfo> m_diamonds;
    std::vector<VqUnlockSystem> m_newModes;
};
