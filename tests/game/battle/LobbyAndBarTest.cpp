/*
 * Walks the mage through the lobby and the bar on a simulated stage, taps buttons, then reads
 * scene nodes and player data to judge the result. Stored settings, records and run values are put
 * in place before the room is entered or built, because the room takes them up as it is made.
 * Pointers found in a scene, such as the shop or a door, belong to that room and are looked up
 * again after the next entry.
 */
#include "Classes/Game/Game/Artifact/ArtifactItemSprite.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardBar.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Dialog/WatchVideoToGetGameCoin.h"
#include "Classes/Game/Game/GameNode/Map/LobbyDoor.h"
#include "Classes/Game/Game/GameNode/Map/PassDoor.h"
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Game/Game/Helper/GameTriggerAnimatiton.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBar.h"
#include "Classes/Game/Room/GameLayerLobby.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/StoredRecord.h"
#include "Classes/Service/Tables/MapInfoSer.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "engine/node/Layer.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Sprite.h"
#include "engine/widget/Button.h"
#include "tests/support/BattleStage.h"
#include <algorithm>
#include <gtest/gtest.h>

namespace {

constexpr int lobbyId = CommonGuankiaID::s_lobbyGuankiaID;
constexpr int barId = CommonGuankiaID::s_bonfireGuankiaID;

void setRunValue(PDType type, float value) { PlayerDataRe::getInstance()->setBasePDTypeValue(type, value); }

TEST(Lobby, TheLiftOpensHalfWayUpAndTakesTheMageToTheFirstRoom)
{
    for (const Size window : {Size(90, 160), Size(90, 210), Size(120, 160)}) {
        BattleStage test({.window = window});
        test.enter(lobbyId);
        const LobbyDoor* lift = test.find<GameLayerLobby>()->getLift();
        test.steer(0);
        test.wait(1);
        EXPECT_NEAR(test.mage()->getX(), stage::size().width / 2 + 232 - 45, 5) << "the way in is narrow";
        ASSERT_TRUE(test.walkTo(Vec2(stage::size().width / 2, 1100)));
        EXPECT_FALSE(lift->isOpen());
        // The lift opens somewhere between heights 1100 and 1450, so both stops are needed to show
        // it shut from afar and open from near.
        ASSERT_TRUE(test.walkTo(Vec2(stage::size().width / 2, 1450)));
        EXPECT_TRUE(lift->isOpen());
        test.steer(pi / 2);
        EXPECT_TRUE(test.until([&] { return test.battle(); }, 2));
        EXPECT_EQ(test.room.index, 0);
        EXPECT_EQ(test.log(), "");
    }
}

TEST(Lobby, ShowsTheGuideOrATipOrTheOwl)
{
    BattleStage test;
    const auto shows = [&](const char* picture) {
        return std::ranges::count(findAll<Sprite>(test.scene()), pictures::get(picture), &Sprite::getFrame) > 0;
    };
    // The limit lies between 19 and 20: a best room of 19 gives a tip, 20 gives the owl, and a
    // guided player gets the guide even at 20. The guided case has to stay last, because
    // beNovice(true) is not undone and the cases share one stage.
    const struct {
        bool guided;
        int bestRoom;
        bool guide, tip, owl;
    } cases[] = {{false, 19, false, true, false}, {false, 20, false, false, true}, {true, 20, true, false, false}};
    for (const auto& [guided, bestRoom, guide, tip, owl] : cases) {
        if (guided)
            test.beNovice(true);
        LocalDataSer::getInstance()->setValue(LocalDataType::bestNormalRoom, bestRoom);
        test.build(lobbyId);
        EXPECT_EQ(shows("game_guide_1.png"), guide);
        // The bool compares as 0 or 1, so a tip must appear exactly once.
        EXPECT_EQ(std::ranges::count(findAll<NineSlice>(test.scene()), pictures::get("lobby_tips_text_bg.png"),
                                     &NineSlice::getFrame),
                  tip);
        EXPECT_EQ(test.find<GameTriggerAnimatiton>() != nullptr, owl);
    }
}

TEST(Bar, StandsInTheCloudsOfItsMap)
{
    BattleStage test({.window = {90, 120}}); // a tablet's, which shows what lies beside the floor
    test.build(barId);
    const Color3B sky = MapInfoSer::getMapInfo(test.room.mapId)->backgroundColor;
    const auto isSky = [&](const ColorLayer* layer, Vec2 point) {
        return layer->getColor() == sky && Rect({}, layer->getSize()).contains(layer->toLocal(point));
    };
    const auto [width, height] = stage::size();
    for (const Vec2 point : {Vec2(10, 10), {width - 10, 10}, {10, height - 10}, {width - 10, height - 10}})
        EXPECT_TRUE(std::ranges::any_of(findAll<ColorLayer>(test.scene()),
                                        [&](const ColorLayer* layer) { return isSky(layer, point); }));

    const std::vector<Sprite*> drawn = findAll<Sprite>(test.scene());
    // Gives the index of the first sprite with that picture, or the list's length if there is
    // none. A lower index is read as drawn earlier, further back.
    const auto placeOf = [&](const char* picture) {
        return std::ranges::find(drawn, pictures::get(picture), &Sprite::getFrame) - drawn.begin();
    };
    EXPECT_LT(placeOf("map_cloud_1.png"), placeOf("bar_enter.png")) << "they drift behind the wall";
    EXPECT_LT(placeOf("bar_enter.png"), placeOf("map1_wall_clouds.png")) << "they hide its foot";
    // A missing picture would get the list's length, so this bound proves that the last one is
    // there and, through the two comparisons before it, the other two as well.
    EXPECT_LT(placeOf("map1_wall_clouds.png"), std::ssize(drawn));
}

TEST(Bar, TheOwlCanBeAskedUntilItHasPaid)
{
    BattleStage test({.settings = {{"dev.noAD", "1"}}});
    test.enter(barId);
    const Vec2 owl = test.find<GameTriggerAnimatiton>()->getPosition();
    const auto visit = [&] {
        test.walkTo(owl - Vec2(0, 60), 2);
        return test.until([&] { return test.find<WatchVideoToGetGameCoin>(); }, 3);
    };
    // He declines first, then accepts. The coin check at the head of the second pass shows that
    // declining paid nothing.
    for (const char* answer : {"下次吧", "收下"}) {
        ASSERT_TRUE(visit());
        EXPECT_EQ(test.player->getCoin(), 0);
        test.tapOn(LanguageService::getText(answer));
        test.wait(2);
        EXPECT_FALSE(test.find<WatchVideoToGetGameCoin>());
        // Either answer leaves him 300 to the left of the owl, so the next visit is a new
        // approach.
        EXPECT_EQ(test.mage()->getPosition(), owl - Vec2(300, 0));
    }
    EXPECT_GE(test.player->getCoin(), 10);
    EXPECT_FALSE(visit());

    NegativeArtifactSystem::getInstance()->getPlayerData()->setPlayerCanNotGetCoinForever(true);
    test.enter(barId);
    EXPECT_FALSE(test.find<GameTriggerAnimatiton>());
    EXPECT_EQ(test.find<BarBonusHeart>()->getX(), 621);
}

TEST(Bar, NothingIsSoldThatAPurchaseHasMadeUseless)
{
    using enum ArtifactType;
    BattleStage test;
    test.hold({{SkillType::attackUp, 2}});
    const std::array<ArtifactType, 3> offers[] = {
        {upgradeRandomSkill, dice2, hpUp1}, {lastCoins, coins, damageFromCoins}, // the third works on those that he has
    };
    for (const auto& [bought, useless, useful] : offers) {
        // The three types lie in card order. Both the record and the recover index must be set
        // before enter, which builds the shop from them.
        writeStoredRecord(getBarArtifactListDataKey(), std::array{3, int(bought), int(useless), int(useful), 0, 0});
        test.game->setRecoverGuankiaIndex(1); // the bar, room 2, then shows the stored offer
        test.player->addCoin(100);
        test.enter(barId);
        const GameLayerBar* bar = test.find<GameLayerBar>();
        const ArtifactSelectBoardBar* shop = test.find<ArtifactSelectBoardBar>();
        ASSERT_TRUE(test.find<GameTriggerAnimatiton>());
        ASSERT_TRUE(test.walkTo(bar->getTopGroundPoint(6, 3.2f)));
        test.walkTo(bar->getCounterArea().center(), 1);
        ASSERT_TRUE(test.until([&] { return shop->isVisible(); }, 3));

        // Makes sure of the card's type first, then counts any change in coins as a sale, so no
        // price has to be known here.
        const auto sells = [&](int card, ArtifactType type) {
            EXPECT_EQ(shop->getArtifactItems().at(card)->getArtifactType(), type);
            const int before = test.player->getCoin();
            test.tap(findAll<Button>(shop->getArtifactItems().at(card)).at(0)->getWorldPosition());
            test.wait(1.5f);
            return test.player->getCoin() != before;
        };
        // The cards close up after a sale. Of bought, useless, useful, the first sale leaves
        // useless at 0 and useful at 1, so useful is bought as card 1 and useless is then tried as
        // card 0.
        ASSERT_TRUE(sells(0, bought));
        EXPECT_TRUE(sells(1, useful));
        EXPECT_FALSE(sells(0, useless));
        test.pressBack();
        test.frames(2);
    }
    // Both passes found the owl on entry, so it was the second offer, with lastCoins, that sent it
    // away.
    EXPECT_FALSE(test.find<GameTriggerAnimatiton>()) << "he has had his last coins";
    test.enter(barId);
    EXPECT_FALSE(test.find<GameTriggerAnimatiton>());
}

TEST(Bar, ArtifactsPayAtTheDoorAndTheHeartHealsAQuarterOrRaisesTheMaximum)
{
    BattleStage test;
    test.hold({{SkillType::attackUp, 1}});
    setRunValue(PDTypeBarCoin, 7.9f);
    setRunValue(PDTypeBarUpgradeSkill, 1);
    test.enter(barId);
    // The fraction is dropped: 7.9 pays 7 coins.
    EXPECT_EQ(test.player->getCoin(), 7);
    EXPECT_EQ(test.player->getBagSkillInfo(SkillType::attackUp)->rank, 2);
    // He is at full health, so the heart raises the maximum by 50, from 400 to 450.
    ASSERT_TRUE(test.walkTo(test.find<BarBonusHeart>()->getPosition()));
    EXPECT_EQ(_getBaseHPCount(), 450);
    EXPECT_EQ(test.statistics.getBarBaseHpUpValue(), 50);

    setRunValue(PDTypeBarRecoverHP, 30);
    test.player->resetDataOnNewGuankia();
    // 450 less 400 leaves 50, and the 30 restored on entry make the 80 checked below.
    test.player->subCurrentHP(400);
    test.root->gotoGame();
    test.waitUntilReady();
    EXPECT_EQ(_getCurrentHPCount(), 80);
    ASSERT_TRUE(test.walkTo(test.find<BarBonusHeart>()->getPosition()));
    // A quarter of 450 is 112.5, which rounds up to 113.
    EXPECT_EQ(_getCurrentHPCount(), 80 + 113);
}

TEST(Bar, TheCounterCanBeVisitedAgainAndTheDoorsOpenForWhoWalksUp)
{
    BattleStage test;
    test.enter(barId);
    const GameLayerBar* bar = test.find<GameLayerBar>();
    const ArtifactSelectBoardBar* shop = test.find<ArtifactSelectBoardBar>();
    ASSERT_TRUE(test.walkTo(bar->getTopGroundPoint(6, 3.2f)));
    // The shop has to be hidden again at the start of the second pass, or waiting for it to show
    // would prove nothing.
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_FALSE(shop->isVisible());
        test.walkTo(bar->getCounterArea().center(), 1);
        ASSERT_TRUE(test.until([&] { return shop->isVisible(); }, 3));
        test.wait(1);
        test.pressBack();
        test.wait(2);
    }

    const PassDoor* door = bar->getPassDoorGroup()->getDoors().back();
    ASSERT_TRUE(test.walkTo(bar->getTopGroundPoint(5.5f, 4.5f)));
    ASSERT_TRUE(test.walkTo(bar->getTopGroundPoint(1, 4.5f)));
    EXPECT_FALSE(door->isOpen());
    // Entering the trigger area opens the door and leads from room 2 to 3. The change of room may
    // cut the walk short, so its result is not checked and door is not read again.
    test.walkTo(door->getTriggerArea().center(), 3);
    EXPECT_TRUE(test.until([&] { return test.room.index == 3; }, 2));
    EXPECT_EQ(test.log(), "");
}

} // namespace
