/*
 * Plays the skill page as a finger would, with taps, drags and the back key on a battle stage,
 * then reads the outcome from the player's bag and coins, the sounds and the nodes. BookStage
 * enters the room on construction, so a test sets coins, level and cards first and calls open()
 * afterwards. Its helpers find cards through the bag and offers through the page's node tree.
 * Waits belong to the steps, because cards turn, fly and sink before they listen again or stand
 * still.
 */
#include "Classes/Base/Widget/QzCommonButton.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/SkillPage/AttributeBuffDetailBoard.h"
#include "Classes/Game/Game/SkillPage/AttributeTagNode.h"
#include "Classes/Game/Game/SkillPage/DayChallengeSkillLayer.h"
#include "Classes/Game/Game/SkillPage/ShopSkillLogo2.h"
#include "Classes/Game/Game/SkillPage/SkillDetailsLayer.h"
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Game/Game/SkillPage/SkillSelectorBoard02.h"
#include "Classes/Game/Main/Draw/SkillSelector.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/PlayerSkillComboMgr.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Platform/AndroidIntermediary.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "engine/test/SilentMachine.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>

namespace {

using enum SkillType;

// The skill page over a quiet room. Videos pay at once.
struct BookStage : BattleStage {
    // The setting lets a video pay without the Java side; a test that needs a real one turns
    // TestData::s_noAD off later.
    BookStage() : BattleStage({.settings = {{"dev.noAD", "1"}}}) { enter(); }

    // May be called again after a page has closed: the helpers then follow the new page, while
    // completions counts on. The wait outlasts the turning of the cards, during which taps go
    // unheard.
    void open()
    {
        page = make<SkillLayer>();
        page->setOnSkillConfigCompleteFunc([this] { ++completions; });
        page->runEnter()->setZ(1);
        wait(0.7f);
    }

    // Finds a button by its text in the current language. It hides the stage's own press(), which
    // puts a finger down on a point, hence the qualified calls elsewhere.
    void press(const char* chinese, float thenWait = 0.1f)
    {
        tapOn(LanguageService::getText(chinese));
        wait(thenWait);
    }

    // Searches anew at each call, since a refresh replaces the offers. The index is unchecked, and
    // hidden offers count too.
    ShopSkillLogo2* offer(int index) const { return findAll<ShopSkillLogo2>(page)[index]; }
    SkillLogo* card(SkillType type) const { return page->getSkillLogo(player->getBagSkillInfo(type)); }
    // The type must be in the bag, as its entry is used unchecked.
    int slotOf(SkillType type) const { return player->getBagSkillInfo(type)->slot; }

    // Throws where nothing fits, so that a test stops there and does not go on with a null offer.
    ShopSkillLogo2* offerOfHeld(bool held) const
    {
        for (ShopSkillLogo2* each : findAll<ShopSkillLogo2>(page))
            if (player->isSkillTypeInBag(each->getSkillType()) == held)
                return each;
        throw std::runtime_error("No such offer");
    }

    // The first touch selects and the second takes. The position is read again in between, in case
    // selecting moves the card. A take that is refused goes the same way.
    void take(const Node* offered)
    {
        for (int touch = 0; touch < 2; ++touch) {
            tap(offered->getWorldPosition());
            wait(0.05f);
        }
        wait(1);
    }

    // A tap on a card in the book opens its details, which need a frame before their discard
    // button can be pressed. The card must be in the bag.
    void discard(SkillType type)
    {
        tap(card(type)->getWorldPosition());
        frames(1);
        press("丢弃", 0.4f);
    }

    void dragCard(SkillType type, Vec2 to)
    {
        TestStage::press(card(type)->getWorldPosition());
        drag(to);
        wait(0.4f);
        lift();
        wait(0.2f);
    }

    // Eight different types at rank 1, so no three of them merge and the bag stays full. Call it
    // before open(), since the tests then look for an upgrade among the first offers.
    void fillBag()
    {
        hold({{fireMissile, 1},
              {fireOrb, 1},
              {frontArrow, 1},
              {fireBomb, 1},
              {attackUp, 1},
              {iceOrb, 1},
              {iceBomb, 1},
              {armorUp, 1}});
        PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeSureUpgradeCard, 1);
    }

