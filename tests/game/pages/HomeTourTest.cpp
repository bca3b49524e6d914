/*
 * Drives the home as a player would, at three window sizes, and checks at each stop that the texts
 * fit and that boards close with the back key. The fixture builds the optional drawing surface
 * first and the player on top of it; the test then fills in diamonds, gemstones and item ranks and
 * runs the tours once per language. The tours open a page or board and end in look() or
 * lookAndClose(), which use front() to decide what is examined. All stops share one session, so a
 * tour has to leave no dialog open, or the next one would look at and tap the wrong thing.
 */
#include "Classes/Base/BaseDialog.h"
#include "Classes/Common/Store/AskCommentBoard.h"
#include "Classes/Common/Store/GiftPackButtonNode.h"
#include "Classes/Common/Store/WatchADToGetDiamondBoard.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/HomePageAchievement.h"
#include "Classes/Home/Settings/LanguageBoard.h"
#include "Classes/Home/Shop/ShopDetailNodeBase.h"
#include "Classes/Home/Shop/ShopItemNodeBase.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Main/Gemstone/View/GSFamatrixGemstoneView.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ShopItemInfoBase.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/app/Host.h"
#include "engine/test/SilentMachine.h"
#include "engine/text/Label.h"
#include "engine/widget/ScrollView.h"
#include "tests/support/Player.h"
#include "tests/support/Screen.h"
#include <algorithm>
#include <gtest/gtest.h>

// One walk through every page, tab and board of the home, in every language. With GALLERY_FOLDER set it draws, and
// saves a picture at each stop; GALLERY_LANGUAGES, such as "en ru", keeps it to those.

namespace {

// Null when the variable is unset, and the constructor then builds no screen. look() uses the
// folder only after it has found a screen.
const char* galleryFolder() { return std::getenv("GALLERY_FOLDER"); }

// The search begins with the node itself, so a node that is a T is its own answer. Null means that
// the root was passed without a match.
template <class T>
T* ancestorOf(Node* node)
{
    for (; node; node = node->getParent())
        if (auto* match = dynamic_cast<T*>(node))
            return match;
    return nullptr;
}

// Hidden nodes are dropped but the order of findAll() is kept, on which front() relies when it
// takes the last dialog.
template <class T>
std::vector<T*> findShown(Node* root)
{
    std::vector<T*> found = findAll<T>(root);
    std::erase_if(found, [](const Node* node) { return !node->isShown(); });
    return found;
}

// Both corners go through toWorld(), so the scale of the parents counts. The result is a true box
// only for nodes that are neither turned nor mirrored.
Rect boxOf(const Node* node)
{
    const Vec2 low = node->toWorld({0, 0});
    const Vec2 high = node->toWorld(node->getSize());
    return {low, {high.x - low.x, high.y - low.y}};
}

// Without the air above and below its letters.
Rect inkOf(const Label* label)
{
    const Rect box = boxOf(label);
    // The air is counted per line: one line in a box 40 high loses 18, nine at each end, and two
    // lines in a box 80 high lose 18 as well.
    const float air = 0.45f * box.size.height / label->getLineCount();
    return Rect::around(box.center(), {box.size.width - 2, box.size.height - air});
}

// Two opposite corners are enough, since both rectangles lie parallel to the axes.
bool holds(const Rect& place, const Rect& box)
{
    return place.contains(box.origin) && place.contains(box.origin + box.size);
}

// Looks for UTF-8 lead bytes: E4 to E9 begin U+4000 to U+9FFF, where the common Chinese characters
// lie. 甜, for example, is E7 94 9C. Later bytes of a character stay below C0 and cannot match;
// kana begin with E3 and Hangul with EA or more, but kanji do count. The byte must be unsigned, or
// the comparison fails where char is signed.
bool hasChinese(std::string_view text)
{
    return std::ranges::any_of(text, [](unsigned char byte) { return byte >= 0xE4 && byte <= 0xE9; });
}

class HomeTour : public testing::TestWithParam<Size> {
protected:
    HomeTour()
    {
        // The screen has to exist before the player, whose machine gets a pointer to its graphics.
        // Filling stays off until look() needs a picture.
        if (galleryFolder())
            screen.emplace(GetParam()).graphics.setFillsWindow(false);
        player.emplace(
            Player::Options{.window = GetParam(),
                            .machine = {.graphics = screen ? &screen->graphics : nullptr},
                            .settings = {{"dev.passNormalMoode", "1"}, {"community.1", "https://example.org"}}});
    }

    // The last shown dialog counts as the one on top. Without a dialog the home layer itself is
    // examined.
    static Node* front()
    {
        const std::vector<BaseDialog*> dialogs = findShown<BaseDialog>(stage::scene());
        return dialogs.empty() ? static_cast<Node*>(HomeLayer::instanceHomeLayer.get()) : dialogs.back();
    }

