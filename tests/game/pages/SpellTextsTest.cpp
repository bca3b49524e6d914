#include "Classes/Base/EffectLabel.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/SkillPage/ShopSkillLogo2.h"
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Game/Game/SkillPage/SkillSelectorBoard02.h"
#include "Classes/Game/Main/Draw/SkillSelector.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "tests/support/BattleStage.h"
#include <gtest/gtest.h>

namespace {

constexpr float borderAndAir = 40; // half of it is the border of skill_selector_board.svg

// A label with a box is as wide as that box, whatever it says. A text that wraps may reach its very ends.
float widthOfText(const Label* label)
{
    TextStyle unwrapped = label->getStyle();
    unwrapped.box = {};
    return make<Label>(label->getText(), unwrapped)->getWidth();
}

class SpellTexts : public testing::TestWithParam<LanguageInfo> {};

// That leaves one line for what a spell does, and one for what its next rank adds.
TEST_P(SpellTexts, EveryOfferToUpgradeStaysClearOfTheBoardsFrame)
{
    BattleStage test;
    LanguageService::getInstance()->setCurrentLanguageType(GetParam().type);
    LanguageService::getInstance()->onLanguageChanged();
    test.enter();
    make<SkillLayer>()->runEnter();
    test.wait(0.7f);
    auto* board = test.find<SkillSelectorBoard02>();
    const Node* frame = findAll<NineSlice>(board)[0];
    SkillInfo* offer = test.root->getSkillSelector()->getSkillInfos()[0];
    HoldingSkillInfo* held = test.player->insertSkill(offer->type, 1);

    for (int type = 0; type < skillTypeCount; ++type) {
        const SkillConfig* spell = ResConfigSer::getInstance()->getSkillConfig(SkillType(type));
        if (spell->priority < 0)
            continue;
        held->type = offer->type = SkillType(type);
        for (held->rank = 1; held->rank < SkillInfo::s_topRank; ++held->rank) {
            test.tap(test.find<ShopSkillLogo2>()->getWorldPosition());
            const Label* description = findAll<EffectLabel>(board).at(0);
            ASSERT_TRUE(description->getText().ends_with(spell->upgradeDescription));
            for (const Label* label : findAll<Label>(description->getParent())) { // its schools stand below it
                EXPECT_LE(widthOfText(label), frame->getWidth() - 2 * borderAndAir) << description->getText();
                EXPECT_GE(frame->toLocal(label->toWorld({0, 0})).y, borderAndAir) << description->getText();
            }
            test.tap({50, 50});
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, SpellTexts, testing::ValuesIn(LanguageInfoManager::getLanguageInfos()),
                         [](const auto& language) { return std::string(language.param.code); });

} // namespace
