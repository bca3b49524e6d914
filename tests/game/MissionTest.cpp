/*
 * Checks missions from the rules to the screen: how a run's state is turned into a status, which
 * missions are offered, how the board sells and refreshes them, and whether its cards are drawn
 * and laid out properly. The short helpers look missions up in the config table by their icon
 * text, so expectations follow the table's targets and prices instead of repeating them. The
 * MissionBoard fixture starts a run before it opens the board, because the offer and the purchases
 * belong to that run.
 */
#include "Classes/Common/DiamondButton.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Main/MissionSystem/MissionItemNode.h"
#include "Classes/Game/Main/MissionSystem/MissionSelectorBoard.h"
#include "Classes/Game/Main/MissionSystem/MissionSystem.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/RandUtil.h"
#include "engine/picture/Picture.h"
#include "engine/text/Label.h"
#include "tests/support/Folders.h"
#include "tests/support/RunStage.h"
#include "tests/support/Screen.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using enum SkillType;
using Status = MissionCompleteStatus;

MissionSystem* missions() { return MissionSystem::getInstance(); }
// Hands out the table's own entry, not a copy; one test compares addresses of these entries. The
// index must exist in the table, as the pointer is not checked.
const MissionConfig& mission(int index) { return *ResConfigSer::getInstance()->getMissionConfig(index); }
std::vector<int> offer() { return missions()->getCurrentMissionSelectorIndex(); }
std::vector<int> bought() { return missions()->getPlayerMission()->getMissionIndexList(); }

// Takes the first entry whose icon matches. The loop has no upper limit, so the kind must be
// present in the table.
int indexOf(std::string_view kind)
{
    int index = 0;
    while (mission(index).icon != kind)
        ++index;
    return index;
}

int targetOf(std::string_view kind) { return mission(indexOf(kind)).targetValue; }
// Judges the mission against the run as it is now, whether or not it was bought.
Status statusOf(std::string_view kind)
{
    return MissionCheckFunctions::getMissionCompleteStatus(mission(indexOf(kind)));
}

TEST(Missions, EachHoldsExactlyFromItsTargetOn)
{
    RunStage test;
    test.start();
    // Each row sets a value and names two neighbouring offsets, one that fails and one that
    // passes. Coins must exceed the target (0 fails, 1 passes), injuries must stay below it (0
    // fails, -1 passes), and time passes at the target but not one minute later. A time of 10
    // minutes is set as 10 * 60 - 59 = 541 seconds, the first second of the tenth minute.
    const struct {
        const char* kind;
        Function<void(int)> set;
        int missed; // beside the target
        int met;
    } cases[] = {
        {"金币", [&](int coins) { test.player->addCoin(coins - test.player->getCoin()); }, 0, 1},
        {"时间", [&](int minutes) { test.statistics.setTotalBattleTime(minutes * 60 - 59); }, 1, 0},
        {"受伤", [&](int rooms) { test.statistics.setInjuredPassGuankiaCount(rooms); }, 0, -1},
        {"生命值上限", [](int hp) { _setBaseHPCount(hp); }, -1, 0},
        {"护甲上限", [](int armor) { _setFullArmorCount(armor); }, -1, 0},
    };
    for (const auto& [kind, set, missed, met] : cases) {
        const int target = targetOf(kind);
        for (const int beside : {missed, met}) {
            set(target + beside);
            // The extra parentheses keep the macro from splitting its arguments at the commas
            // inside the braces.
            EXPECT_EQ(statusOf(kind), (Status{beside == met, target + beside, target})) << kind;
        }
    }
    // The other end of the same minute: 600 seconds still count as 10, where the table above used
    // 541.
    test.statistics.setTotalBattleTime(targetOf("时间") * 60);
    EXPECT_TRUE(statusOf("时间").completed);
}

TEST(Missions, ThoseOfTheBagCountItsSkillsInEveryLanguage)
{
    for (const int language : {0, 1}) {
        RunStage test({.language = language});
        test.start();
        // An empty bag meets this mission at 0 of 0. Here a larger count is worse, so the six
        // skills held below make it fail.
        EXPECT_EQ(statusOf("不选择法术通关"), (Status{true, 0, 0}));
        // The counts go by different skills, not by the numbers beside them: the three orbs give
        // 3, though their numbers add up to 7. fireOrb and fireMissile make the 2 of one element,
        // and all six skills together make the 6.
        test.hold({{fireOrb, 2}, {iceOrb, 2}, {darkOrb, 3}, {fireMissile, 1}, {ricochet, 1}, {rapidFire, 1}});
        for (const auto& [kind, count] : {std::pair("环套路", 3),
                                          {"飞弹套路", 1},
                                          {"魔法箭套路", 2},
                                          {"护甲套路", 0},
                                          {"升级", 2},
                                          {"同一元素", 2},
                                          {"不选择法术通关", 6}})
            EXPECT_EQ(statusOf(kind).current, count) << kind;
        EXPECT_TRUE(statusOf("环套路").completed);
        EXPECT_FALSE(statusOf("不选择法术通关").completed);
        // A default status means that no check recognised the icon, so a table row added without a
        // check fails here.
        for (int index = 0; index < ResConfigSer::getInstance()->getMissionCount(); ++index)
            EXPECT_NE(statusOf(mission(index).icon), Status()) << "no check knows " << mission(index).icon;
    }
}