    // Every text in front is in the window, on its button if it has one, and clear of the others.
    static void checkTexts(bool translated)
    {
        // Holds the labels already passed, so that each pair is compared once and no label with
        // itself.
        std::vector<const Label*> checked;
        for (Label* label : findShown<Label>(front())) {
            const Rect ink = inkOf(label);
            // Labels that a list cuts off above or below are skipped, since they are merely
            // scrolled away. For the rest of a list's labels the test below therefore matters for
            // their left and right ends.
            const ScrollView* list = ancestorOf<ScrollView>(label);
            if (label->getText().empty() ||
                (list && (ink.minY() < boxOf(list).minY() || ink.maxY() > boxOf(list).maxY())))
                continue;
            SCOPED_TRACE(label->getText());
            EXPECT_TRUE(holds(list ? boxOf(list) : Rect({}, stage::size()), ink));
            if (const Button* button = ancestorOf<Button>(label)) {
                EXPECT_TRUE(holds(boxOf(button), ink)) << "leaves its button";
            }
            EXPECT_FALSE(translated && LanguageService::getInstance()->isLongTextLan() && hasChinese(label->getText()));
            for (const Label* other : checked)
                EXPECT_FALSE(inkOf(other).overlaps(ink)) << "lies on " << other->getText();
            checked.push_back(label);
        }
    }

    void look(const std::string& stop, bool translated = true)
    {
        const char* language = LanguageInfoManager::getCurrentLanguageInfo().code;
        SCOPED_TRACE(stop + " in " + language);
        // With pictures the page gets 0.4 seconds before it is examined and saved; without them no
        // time is asked for. tourEndlessPage() counts on both numbers.
        player->wait(screen ? 0.4f : 0);
        checkTexts(translated);
        if (!screen)
            return;
        // Filling is on for just the one frame that is saved. The name joins stop, language and
        // height, as in "battle-en-960.png", so a stop's name must be unique within the tour and
        // the window sizes must differ in height.
        screen->graphics.setFillsWindow(true);
        player->frames(1);
        player->savePicture(
            QzStringUtil::format("%s/%s-%s-%d.png", galleryFolder(), stop.c_str(), language, int(GetParam().height))
                .c_str());
        screen->graphics.setFillsWindow(false);
    }

    // A board has just opened, and the back key closes it.
    void lookAndClose(const std::string& stop, bool translated = true)
    {
        look(stop, translated);
        // Counted after the look, when the board is surely open. A step of exactly one catches a
        // key that closes nothing as well as one that closes two boards.
        const int open = GlobalData::getInstance()->getDialogCount();
        player->goBack();
        EXPECT_EQ(GlobalData::getInstance()->getDialogCount(), open - 1) << stop;
    }

    void visit(const char* button, const std::string& stop)
    {
        player->tapButton(button);
        lookAndClose(stop);
    }

    // Gift packs are found by type, not by picture. at(0) throws when none is shown, which ends
    // the test here instead of tapping somewhere else.
    void visitGiftPack(const std::string& stop)
    {
        player->tap(findShown<GiftPackButtonNode>(front()).at(0)->getWorldPosition());
        lookAndClose(stop);
    }

    void tourBattlePage()
    {
        player->openPage(HomeLayer::battle);
        look("battle");
        visit("home_endless_mail_btn.png", "mail");
        visit("ui_diamond_plus_btn.png", "diamond-shop");
        visit("iap_btn_growthfund.png", "fund");
        visit("home_btn_removead.png", "remove-ads");
        visitGiftPack("gift-pack");

        // The settings stay open while the language and code boards open from them and close
        // again; the last call closes the settings themselves. The language button is found by the
        // current language's own name.
        player->tapButton("home_selector_setting.png");
        player->tapOn(LanguageInfoManager::getCurrentLanguageInfo().name);
        lookAndClose("languages", false);
        player->tapOn(LanguageService::getText("兑换码"));
        lookAndClose("redeem-code");
        lookAndClose("settings");
    }

    // Shows each item of the open tab in the detail panel and checks the item's texts against the
    // sheet they are written on.
    void tourShopTab(const std::string& stop)
    {
        const std::vector<ShopItemNodeBase*> cells = findShown<ShopItemNodeBase>(front());
        ShopDetailNodeBase* panel = findShown<ShopDetailNodeBase>(front()).at(0);
        // The sheet is placed from the middle of the stage: on a stage 1242 wide it runs from x =
        // 621 + 315 - 230 = 706 to 1166.
        const Rect parchment =
            Rect::around({stage::size().width / 2 + 315, stage::size().height / 2 + 664}, {460, 450});
        for (const ShopItemNodeBase* cell : cells) {
            ShopItemInfoBase* item = cell->getShopItemInfoBase();
            // The panel is told directly, so no cell has to be in reach of a tap.
            panel->onItemChagned(item, false);
            // The name starts as null, so at least four frames pass before the first search; the
            // loop ends once the panel shows this item's name.
            for (const Label* name = nullptr; !name; name = findLabel(panel, item->getName()))
                player->frames(4);
            // Labels more than 40 below the sheet and those on buttons do not belong to it; look()
            // still examines them with the rest of the page.
            for (Label* label : findAll<Label>(panel))
                if (label->getY() > parchment.minY() - 40 && !ancestorOf<Button>(label)) {
                    EXPECT_TRUE(holds(parchment, inkOf(label))) << label->getText();
                }
            look(stop + '-' + item->getTag());
        }
    }

