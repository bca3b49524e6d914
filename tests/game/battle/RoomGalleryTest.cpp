// Draws the boards and effects of a room with the shipped pictures and fonts. To look at them, name a folder:
//   GALLERY_FOLDER=shots build/test/game_tests --gtest_filter='RoomGallery*'
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Effect/Banner/ArtifactGainEffect.h"
#include "Classes/Game/Game/Effect/Banner/GameBannerWarnEffect.h"
#include "Classes/Game/Game/Effect/Banner/NewNegaArtifactEffect.h"
#include "Classes/Game/Game/Effect/DisappearTenEffect.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Effect/Hit/BulletBlastMgr.h"
#include "Classes/Game/Game/Effect/Hit/EnemyDeadEffect.h"
#include "Classes/Game/Game/Effect/Hit/EnemyHurtEffect.h"
#include "Classes/Game/Game/Effect/Hit/RetiredBlasts.h"
#include "Classes/Game/Game/Effect/HurtEnemyNumberEffect.h"
#include "Classes/Game/Game/Effect/SplashEffect.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Dialog/ContinueDialog.h"
#include "Classes/Game/Game/GameNode/Dialog/PassGuankiaSettlement.h"
#include "Classes/Game/Game/GameNode/Dialog/PauseLayer.h"
#include "Classes/Game/Game/GameNode/Dialog/QuitGameTipsDialog.h"
#include "Classes/Game/Game/GameNode/Dialog/WatchVideoToGetGameCoin.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Small/LobbyMissionTable.h"
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Game/Game/GameNode/Small/SmallTurntable.h"
#include "Classes/Game/Game/GameNode/Small/TreasureChest.h"
#include "Classes/Game/Game/GameNode/Turntable/LotteryTurntable.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Main/SearchPaths.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/data/Files.h"
#include "engine/text/Label.h"
#include "tests/support/BattleStage.h"
#include <algorithm>
#include <cstdlib>
#include <gtest/gtest.h>

namespace {

const char* const folder = std::getenv("GALLERY_FOLDER");
// Reads folder in its initializer, so it has to stay below it. Without a folder the size is zero
// and the same tests run without real graphics.
const Size phone = folder ? Size(540, 960) : Size::ZERO; // real graphics cost seconds, so only for who looks

// The picture is written only for who looks, but the search of the log runs in either case, so a
// missing file fails the test also without a folder.
void shoot(BattleStage& test, const std::string& name)
{
    if (folder)
        test.savePicture(std::string(folder) + '/' + name + ".png");
    EXPECT_EQ(test.log().find("is missing"), std::string::npos) << name << ": " << test.log();
}

// Of the letters, without the air above and below them.
Rect boxOf(const Label* label)
{
    // A fifth of the line height is cut off at the top and at the bottom. With a line height of 40
    // that is 8 units each, so lines set closely above one another do not count as overlapping.
    const float air = label->getLineHeight() * 0.2f;
    // Two opposite corners are carried into the world, which takes scaling into account but
    // describes the box rightly only for a label that is not turned. The caller leaves turned
    // labels out.
    const Vec2 low = label->toWorld({0, air});
    const Vec2 high = label->toWorld({label->getWidth(), label->getHeight() - air});
    return {low, {high.x - low.x, high.y - low.y}};
}

// Each upright label that shows must lie inside the window and touch none of the labels before it.
// Comparing with earlier ones alone is enough to test each pair once.
void expectTextsInPlace(Node* board, const std::string& name)
{
    const Rect window = {{}, stage::size()};
    std::vector<const Label*> others;
    for (const Label* label : findAll<Label>(board)) {
        // The b of the world matrix is not zero as soon as a label is turned, also when the turn
        // comes from a parent.
        if (!label->isShown() || label->getWorldMatrix().b != 0) // the prizes of a wheel lie at a slant
            continue;
        const Rect box = boxOf(label);
        // Box and window both have upright sides, so if two opposite corners are inside, the whole
        // box is.
        EXPECT_TRUE(window.contains(box.origin) && window.contains(box.origin + box.size))
            << name << ": " << label->getText();
        for (const Label* other : others)
            EXPECT_FALSE(box.overlaps(boxOf(other))) << name << ": " << label->getText() << " on " << other->getText();
        others.push_back(label);
    }
    // A board on which no label was found would pass the checks above without being tested at all.
    EXPECT_FALSE(others.empty()) << name;
}

// Picks the artifact with the longest description, the hardest one to fit on a board. Among equals
// the first wins, and the table must not be empty.
ArtifactType wordiestArtifact()
{
    const ResConfigSer* tables = ResConfigSer::getInstance();
    return std::ranges::max(tables->getAllArtifactTypes(), {},
                            [&](ArtifactType type) { return tables->getArtifactConfig(type)->description.size(); });
}

// The same choice among the curses, measured on the description for the argument 1.
int wordiestCurse()
{
    const NegativeArtifactConfigMgr* curses = NegativeArtifactSystem::getInstance()->getConfigMgr();
    return std::ranges::max(curses->getAllNegaArtiIDs(), {},
                            [&](int id) { return curses->getNegativeArtifactConfig(id)->getDescription(1).size(); });
}

// For boards that are made without arguments and opened by show. What show returns is dropped,
// since the caller needs the board itself, to search its labels and to remove it.
template <class T, class... Args>
Node* shown(Args... args)
{
    T* board = make<T>();
    board->show(args...);
    return board;
}

// Gives a value to each reason for coins that depends on the player's data. The rest comes from
// showBoards: the elite room, the two elite kills and the streak. The values are set at each call,
// so the board does not depend on what was shown before.
Node* showRewards()
{
    for (const PDType type : {PDTypeFullHPPassReward, PDTypeEliteKillCoin, PDTypeCoinInterest, PDTypeGemstoneCoin})
        PlayerDataRe::getInstance()->setProgressPDTypeValue(type, type == PDTypeEliteKillCoin ? 10 : 1);
    PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeRuneToCoin, 1);
    current::roomData()->setNumberOfRunesLeft(1);
    return shown<PassGuankiaSettlement>();
}

