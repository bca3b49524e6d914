/*
 * Puts the pages for skills, artifacts, curses and the end of a run on a battle stage, and fails
 * when a visible text crosses the left or right edge of the screen or when the log speaks of
 * something missing. The gallery test runs once for each pairing of language and window size. Its
 * fixture sets the language before a page is built, look() waits, measures the labels and may save
 * a picture, and lookAt() adds the entering and leaving around that. The curse test stands outside
 * the fixture, so it builds its own stage and checks the log itself.
 */
#include "Classes/Common/Store/AskCommentBoard.h"
#include "Classes/Game/Game/Artifact/ArtifactDetailsLayer.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardBar.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardChest.h"
#include "Classes/Game/Game/NegativeArtifact/NegaArtiTestData.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Game/NegativeArtifact/View/NegaArtiTestEditor.h"
#include "Classes/Game/Game/NegativeArtifact/View/NegaArtiViews.h"
#include "Classes/Game/Game/Settlement/SettlementLayer.h"
#include "Classes/Game/Game/Settlement/UnlockLayers.h"
#include "Classes/Game/Game/SkillPage/AttributeBuffDetailBoard.h"
#include "Classes/Game/Game/SkillPage/DayChallengeSkillLayer.h"
#include "Classes/Game/Game/SkillPage/ShopSkillLogo2.h"
#include "Classes/Game/Game/SkillPage/SkillDetailsLayer.h"
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/SearchPaths.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/data/Files.h"
#include "engine/text/Label.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>

// The pages between rooms and after a run, each looked at for missing pictures and for texts that leave the screen.
// With GALLERY_FOLDER set, their pictures are saved there.

namespace {

using enum SkillType;

// Language and height go into the names of the saved pictures, the width does not. Two viewings
// that share both would overwrite each other's files.
struct Viewing {
    LanguageType language;
    Size window;
};

class ChoicesGallery : public testing::TestWithParam<Viewing> {
protected:
    // The member test is built before this body runs, so the stage already exists when the
    // language changes. The search paths for the new language are set before onLanguageChanged()
    // is called.
    ChoicesGallery()
    {
        LanguageService::getInstance()->setCurrentLanguageType(GetParam().language);
        files::setSearchPaths(getSearchPaths(GetParam().language));
        LanguageService::getInstance()->onLanguageChanged();
    }

    // Compares the x of two opposite corners in world coordinates with the stage width, so a text
    // that leaves the screen at the top or bottom is not reported. The expectations do not stop
    // the test: one look can report several labels and still save its picture.
    void look(const std::string& name, float afterSeconds = 0.7f)
    {
        test.wait(afterSeconds);
        for (Label* label : findAll<Label>(test.scene())) {
            const float left = label->toWorld({0, 0}).x;
            const float right = label->toWorld(label->getSize()).x;
            if (label->isShown() && label->getOpacity() > 0) {
                EXPECT_TRUE(left >= 0 && right <= stage::size().width) << name << ": " << label->getText();
            }
        }
        if (const char* folder = std::getenv("GALLERY_FOLDER"))
            test.savePicture(QzStringUtil::format("%s/%s-%d-%d.png", folder, name.c_str(), int(GetParam().language),
                                                  int(GetParam().window.height)));
    }

    void lookAt(const std::string& name, BaseLayer* page)
    {
        page->runEnter();
        look(name);
        page->runLeave();
    }

    // The log is read once, after the last page, so a failure here tells that something was
    // missing but not on which page.
    void TearDown() override { EXPECT_THAT(test.log(), testing::Not(testing::HasSubstr("missing"))); }

    BattleStage test{{.picture = GetParam().window}};
};

TEST_P(ChoicesGallery, AllPages)
{
    test.enter();
    test.hold({{fireOrb, 3}, {iceOrb, 2}, {fireBomb, 1}, {iceBomb, 1}, {blizzard, 1}, {fireMissile, 1}});
    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeSureUpgradeCard, 1);
    BaseLayer* book = make<SkillLayer>()->runEnter();
    book->setZ(1);
    look("skills");
    // Taps just those offers whose skill is already in the bag, which is why hold() comes before
    // the page is made.
    for (const ShopSkillLogo2* offer : findAll<ShopSkillLogo2>(book))
        if (test.player->isSkillTypeInBag(offer->getSkillType()))
            test.tap(offer->getWorldPosition());
    look("skill-tips");
    test.tap({50, 50});
    // Index 4 needs at least five skill logos on the page; the bag was given six skills.
    test.tap(findAll<SkillLogo>(book)[4]->getWorldPosition());
    look("skill-details");
    book->runLeave();

