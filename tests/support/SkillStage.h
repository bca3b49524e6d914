#pragma once
#include "Classes/Game/Main/PlayerDataRe.h"
#include "tests/support/BattleStage.h"

class SkillRuneNode;
struct SkillConfig;

// A battle for tests of skills: the mage stands in the middle of the room and shoots no arrows, so whatever happens to
// an enemy is a skill's doing.
//   SkillStage test;
//   BaseEnemy* dummy = test.enterWith({{SkillType::blizzard, 2}});
//   test.takeRune();
class SkillStage : public BattleStage {
public:
    static constexpr MapPos middle = {6, 5};
    static constexpr MapPos besideMage = {6, 8}; // on the track of the orbs, and within a bomb's reach

    using BattleStage::BattleStage;

    // The next room, with these skills and a dummy beside the mage. Their first runes come at once.
    BaseEnemy* enterWith(const std::vector<std::pair<SkillType, int>>& ranks, const TestRoom& layout = {});

    void takeRune(); // waits for one, and lays it at the mage's feet until it has gone off
    void loseArmor(int amount = 1);

    const std::vector<Strong<SkillRuneNode>>& runes() const;
    static SkillConfig& row(SkillType type);        // of the table, to be changed
    static void setValue(PDType type, float value); // for this room and the rest of the run

    template <class T>
    int count() const
    {
        return int(findAll<T>(scene()).size());
    }
};