    // Null until open(), and not reset when the page closes, so open() must come again before the
    // helpers are used.
    SkillLayer* page = nullptr;
    int completions = 0;
};

TEST(SkillPage, ASecondTouchTakesASkillForFreeAndOnlyThenTheBackKeyCloses)
{
    BookStage test;
    // With coins in hand, a price wrongly taken for the first skill would show in the sum at the
    // end.
    test.player->addCoin(5);
    test.open();
    EXPECT_FALSE(test.player->getSkillTraded());
    test.pressBack();
    EXPECT_EQ(test.completions, 0);

    const SkillType wanted = test.offer(1)->getSkillType();
    // A selection moves with the touch: offer 0, then offer 1, then none, then offer 1 again. Four
    // touches thus take nothing, and the fifth, a second one on the same selected card, does.
    test.tap(test.offer(0)->getWorldPosition());
    test.tap(test.offer(1)->getWorldPosition());
    test.tap({621, 2100}); // beside the board: nothing is selected any more
    test.tap(test.offer(1)->getWorldPosition());
    EXPECT_THAT(test.player->getBagSkillTypes(), testing::IsEmpty());
    test.tap(test.offer(1)->getWorldPosition());
    test.wait(0.5f);
    EXPECT_THAT(test.player->getBagSkillTypes(), testing::ElementsAre(wanted));
    EXPECT_TRUE(test.card(wanted)->isShown());
    EXPECT_TRUE(test.player->getSkillTraded());
    EXPECT_EQ(test.player->getCoin(), 5);

    test.discard(wanted); // no card comes back onto the emptied board
    EXPECT_THAT(test.player->getBagSkillTypes(), testing::IsEmpty());
    // The search finds hidden nodes as well, so each one is asked whether it is shown.
    for (const Node* offer : findAll<ShopSkillLogo2>(test.page))
        EXPECT_FALSE(offer->isShown());

    // The back key closes the page, yet finishConfig() is still to be called on it. Keeping it for
    // this frame makes that call possible, and the completion must still be told just once.
    test.page->keepThisFrame();
    test.pressBack();
    test.page->finishConfig(); // as its button would, in the same frame
    test.frames(1);
    EXPECT_EQ(test.completions, 1);
    EXPECT_FALSE(SkillLayer::instanceSkillLayer.get());
    EXPECT_FALSE(findLabel(test.scene(), LanguageService::getText("丢弃")));
    EXPECT_EQ(GlobalData::getInstance()->getDialogCount(), 0);
}

TEST(SkillPage, AFullBagRefusesANewSkillButTakesAnUpgrade)
{
    BookStage test;
    test.fillBag();
    test.open();
    test.take(test.offerOfHeld(false));
    // One sound for two touches: the first still selects, and the refusal comes with the second.
    EXPECT_EQ(test.countSounds("无效点击.mp3"), 1);
    EXPECT_FALSE(test.player->getSkillTraded());

    const SkillType held = test.offerOfHeld(true)->getSkillType();
    const Vec2 slot = test.card(held)->getPosition();
    test.take(test.offerOfHeld(true));
    EXPECT_EQ(test.player->getBagSkillInfo(held)->rank, 2);
    EXPECT_EQ(test.card(held)->getStar(), 2);
    // An upgrade changes the card where it lies. After the wait in take(), neither its place nor
    // its scale may keep a trace of the animation.
    EXPECT_EQ(test.card(held)->getPosition(), slot);
    EXPECT_FLOAT_EQ(test.card(held)->getScale(), 1);
    EXPECT_EQ(test.player->getBagSkillTypes().size(), 8u);
}

TEST(SkillPage, DiscardingASkillTurnsItsUpgradeIntoANewCard)
{
    BookStage test;
    test.fillBag();
    test.open();
    const SkillType held = test.offerOfHeld(true)->getSkillType();
    // Noted before the discard, because slotOf() needs the card in the bag.
    const int slot = test.slotOf(held);
    test.discard(held);
    // offerOfHeld() no longer finds this offer once its type has left the bag, so it is sought by
    // type. The loop stops after the take, which may change the nodes in the list.
    for (ShopSkillLogo2* offer : findAll<ShopSkillLogo2>(test.page))
        if (offer->getSkillType() == held) {
            test.take(offer);
            break;
        }
    ASSERT_TRUE(test.player->isSkillTypeInBag(held));
    // Rank 1 and not 2: the offer was drawn as an upgrade, but there is nothing left to upgrade.
    // The seven other cards leave the old slot as the free one.
    EXPECT_EQ(test.player->getBagSkillInfo(held)->rank, 1);
    EXPECT_EQ(test.slotOf(held), slot);
}

