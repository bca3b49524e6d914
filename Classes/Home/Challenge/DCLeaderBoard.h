#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Home/Shared/DayChallengeSer.h"

// One line of a leaderboard, centred on the node: place, nickname and score.
class DCLeaderBoardItemNode : public BaseNode {
public:
    static constexpr Size rowSize = {1157, 106};

    explicit DCLeaderBoardItemNode(const DCUserLBData& entry);

    // The two looks, behind the texts.
    void dressAsListRow(int index);
    void dressAsOwnRow();
};

// A leaderboard on its panel: the best players in a list that scrolls, and the player's own row fixed at the bottom.
// The panel stays empty until the data are there; the list is built once and not refreshed.
class DCLeaderBoard : public BaseNode {
public:
    DCLeaderBoard(float minY, float height, DCLBType type);

    const Rect& getLBContentRect() const { return m_contentRect; } // in its parent
    static std::string getScoreAppend() { return ""; }             // follows every score

private:
    void initLeaderboardFrame();
    void requireData();
    void initLeaderboardContent();
    void initOrResetPlayerItem();
    void onUserNameChanged();

    const DCLBType m_type;
    const Rect m_contentRect;
    Node* m_playerItem = nullptr; // none before the list is built
};

// As it stands on the daily challenge's page.
class DCLeaderBoardDayChallenge : public DCLeaderBoard {
public:
    DCLeaderBoardDayChallenge();
};

// As it stands in the endless page's dialog.
class DCLeaderBoardEndless : public DCLeaderBoard {
public:
    DCLeaderBoardEndless();
};