Node* showCurse()
{
    auto* panel = make<NewNegaArtifactEffect>();
    panel->showWithNID(wordiestCurse(), current::room());
    return panel;
}

// The banners differ only in the method that opens them, so it is passed as a pointer to a member.
// The empty function means that nobody waits for the end of the banner.
Node* showBanner(void (GameBannerWarnEffect::*occasion)(Function<void()>))
{
    auto* banner = make<GameBannerWarnEffect>();
    (banner->*occasion)({});
    return banner;
}

// One row for each board. The name becomes the first part of the title, and show returns the root
// that is searched for labels and afterwards removed.
const struct Board {
    const char* name;
    float seconds; // until all of it is there
    // A plain function pointer, so a lambda must capture nothing and return exactly Node*. Where
    // runEnter gives a pointer to a derived class, the lambda therefore names its return type.
    Node* (*show)();
} boards[] = {
    {"reward", 5.6f, showRewards},
    {"gain", 0, [] { return shown<ArtifactGainEffect>(wordiestArtifact(), ArtifactGainEffect::GAIN); }},
    {"unlock", 0, [] { return shown<ArtifactGainEffect>(wordiestArtifact(), ArtifactGainEffect::UNLOCK); }},
    {"curse", 0.5f, showCurse},
    {"lobby", 0.9f, [] { return showBanner(&GameBannerWarnEffect::showLobby); }},
    {"floor", 0.9f, [] { return showBanner(&GameBannerWarnEffect::showNewScene); }},
    {"boss", 0.9f, [] { return showBanner(&GameBannerWarnEffect::showBossWarn); }},
    {"wheel", 0, []() -> Node* { return LotteryTurntable::create(TurntableType::normal)->runEnter(); }},
    {"devil", 0, []() -> Node* { return LotteryTurntable::create(TurntableType::devil)->runEnter(); }},
    {"owl", 0, []() -> Node* { return make<WatchVideoToGetGameCoin>()->runEnter(); }},
    {"revive", 0, [] { return shown<ContinueDialog>(nullptr, nullptr); }},
    {"quit", 0, [] { return shown<QuitGameTipsDialog>(); }},
    {"pause", 0, []() -> Node* { return make<PauseLayer>()->runEnter(); }},
};