TEST(SkillPage, RefreshesDoubleInPriceAndAVideoJoinsAtEight)
{
    BookStage test;
    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeFreeSkillRefresh, 1);
    test.player->addCoin(100);
    test.open();
    const Node* refresh = findAll<QzCommonButton>(test.find<SkillSelectorBoard02>())[0];
    const QzVideoButton* video = test.find<QzVideoButton>();

    // The first refresh is free, then 1, 2, 4, 8, 16, 32 and 32 are paid: 95 of 100 coins. The
    // price stops at 32, so the ninth try is refused with 5 left. The video shows from 93 on, when
    // the next price is 8.
    for (const int left : {100, 99, 97, 93, 85, 69, 37, 5, 5}) {
        test.tap(refresh->getWorldPosition());
        test.tap(refresh->getWorldPosition()); // while the cards turn, nothing hears it
        test.wait(0.7f);
        EXPECT_EQ(test.player->getCoin(), left);
        EXPECT_EQ(video->isShown(), left <= 93);
    }
    EXPECT_EQ(test.countSounds("刷新法术卡.mp3"), 8);

    // Two taps on the video bring one more refresh, from 8 to 9, and leave the price at 32.
    for (int i = 0; i < 2; ++i) {
        test.tap(video->getWorldPosition());
        test.wait(0.7f);
    }
    EXPECT_EQ(test.countSounds("刷新法术卡.mp3"), 9);
    EXPECT_EQ(test.find<SkillSelectorBoard02>()->getRefreshPrice(), 32);
    EXPECT_EQ(findAll<ShopSkillLogo2>(test.page).size(), 3u);
}

TEST(SkillPage, AVideoThatAppearsLateRedrawsWhatIsExplainedButNothingAfterATake)
{
    for (const bool takes : {false, true}) {
        BookStage test;
        // Exactly 1 + 2 + 4 coins, enough for three refreshes; the next price of 8 brings the
        // video button.
        test.player->addCoin(7);
        test.open();
        for (int refresh = 0; refresh < 3; ++refresh)
            test.press("刷新", 0.7f);
        TestData::s_noAD = false;
        // The Java side accepts the video but reports nothing by itself; the test sends the
        // reports further down.
        test.silent().java.onCall = [](const SilentJava::Call& call, java::Argument*) {
            return call.method == "showVideo";
        };
        test.tap(test.find<QzVideoButton>()->getWorldPosition());
        // After this long silence the page listens to touches again, which the take or tap below
        // needs.
        test.wait(11);
        if (takes)
            test.take(test.offer(1));
        else
            test.tap(test.offer(1)->getWorldPosition());

        AndroidIntermediary::getInstance()->videoADShowSuccessCallback();
        test.wait(6);
        AndroidIntermediary::getInstance()->videoADFinishCallback();
        test.wait(0.7f);
        // The late reward draws three new cards while an offer is merely selected. After a take it
        // must not, so the hidden card is all that is found and no fourth refresh sounds.
        EXPECT_EQ(findAll<ShopSkillLogo2>(test.page).size(), takes ? 1u : 3u); // the taken one lies hidden
        EXPECT_EQ(test.countSounds("刷新法术卡.mp3"), takes ? 3 : 4);
        EXPECT_TRUE(test.find<QzVideoButton>()->isShown());
    }
}

