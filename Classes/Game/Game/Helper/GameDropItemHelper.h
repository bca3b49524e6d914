#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"

class GameTriggerAnimatiton;

// Places what a cleared room hands out: spell books, chests, the wheel. When the last of them has been used it saves
// the run and opens the doors. It also brings the owl to lobby and bar. Every room has one as its child.
class GameDropItemHelper : public BaseNode {
public:
    GameDropItemHelper();

    void checkDropNormalGameItems(bool rankUp);
    void dropChallengeGameItems();
    bool checkShowLobbyItems(); // whether it has placed something
    int getDropsLeft() const { return m_dropsLeft; }

    // Several stand in a row around the cell.
    void createSkillCard(MapPos cell, int count);
    void createTreasureChest(MapPos cell, const std::vector<bool>& ofBoss);
    void createLotteryTurntable();

    static bool isRewardNPCAllowed();
    void showRewardNPC(Vec2 point); // it is no drop: the doors do not wait for it
    void dismissRewardNPC();
    Vec2 getLobbyItemPoint(int place) const;

private:
    void dropChest(MapPos cell, bool ofBoss, bool withSkillCard);
    void openSkillLayer();
    void onSkillConfigComplete();
    void showArtifactSelectBoard(bool ofBoss);
    void onSelectArtifactComplete();
    void showRewardNPCBoard();
    void checkLeavingItemCount();
    void complete();

    MapPos m_anchor; // the middle of the drops
    int m_dropsLeft = 0;
    GameTriggerAnimatiton* m_owl = nullptr;
};