TEST(Missions, OnlyAWonRunCompletesThem)
{
    RunStage test;
    test.start();
    // Puts the missions into the player's list directly, with no offer or payment. The second one
    // is read back as at(1) below.
    missions()->getPlayerMission()->pushMission(indexOf("金币"));
    missions()->getPlayerMission()->pushMission(indexOf("受伤"));
    EXPECT_THAT(missions()->checkCompleteMissions(), IsEmpty());
    // The status already says completed, yet the list above is empty: a met condition counts only
    // once the run is won.
    EXPECT_TRUE(missions()->getPlayerMissionStatus().at(1).status.completed);
    EXPECT_EQ(missions()->getPlayerMissionStatus().at(1).description.find('('), std::string::npos);
    test.game->setPassAllGuankia(true);
    EXPECT_THAT(missions()->checkCompleteMissions(), ElementsAre(&mission(indexOf("受伤"))));
    // A new run begins without the missions bought in the last one.
    test.start();
    EXPECT_THAT(bought(), IsEmpty());
}

TEST(Missions, ANewOfferSharesNothingWithTheOld)
{
    RunStage test;
    test.start();
    // Each round starts from the offer the previous one left. Two offers of three give six
    // different numbers only if they share none and neither repeats one itself.
    for (unsigned seed = 1; seed <= 10000; ++seed) {
        RandUtil::seed(seed);
        std::set<int> both;
        for (const int index : offer())
            both.insert(index);
        missions()->refreshMissionSelector();
        for (const int index : offer())
            both.insert(index);
        ASSERT_EQ(both.size(), 6u);
    }
}

// Has to run before a board or a card is made, since their pictures come from these atlases.
void loadBoardPictures()
{
    for (const char* atlas : {"init", "common", "common_big", "common_light", "game_big", "game_ui_1"})
        pictures::loadAtlas(atlas);
}

class MissionBoard : public testing::Test {
protected:
    MissionBoard()
    {
        loadBoardPictures();
        test.start();
        test.game->setDiamondValue(1000, true);
        TestData::s_noAD = true; // videos pay at once
        open();
    }

    void open()
    {
        board = tryMake<MissionSelectorBoard>();
        board.get()->runEnter();
        test.frames(1);
    }
    std::vector<MissionItemNode*> cards()
    {
        std::vector<MissionItemNode*> all = findAll<MissionItemNode>(board);
        // Puts the top card first, so that slot 0 matches offer()[0]. Position decides, because a
        // refresh replaces cards and their order in the tree need not follow the screen.
        std::ranges::stable_sort(all, std::greater(), [](Node* card) { return card->getPosition().y; });
        return all;
    }
    // The point is given in the card's own coordinates. Cards are looked up anew each time, as
    // earlier pointers may belong to replaced ones.
    void buy(int slot) { test.tap(cards().at(slot)->toWorld({920, 195})); }
    void press(const char* caption)
    {
        // Searches for the translated caption, so the label must be on the board at that moment.
        test.tap(findLabel(board, LanguageService::getText(caption))->getWorldPosition());
        test.frames(2);
    }

    // Declared before the board, so the stage is built first and destroyed last.
    RunStage test;
    // Does not keep the board alive; it turns empty when the board is gone, which is how the tests
    // see that closing worked.
    Weak<MissionSelectorBoard> board;
};

TEST_F(MissionBoard, AMissionIsPaidOnceAndOnlyByWhoCanAffordIt)
{
    const std::vector<int> first = offer();
    buy(1);
    // The second tap meets a mission already owned: it must neither add it again nor charge again.
    buy(1);
    EXPECT_THAT(bought(), ElementsAre(first[1]));
    EXPECT_EQ(LocalDataSer::getInstance()->getValue(LocalDataType::diamonds), 1000 - mission(first[1]).priceDiamond);
    EXPECT_TRUE(findLabel(cards()[1], LanguageService::getText("已领取")));

    // One diamond short of the price, the closest case that must be refused.
    test.game->setDiamondValue(mission(first[0]).priceDiamond - 1, true);
    buy(0);
    EXPECT_THAT(bought(), ElementsAre(first[1]));
    EXPECT_EQ(test.game->getDiamondValue(), mission(first[0]).priceDiamond - 1);
}