    lookAt("chest", make<ArtifactSelectBoardChest>(true, nullptr));
    lookAt("bar", make<ArtifactSelectBoardBar>(nullptr));
    lookAt("artifact", ArtifactDetailsLayer::create(ArtifactType(97)));
    lookAt("curse", make<NegaArtiDetailBoard>(NegaArtiPlayerHolding{1, 1}));
    lookAt("challenge-skills", make<DayChallengeSkillLayer>());
    lookAt("unlock-artifact", make<UnlockArtifactLayer>(ArtifactType(97)));
    lookAt("unlock-skill", make<UnlockSkillLayer>(blizzard));
    lookAt("rating", make<AskCommentBoard>());

    test.room.index = 44;
    test.statistics.setTotalCoinCollectCount(230);
    test.game->setPassAllGuankia(true);
    AppRoot::getInstance()->gotoScene(SceneType::settlement);
    // look() waits before it measures, so this picture is taken 2.6 seconds after the scene change
    // and the next one a further second into the same scene.
    look("results", 2.6f);
    look("rank-up", 1);
    make<SettlementRewardDiamond>()->show(
        {{LanguageService::getText("得分奖励"), 46}, {LanguageService::getText("升级奖励"), 100}}, {});
    // There is no wait after show(), so the effect has to be in the scene as soon as show()
    // returns.
    test.find<UpgradeDiamondEffect>()->runLeave();
    look("diamonds");
}

INSTANTIATE_TEST_SUITE_P(
    , ChoicesGallery, testing::ValuesIn([] {
        std::vector<Viewing> viewings = {{LanguageType::english, {540, 1260}}, {LanguageType::english, {720, 961}}};
        // Adds twelve viewings to the two English ones above, fourteen in all. The height 961
        // above differs from 960 here, so pictures of the same language keep separate names.
        for (const int language : {0, 1, 2, 3, 5, 7, 8, 9, 11, 15, 19, 20})
            viewings.push_back({LanguageType(language), {540, 960}});
        return viewings;
    }()));

TEST(CurseViews, TheEditorStoresTheRanksThatTestRunsStartWith)
{
    BattleStage test({.picture = {540, 960}});
    // Saves a picture if a folder is set and measures nothing, unlike look().
    const auto keep = [&](const char* name) {
        if (const char* folder = std::getenv("GALLERY_FOLDER"))
            test.savePicture(std::string(folder) + '/' + name + ".png");
    };
    make<NegaArtiTestEditor>()->runEnter();
    test.tapOn("全选");
    keep("curse-editor");
    test.tapOn("确定");
    // Loads the data again before the ranks are compared with the highest rank in each curse's
    // configuration.
    NegaArtiTestData::getInstance()->loadData();
    NegativeArtifactSystem* curses = NegativeArtifactSystem::getInstance();
    for (const NegaArtiPlayerHolding& curse : NegaArtiTestData::getInstance()->getVecPlayerHolding())
        EXPECT_EQ(curse.rank, curses->getNegativeArtifactConfig(curse.negaArtiID)->maxRank);

    curses->addNegaArtifactWithID(1);
    curses->addNegaArtifactWithID(2);
    bool closedFirst = false;
    // The callback looks for the board while it runs. closedFirst becomes true only if the
    // callback is called and the board has already left the scene by then.
    make<NegaArtiDrawBoard>(std::vector{1, 2}, [&] { closedFirst = !test.find<NegaArtiDrawBoard>(); })->runEnter();
    keep("curse-list");
    test.tapOn(LanguageService::getText("确定"));
    EXPECT_TRUE(closedFirst);

    auto* levels = make<AttributeBuffIns>();
    levels->initWithAttribute(SkillAttribute::fire, 2);
    levels->runEnter();
    keep("element-levels");
    EXPECT_THAT(test.log(), testing::Not(testing::HasSubstr("missing")));
}

} // namespace