    void tourShop()
    {
        // The cloaks are toured without a tap on their tab, so the page has to open on them in
        // every language.
        player->openPage(HomeLayer::shop);
        tourShopTab("cloak");
        player->tapOn(LanguageService::getText("魔法书"));
        tourShopTab("book");
    }

    void tourEndlessPage()
    {
        player->openPage(HomeLayer::endless);
        look("endless");
        visit("home_endless_lb_btn.png", "leaderboard");
        visit("home_btn_gs_gift.png", "gemstone-packs");
        // A name of its own, or this picture would replace the battle page's gift pack.
        visitGiftPack("gift-pack-2");
        player->tapButton("home_endless_famatrix_btn.png");
        player->tap(player->find<GSFamatrixGemstoneView>()->getWorldPosition());
        look("magic-array");
        player->tapOn(LanguageService::getText("升级"));
        look("gemstone-draw");
        // Both ways give the draw 1.4 seconds. With a screen the looks before and after add 0.4
        // each to these 0.6; without one they add nothing.
        player->wait(screen ? 0.6f : 1.4f);
        lookAndClose("gemstone-drawn");
    }

    void tourEncyclopedia()
    {
        player->openPage(HomeLayer::instructions);
        look("skill-book");
        player->tap(findShown<SkillLogo>(front()).at(0)->getWorldPosition());
        lookAndClose("skill");
        player->tapButton("home_instro_box_off.png");
        look("artifact-book");
        player->tap(findShown<ArtifactSprite>(front()).at(0)->getWorldPosition());
        lookAndClose("artifact");
    }

    // No button of this edition's home leads to them.
    void tourOtherBoards()
    {
        make<AskCommentBoard>()->runEnter();
        lookAndClose("rating");
        make<WatchADToGetDiamondBoard>()->show();
        lookAndClose("video");
        // This one is left through runLeave() and not with the back key, hence look() and not
        // lookAndClose().
        BaseLayer* achievements = make<HomePageAchievement>()->runEnter();
        look("achievements");
        achievements->runLeave();
    }

    void tourDeveloperPage()
    {
        HomeLayer::instanceHomeLayer.get()->moveHomePageToCenter(HomeLayer::devConfig, false);
        look("developer");
        // The editors' names are tapped as written, in every language, and their boards may show
        // Chinese.
        for (const char* editor : {"Skills", "Artifacts", "Curses"}) {
            player->tapOn(editor);
            lookAndClose(std::string("developer-") + editor, false);
        }
    }

    void answerLeaderboards()
    {
        const char* topList = R"([{"user": "1__Marzipan", "score": 412}, {"user": "2__Nougat", "score": 97},
                                  {"user": "3__Toffee", "score": 60}, {"user": "4__Fudge", "score": 8}])";
        // The queue is emptied before the first answer, so a request that an answer sets off is
        // not answered in the same pass.
        for (const SilentNet::Request& request : std::exchange(player->silent().net.requests, {}))
            host::answer(request.ticket, 200, topList, "");
        player->frames(2);
    }

    // Declared before the player and so destroyed after it, because the player's machine points to
    // these graphics.
    std::optional<OffScreenGraphics> screen;
    std::optional<Player> player;
};

TEST_P(HomeTour, EveryPageTabAndBoardInEveryLanguage)
{
    CommonData::getInstance()->setDiamondValue(12345, true);
    LocalDataSer::getInstance()->setValue(LocalDataType::bestEndlessRoom, 128);
    for (int draw = 0; draw < 30; ++draw)
        GemstoneSystem::getInstance()->upgradeRandomGemstone();
    // Ranks run from 0 to 6 and start again, so the eighth cell gets 0. Default items keep their
    // rank but still use up a number.
    for (int index = 0; const ShopItemNodeBase* cell : findAll<ShopItemNodeBase>(player->scene()))
        if (const int rank = index++ % 7; !cell->getShopItemInfoBase()->getDefault())
            cell->getShopItemInfoBase()->setRank(rank);
    answerLeaderboards();

    const char* wanted = std::getenv("GALLERY_LANGUAGES");
    for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos()) {
        // A plain substring search, so any separator between the codes will do.
        if (wanted && !QzStringUtil::isSubStrExisted(wanted, language.code))
            continue;
        LanguageBoard::changeLanguage(language.index);
        player->wait(0.5f);
        tourBattlePage();
        tourShop();
        tourEndlessPage();
        player->openPage(HomeLayer::dayChallenge);
        look("daily");
        // No nickname is made anywhere in the tour, so the start button asks for one in every
        // language.
        player->tapOn(LanguageService::getText("开始"));
        lookAndClose("nickname");
        tourEncyclopedia();
        tourOtherBoards();
        tourDeveloperPage();
    }
    // Checked once at the end, so a line logged at any stop fails the test.
    EXPECT_EQ(player->log(), "");
}

INSTANTIATE_TEST_SUITE_P(, HomeTour, testing::Values(Size(540, 960), Size(540, 1260), Size(720, 961)));

} // namespace