TEST_F(MissionBoard, OneRefreshReplacesWhatIsNotBought)
{
    const int kept = offer()[0];
    buy(0);
    const std::vector<MissionItemNode*> before = cards();
    // Copied now, because the card itself is about to slide away.
    const Vec2 second = before[1]->getPosition();
    press("刷新未选任务");
    test.wait(0.1f);
    // The two cards that were not bought leave in opposite directions, the second to the right and
    // the third to the left.
    EXPECT_GT(before[1]->getPosition().x, second.x);
    EXPECT_LT(before[2]->getPosition().x, second.x);
    // Pressed during the slide, so it must have no effect.
    press("关闭");
    ASSERT_TRUE(board) << "no touch gets through while the cards slide";

    test.wait(0.6f);
    ASSERT_EQ(cards().size(), 3u);
    // The bought card is still the very same node, not a new one with the same mission.
    EXPECT_EQ(cards()[0], before[0]);
    EXPECT_AT(cards()[1]->getPosition(), second.x, second.y);
    const std::vector<int> refreshed = offer();
    // The refresh is used up, so a second press leaves the offer alone, while buying from it still
    // works.
    press("刷新未选任务");
    EXPECT_EQ(offer(), refreshed);
    buy(2);
    EXPECT_THAT(bought(), ElementsAre(kept, refreshed[2]));
}

TEST_F(MissionBoard, TheOfferStaysUntilSomethingIsBought)
{
    const std::vector<int> first = offer();
    press("关闭");
    EXPECT_FALSE(board);
    // Nothing was bought, so closing the board leaves the same three for the next visit.
    EXPECT_EQ(offer(), first);

    open();
    for (const int slot : {2, 0, 1})
        buy(slot);
    press("刷新未选任务");
    EXPECT_EQ(offer(), first) << "nothing is left to refresh";
    press("关闭");
    // The offer changes only with the closing; just before it, the bought missions were still
    // listed.
    EXPECT_NE(offer(), first);
}

// To look at it, name a folder: GALLERY_FOLDER=shots
TEST(MissionBoardLook, ItsCardsAreDrawn)
{
    for (const auto& [language, name] :
         {std::pair(0, "missions-english"), {1, "missions-chinese"}, {7, "missions-russian"}}) {
        Screen test({.assetFolder = folders::assets(), .language = language});
        findShippedAssets();
        loadBoardPictures();
        CommonData::getInstance()->setDiamondValue(1000, false);
        // No run is started here, so the offer is drawn by hand before the board is built.
        missions()->refreshMissionSelector();
        BaseLayer* board = tryMake<MissionSelectorBoard>()->runEnter();
        findAll<DiamondButton>(board).at(1)->onClick();
        test.frames(1);
        for (MissionItemNode* card : findAll<MissionItemNode>(board))
            EXPECT_NE(test.pixelAt(card->toWorld({1000, 80})), test.pixelAt({20, 1100}));
        if (const char* folder = std::getenv("GALLERY_FOLDER"))
            test.savePicture((std::string(folder) + "/" + name + ".png").c_str());
    }
}

TEST(MissionBoardLook, NothingOnACardRunsIntoItsNeighbourInAnyLanguage)
{
    // Applies the horizontal scale to both sides and leaves out the parents' scale, so it suits
    // evenly scaled nodes directly on an unscaled card.
    const auto boxOf = [](Node* node) { return Rect(node->toWorld({}), node->getSize() * node->getScaleX()); };
    for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos()) {
        RunStage test({.language = int(language.type)});
        loadBoardPictures();
        for (int index = 0; index < ResConfigSer::getInstance()->getMissionCount(); ++index) {
            MissionItemNode* card = make<MissionItemNode>(mission(index), nullptr);
            std::vector<Rect> taken = {boxOf(findAll<DiamondButton>(card).at(0))};
            for (Label* text : findAll<Label>(card)) {
                // Skips labels nested deeper, such as a caption inside the button, which would
                // overlap its box by design.
                if (text->getParent() != card)
                    continue;
                for (const Rect& box : taken)
                    EXPECT_FALSE(box.overlaps(boxOf(text))) << language.code << ": " << text->getText();
                // Added after the comparison, so that a text is not tested against itself and each
                // pair is tested once.
                taken.push_back(boxOf(text));
            }
            // One button and five texts. Without this the test would also pass on a card where no
            // text was found.
            ASSERT_EQ(taken.size(), 6u);
        }
    }
}

} // namespace
