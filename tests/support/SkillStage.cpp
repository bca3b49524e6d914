/*
 * Prepares a battle in which a skill can be watched alone, and offers ways to trigger runes and
 * change skill data. enterWith() comes first, since the other battle helpers need the room it
 * enters; takeRune() can then be called for each rune to be set off.
 */
#include "tests/support/SkillStage.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/PlayerSkillRuneMgr.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneNode.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerBarrageManager.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include <algorithm>
#include <gtest/gtest.h>

BaseEnemy* SkillStage::enterWith(const std::vector<std::pair<SkillType, int>>& ranks, const TestRoom& layout)
{
    hold({});
    for (const auto& [type, rank] : ranks) {
        // The current count serves as the index, so the skills keep the order of the list: 0, 1,
        // 2.
        player->pushSkill(true, type, rank, int(player->getSkillInfos(true).size()));
        LocalDataSer::getInstance()->setRuneSKillVisited(type, false);
    }
    enter(layout);
    battle()->getPlayerBarrageManager()->stopShoot();
    place(middle);
    for (SkillRuneNode* rune : runes()) // it was laid before he came here, and must wait for takeRune()
        if (rune->getPosition().distance(pointOf(middle)) < 150)
            rune->setPosition(pointOf({1, 1}));
    BaseEnemy* dummy = spawnDummy(besideMage);
    frames(2);
    return dummy;
}

void SkillStage::takeRune()
{
    ASSERT_TRUE(until([&] { return !runes().empty(); }, 15));
    // The strong reference keeps the node alive after the manager drops it, so no new rune can
    // take its address and be mistaken for it. A failed assertion ends only this method, not the
    // calling test.
    const Strong<SkillRuneNode> rune = runes().front();
    rune->setPosition(mage()->getPosition());
    ASSERT_TRUE(until([&] { return std::count(runes().begin(), runes().end(), rune) == 0; }, 2));
}

void SkillStage::loseArmor(int amount)
{
    // Adds the amount first, so that there is armor to lose.
    player->addArmorCountValue(amount);
    player->subCurrentArmor(amount);
}

const std::vector<Strong<SkillRuneNode>>& SkillStage::runes() const
{
    return battle()->getPlayerSkillRuneMgr()->getSkillRuneNodes();
}

SkillConfig& SkillStage::row(SkillType type) { return *ResConfigSer::getInstance()->getSkillConfig(type); }

void SkillStage::setValue(PDType type, float value)
{
    // Both values are written, so neither keeps the old number.
    PlayerDataRe::getInstance()->setBasePDTypeValue(type, value);
    PlayerDataRe::getInstance()->setProgressPDTypeValue(type, value);
}
