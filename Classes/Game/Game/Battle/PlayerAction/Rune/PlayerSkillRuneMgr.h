#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Function.h"
#include <deque>
#include <optional>
#include <vector>

class SkillRuneNode;

// The wish for one rune.
struct PSRuneInfo {
    SkillType skillType{};
    Function<void()> effect;
    MapPos cell;
    float stayTime = 0; // seconds; 0: until the room ends
};

// The runes of one battle room: where they may lie, which lie there, and which wait because three are out already.
// Rune skills ask it for runes; the room pauses it with the battle and clears it when it is won.
class PlayerSkillRuneMgr : public Object {
public:
    void init(); // once the room knows its obstacles

    std::optional<MapPos> createNewRunePos() const; // a few steps from the mage, if there is room
    void createSkillRune(const PSRuneInfo& info);
    bool isRunePosActive(MapPos cell) const; // free for a rune

    const std::vector<Strong<SkillRuneNode>>& getSkillRuneNodes() const { return m_runes; }
    int getCurrentRuneCount() const { return int(m_runes.size()); }

    void pauseAllRunes();
    void resumeAllRunes();
    void clearALLRunesOnPassGame(); // and tells the room's data how many were left

private:
    void trigger(const PSRuneInfo& info);
    void removeSkillRuneNode(SkillRuneNode* rune);

    CellFlags m_taken; // by an obstacle, the border or a rune
    std::vector<Strong<SkillRuneNode>> m_runes;
    std::deque<PSRuneInfo> m_waiting;
};