void showBoards(Size window, std::span<const LanguageInfo> languages)
{
    // One stage serves all languages and boards. Starting a stage for each picture would repeat
    // the costly part.
    BattleStage test({.picture = window});
    test.hold({{SkillType(1), 1}, {SkillType(12), 2}, {SkillType(23), 3}});
    // Takes rows 0, 3, 6 and so on up to 30, so the table needs at least 31 artifacts; at would
    // throw for a shorter one. Eleven is also one more than the pause page shows without
    // scrolling.
    for (int i = 0; i < 11; ++i)
        test.grant({ResConfigSer::getInstance()->getAllArtifactTypes().at(3 * i)});
    test.enter({.type = GuankiaType::elite});
    // Changed after the room has been entered, so the banner names this boss while the room stays
    // an elite one for the reward board.
    test.room.id = GuankiaInfoSer::getInstance()->getRandGuankiaIDWithBossID(102); // the boss with the longest name
    // A streak of two digits makes its line on the reward board wider than a short one would.
    test.player->setNoDamageStreak(12);
    test.statistics.setGuankiaKillEliteEnemyCount(2);

    for (const LanguageInfo& language : languages) {
        // The language, the notice of its change and the search paths have to be in place before a
        // board is built, because a board picks up its texts and pictures then.
        LanguageService::getInstance()->setCurrentLanguageType(language.type);
        LanguageService::getInstance()->onLanguageChanged();
        files::setSearchPaths(getSearchPaths(language.type));
        for (const auto& [name, seconds, show] : boards) {
            // The height is part of the title because the windows share the width of 540. The
            // pause page on the tall screen is called pause_1260_ and then the code of the
            // language; without a folder the first test has 0 there.
            const std::string title =
                std::string(name) + '_' + std::to_string(int(window.height)) + '_' + language.code;
            test.player->addCoin(5);
            Node* board = show();
            test.wait(seconds);
            // Checked after the wait, when the moving parts have arrived, and before the board is
            // removed. The texts of the room behind it are not searched.
            expectTextsInPlace(board, title);
            shoot(test, title);
            // Otherwise the next board would be drawn together with this one, and its picture
            // would show both.
            board->removeSelf();
        }
    }
}

TEST(RoomGallery, BoardsInEveryLanguage) { showBoards(phone, LanguageInfoManager::getLanguageInfos()); }

TEST(RoomGallery, BoardsOnOtherScreens)
{
    // One screen taller and one shorter than 540 by 960, each in French alone. These sizes do not
    // depend on the folder, so real windows are drawn here even if nobody looks.
    for (const Size window : {Size(540, 1260), Size(540, 720)})
        showBoards(window, {&LanguageInfoManager::getLanguageInfoWithType(LanguageType::french), 1});
}

TEST(RoomGallery, EffectsOfAFight)
{
    BattleStage test({.picture = phone});
    test.holdFire();
    test.enter();
    // With 1000 points this dummy outlives the 400 taken below, so its numbers and status text
    // have somebody to belong to.
    BaseEnemy* hit = test.spawnDummy({3, 2}, 1000);
    BaseEnemy* killed = test.spawnDummy({3, 8});
    test.frames(2);

    hit->subHp(400);
    hit->getHurtEnemyNumberEffect()->showCritEffect(400);
    hit->getHurtEnemyNumberEffect()->showStatusText(12, {120, 255, 60});
    EnemyHurtEffect::show(hit, 0);
    // The effect is called directly and does not kill the dummy. It is hidden by hand in the next
    // line, or it would stand in the middle of its own death.
    EnemyDeadEffect::show(killed);
    killed->setVisible(false);
    make<BombBlastNew>()->show(test.pointOf({8, 2}), 200, SkillAttribute::fire);
    make<DisappearTenEffect>()->show({255, 60, 60}, test.pointOf({6, 5}), 4, 2);
    make<BulletBlastEffect03>()->show({255, 200, 0}, true)->addSelfToMap(test.pointOf({5, 5}));
    // Each add returns the line, so its two end points can be set in the same statement. Both
    // kinds get the same z.
    current::mapParent()
        ->add(make<HintLine>(HintLine::AIM), {.z = 20})
        ->setLineInfo(test.pointOf({1, 0}), test.pointOf({2, 4}));
    current::mapParent()
        ->add(make<HintLine>(HintLine::RED), {.z = 20})
        ->setLineInfo(test.pointOf({0, 7}), test.pointOf({1, 10}));
    GameEffectHelper::showGroundCrack(test.pointOf({8, 8}));
    GameEffectHelper::createDust(test.pointOf({10, 5}), 120);
    GameEffectHelper::showCommonAttributeBlastMist(test.pointOf({5, 1}), SkillAttribute::ice, pi / 2);
    GameEffectHelper::showCommonAttributeBlastParticle(test.pointOf({6, 9}), SkillAttribute::poison);
    GameEffectHelper::showThunderBallBlast(test.pointOf({3, 5}));
    GameEffectHelper::createBodyLightingOnCharacter(test.mage(), 1);
    GameEffectHelper::showPlayerAddHPHint(20, true);
    // The effects are started in the same frame and photographed after 8, 16 and 24 frames, to
    // catch the short ones as well as those that grow slowly.
    for (const char* name : {"fight_1", "fight_2", "fight_3"}) {
        test.frames(8);
        shoot(test, name);
    }
}

