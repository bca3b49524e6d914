#pragma once
#include "Classes/Base/BaseDialog.h"
#include <set>
#include <vector>

class MissionItemNode;

// The pastry chef's board in the lobby, on which the player buys the missions of the run. A rewarded video replaces
// those not bought yet, once for each opening.
class MissionSelectorBoard : public BaseDialog {
public:
    bool init();

private:
    void initMissionItems(bool animated);
    void initMenu();
    void selectMissionIndex(int slot, int missionIndex);
    void changeMissionItemNode(MissionItemNode* old, MissionItemNode* next, float seconds, int slot);
    void refresh();
    void close();

    std::vector<MissionItemNode*> m_items; // by slot, from the top
    std::set<int> m_boughtSlots;
    float m_itemsBottom = 0;
    QzVideoButton* m_refreshButton = nullptr;
};