TEST(SkillPage, CardsMoveAndSwapOnOpenSlotsWhichCoinsUnlock)
{
    BookStage test;
    test.hold({{fireMissile, 1}, {iceOrb, 2}});
    test.player->setLevel(6);
    test.player->addCoin(40);
    test.open();
    const auto slot = [&](int index) { return test.page->getPointWithPointInfo({true, index}); };
    // Pins one slot to real numbers, (753, 1399), since the checks below compare cards with slots
    // that the page itself works out.
    EXPECT_AT(slot(6), 621 + 132, 1104 + 380 - 85);

    // Each row starts from where the last one ended. Fire goes from 0 to 1 and swaps with ice,
    // then to the empty 4 from 250.9 above it. At 251 it is out of reach of slot 5, and slot 6 is
    // still locked at level 6, so it returns to 4 both times. Hence two sounds.
    const struct {
        Vec2 to;
        int fire, ice;
    } drops[] = {
        {slot(1), 1, 0},
        {slot(4) + Vec2(0, 250.9f), 4, 0},
        {slot(5) + Vec2(0, 251), 4, 0},
        {slot(6), 4, 0},
    };
    for (const auto& drop : drops) {
        test.dragCard(fireMissile, drop.to);
        EXPECT_EQ(test.slotOf(fireMissile), drop.fire);
        EXPECT_EQ(test.slotOf(iceOrb), drop.ice);
        EXPECT_EQ(test.card(fireMissile)->getPosition(), slot(drop.fire));
        EXPECT_EQ(test.card(iceOrb)->getPosition(), slot(drop.ice));
    }
    EXPECT_EQ(test.countSounds("法术卡放置到书上.mp3"), 2);

    test.tap(slot(6) - Vec2(0, 40)); // 32 coins
    test.tap(slot(7) - Vec2(0, 40)); // 40
    // The first tap pays 32 of 40 coins and opens slot 6. The 8 left do not pay for the next slot,
    // so the level stays at 7.
    EXPECT_EQ(test.player->getLevel(), 7);
    EXPECT_EQ(test.player->getCoin(), 8);
    test.dragCard(fireMissile, slot(6));
    EXPECT_EQ(test.slotOf(fireMissile), 6);
}

TEST(SkillPage, ThreeLikeCardsMergeAndTheResultMergesOn)
{
    BookStage test;
    test.hold({{iceOrb, 2}, {iceOrb, 1}, {iceOrb, 2}, {iceOrb, 1}, {fireOrb, 3}, {fireOrb, 3}, {fireOrb, 3}});
    test.open();
    // The third iceOrb of rank 1 makes one of rank 2, which is the third of its rank and makes one
    // of rank 3. The three fireOrbs of rank 3 stay apart, so eight cards become four.
    test.page->createNewSkill(make<SkillInfo>(iceOrb, 1));
    test.wait(1);
    EXPECT_THAT(test.player->getBagSkillTypesWithRank(3), testing::ElementsAre(iceOrb, fireOrb, fireOrb, fireOrb));
    EXPECT_EQ(test.player->getBagSkillTypes().size(), 4u);
    EXPECT_EQ(test.slotOf(iceOrb), 0);
}

TEST(SkillPage, AFingerOnACardWhileThePageClosesLeavesOtherCardsAlive)
{
    BookStage test;
    test.hold({{iceOrb, 1}});
    test.open();
    // The finger stays down on the card while the button closes the page under it.
    test.TestStage::press(test.card(iceOrb)->getWorldPosition(), 1);
    test.press("放弃");
    EXPECT_EQ(test.completions, 1);

    test.open();
    // On the new page a card must still answer a tap. The back key then closes the details alone,
    // so completions stays at 1.
    test.tap(test.card(iceOrb)->getWorldPosition());
    EXPECT_TRUE(test.find<SkillDetailsLayer>());
    test.pressBack();
    EXPECT_FALSE(test.find<SkillDetailsLayer>());
    EXPECT_EQ(test.completions, 1);
}

TEST(SkillPage, ACardThatIsTakenCountsForCombos)
{
    BookStage test;
    test.hold({{fireOrb, 1}});
    test.open();
    const ShopSkillLogo2* second = test.offerOfHeld(false);
    // Offers are drawn by chance, so this one is given the ring strategy by hand, before the take
    // that counts it. One ring card is no combo yet; the second makes it.
    ResConfigSer::getInstance()->getSkillConfig(second->getSkillType())->strategies = {StrategyType::ring};
    EXPECT_FALSE(PlayerSkillComboMgr::getInstance()->hasCombo(StrategyType::ring));
    test.take(second);
    EXPECT_TRUE(PlayerSkillComboMgr::getInstance()->hasCombo(StrategyType::ring));
}