TEST(RoomGallery, Props)
{
    BattleStage test({.picture = phone});
    test.enter();
    make<LobbyMissionTable>()->show(test.pointOf({9, 5}), {}, {});
    make<TreasureChest>()->show(false, test.pointOf({6, 2}), {}, {});
    make<TreasureChest>()->show(true, test.pointOf({6, 8}), {}, {});
    make<GamePassSkillCard>()->show(test.pointOf({6, 5}), {});
    make<BarBonusHeart>()->show(100, 50, test.pointOf({3, 2}));
    make<BonusHeart>()->show(100, test.pointOf({3, 5}), 1);
    current::mapParent()->addChildWithPoint(make<BloodBottle>(), test.pointOf({3, 8}));
    // The first pair is spelled out because the list takes its type from it; the second then needs
    // only braces. The two wheels stand in row 9, in columns 1 and 9.
    for (const auto& [type, column] : {std::pair{TurntableType::normal, 1}, {TurntableType::devil, 9}})
        current::mapParent()
            ->addChildWithPoint(make<SmallTurntable>(type, nullptr, nullptr), test.pointOf({9, column}))
            ->runAppearAction();
    test.wait(1.5f);
    shoot(test, "props");
    // The mage is put 80 units below the chest in column 8, near enough to set it off, and the
    // second picture is taken while it responds.
    test.mage()->setPosition(test.pointOf({6, 8}) - Vec2(0, 80));
    test.wait(0.4f);
    shoot(test, "props_chest");
}

TEST(RoomGallery, FromABossToItsReward)
{
    BattleStage test({.picture = phone});
    test.makeMageTough();
    test.enter({.type = GuankiaType::boss, .enemies = {{6, 5, 0, 12}}});
    test.wait(3);
    shoot(test, "boss_fight");
    test.clearRoom();
    // The two waits add up: the pictures are taken 0.7 and 2.9 seconds after the room was cleared.
    test.wait(0.7f);
    shoot(test, "boss_cleared");
    test.wait(2.2f);
    shoot(test, "boss_coins");

    // The first spin is free, but the wheel that stands still afterwards asks for coins. With
    // these the player can afford the next one.
    test.player->addCoin(100);
    LotteryTurntable::create(TurntableType::normal)->runEnter()->setZ(1);
    // This test sets no language, so the caption is looked up through the service and not written
    // out.
    test.tapOn(LanguageService::getText("开始"));
    test.wait(4.5f);
    shoot(test, "wheel_prize");
    test.wait(1);
    // The texts are checked a second after the picture of the prize, when its announcement no
    // longer covers the wheel.
    expectTextsInPlace(test.find<LotteryTurntable>(), "wheel_again");
    shoot(test, "wheel_again");
}

TEST(RoomGallery, RetiredEffects)
{
    constexpr Color3B orange = {255, 140, 30};
    BattleStage test({.picture = phone});
    test.enter();
    test.place({2, 5});
    // Counted before the first effect. The last check compares with it, so an effect that fails to
    // remove itself is found whichever class it has.
    const std::size_t nodesBefore = findAll<BaseGameEffect>(test.scene()).size();
    // Puts the effect on the map with one second to live and returns it with its own type, so a
    // show that belongs to a derived class can follow directly.
    const auto at = [&]<class T>(T* effect, int row, int column) {
        effect->addSelfToMapAndRomoveWithDelay(1, test.pointOf({row, column}));
        return effect;
    };

    auto* bomb = make<BombBlast>();
    // The radius asked for must come back unchanged as the end of the blast, here 300.
    EXPECT_EQ(bomb->show(300, SkillAttribute::ice).endRadius, 300);
    bomb->showVagueCircle();
    bomb->showMist();
    bomb->showBlastFragment(0.5f, 280);
    at(make<BulletBlastEffect>(), 7, 1)->show(orange);
    at(make<BulletBlastEffect02>(), 7, 3)->show(orange);
    // Both values of the flag are drawn side by side, in columns 5 and 6, because they choose
    // between two ways of showing the blast.
    at(make<BulletBlastEffect03>(), 7, 5)->showBlastAnim(true);
    at(make<BulletBlastEffect03>(), 7, 6)->showBlastAnim(false);
    at(make<SplashEffect>(orange), 7, 8);
    make<FireBlastEffect>()->show(test.pointOf({10, 2}));
    GameEffectHelper::showPlayerHitGlowEffect(test.pointOf({5, 1}));
    auto* circles = make<ExplosiveCircle>();
    circles->show(
        20, 0.2f, [=] { return orange; }, test.pointOf({11, 8}));
    // One child for each of the 20 circles that were asked for, already there when show returns.
    EXPECT_EQ(circles->getChildren().size(), 20);
    for (const char* name : {"retired_1", "retired_2"}) {
        test.frames(6);
        shoot(test, name);
    }
    // Far longer than the one second given to the effects above, so those with times of their own
    // must be over as well.
    test.wait(5);
    EXPECT_EQ(findAll<BaseGameEffect>(test.scene()).size(), nodesBefore);
}

} // namespace