TEST(SkillPage, TagsFollowTheCombosAndKeepTheirPlacesThroughQuickChanges)
{
    BookStage test;
    test.hold({{fireOrb, 1}, {iceOrb, 1}});
    test.open();
    const AttributeTagNode* tags = test.find<AttributeTagNode>();
    // The same node is followed to the end: it changes its rank while the combo lasts and is not
    // replaced.
    const AttributeTagSprite* orbs = tags->getAttributeTagSprite(StrategyType::ring);
    EXPECT_AT(orbs->getPosition(), -450, 0);
    EXPECT_EQ(test.countSounds("触发同元素连携.mp3"), 0);

    test.page->createNewSkill(make<SkillInfo>(poisonOrb, 1));
    test.page->onSkillChanged();
    test.wait(0.35f); // it has sunk, and begins to rise
    EXPECT_EQ(orbs->getBuffRank(), 2);
    // This change comes while the tag is still moving. It must fall back to rank 1 and end at its
    // first place, not where the interrupted movement had it.
    test.discard(poisonOrb);
    test.wait(1);
    EXPECT_EQ(orbs->getBuffRank(), 1);
    EXPECT_AT(orbs->getPosition(), -450, 0);

    test.tap(orbs->getWorldPosition());
    EXPECT_TRUE(test.find<AttributeBuffDetailBoard>());
    test.pressBack();
    // A single orb is left, which makes no combo, so the tag goes.
    test.discard(iceOrb);
    EXPECT_THAT(findAll<AttributeTagSprite>(test.page), testing::IsEmpty());
}

TEST(SkillPage, TheSeventhTagBeginsASecondRow)
{
    BookStage test;
    test.open();
    for (const int type : {0, 1, 10, 14, 25, 23, 35, 31}) // four elements and four kinds, each of them twice
        test.page->createNewSkill(make<SkillInfo>(SkillType(type), 1));
    test.page->onSkillChanged();
    test.wait(1);
    // Sorted by height and then by x, and equal places fall together. Eight entries mean that no
    // tag covers another, and the last one is the rightmost of the upper row: from -450 in steps
    // of 150, the eighth tag stands second there, at -300.
    std::set<std::pair<float, float>> places;
    for (const AttributeTagSprite* tag : findAll<AttributeTagSprite>(test.page))
        places.insert({tag->getY(), tag->getX()});
    ASSERT_EQ(places.size(), 8u);
    EXPECT_EQ(*places.rbegin(), std::pair(130.f, -300.f));
}

TEST(ChallengeSkills, ThreeOfNineArePickedAndAVideoRedrawsOnlyTheOthers)
{
    BookStage test;
    test.game->setGameType(GameType::dayChallenge);
    auto* page = make<DayChallengeSkillLayer>();
    page->setOnSkillConfigCompleteFunc([&] { ++test.completions; });
    page->runEnter();
    const std::vector<DCSkillSelectorItem*> items = findAll<DCSkillSelectorItem>(page);
    ASSERT_EQ(items.size(), 9u);
    // Weak references tell which items outlive the redraw; the plain pointers in items cannot.
    const std::vector<Weak<Node>> firstDraw(items.begin(), items.end());

    // Picks 5, 0 and 1, is refused 8 with a sound, lets go of 0 and picks 7. That leaves 1, 5 and
    // 7.
    for (const int index : {5, 0, 1, 8, 0, 7}) // the fourth is refused, the fifth undoes the second
        test.tap(items[index]->getWorldPosition());
    EXPECT_EQ(test.countSounds("无效点击.mp3"), 1);
    test.press("刷新", 0.8f);
    for (int index = 0; index < 9; ++index)
        EXPECT_EQ(bool(firstDraw[index].get()), index == 1 || index == 5 || index == 7) << index;
    EXPECT_EQ(findAll<DCSkillSelectorItem>(page).size(), 9u);

    std::vector<SkillType> picked;
    // Only these three pointers may still be used after the redraw. The bag must list them in the
    // order of the board, not in that of the taps.
    for (const int index : {1, 5, 7})
        picked.push_back(items[index]->getSkillLogo()->getSkillType());
    test.press("确定");
    EXPECT_EQ(test.player->getBagSkillTypesWithRank(3), picked);
    EXPECT_EQ(test.completions, 1);
}

} // namespace
