/*
 * Plays rooms from their start through fight, pause, hurt, death and drops to the doors, the saved
 * run and the results. The tests steer the mage and move time on with wait, frames and until,
 * often checking just before and just after a limit. Run values are set directly through
 * setRunValue once the stage exists and before the room is built, so no artifact is needed for
 * them. Where two fights must be equal, describeFight turns what is visible into numbers that are
 * compared exactly.
 */
#include "Classes/Game/Game/Artifact/ArtifactItemSprite.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Dialog/ContinueDialog.h"
#include "Classes/Game/Game/GameNode/Dialog/PassGuankiaSettlement.h"
#include "Classes/Game/Game/GameNode/Dialog/PauseLayer.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/PassDoor.h"
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Game/Game/GameNode/Small/SmallTurntable.h"
#include "Classes/Game/Game/GameNode/Small/TreasureChest.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/PlayerRankManager.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/node/Events.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>

namespace {

// Enemy ids, as they stand last in a TestRoom's enemy entries and first in a call of spawn. A
// killed goldMacaron counts as an elite, a macaron does not.
constexpr int cherry = 10, pudding = 12, macaron = 40, goldMacaron = 41;
constexpr auto killed = BaseEnemy::DeadType::killed;

// Shooters, a spinner of gears, a splitter, and thorns that come and go.
const TestRoom busyRoom = {
    .chapter = 3,
    .index = 6,
    .obstacles = {{4, 3, 0, 1}, {5, 7, 2, 1}, {0, 6, 3, 1}},
    .enemies = {{7, 2, 0, goldMacaron}, {7, 8, 0, 21}, {9, 5, 0, 81}, {11, 3, 0, 1000}, {6, 5, 0, 71}}};

// Replaces the base value instead of adding to it.
void setRunValue(PDType type, float value) { PlayerDataRe::getInstance()->setBasePDTypeValue(type, value); }
int hp() { return _getCurrentHPCount(); }
// Looks at the first door alone, so the room must have one.
bool doorsAreOpen() { return current::mageRoom()->getPassDoorGroup()->getDoors()[0]->isOpen(); }

// Fills the room with orbs, missiles and bouncing arrows, so that the tests on replay, pause and
// leaving have much in motion.
void holdBusySkills(BattleStage& test)
{
    test.player->setLevel(5);
    test.hold({{SkillType::fireMissile, 2},
               {SkillType::iceOrb, 2},
               {SkillType::wallBounce, 1},
               {SkillType::fireballSpell, 1},
               {SkillType::poisonMissile, 1}});
}

// All that can be seen of the fight.
std::vector<float> describeFight()
{
    // HP, armour and the enemies' HP come first, then four numbers for each shown node. One bullet
    // more or less changes the length, so two fights are equal only if the same things are on the
    // screen.
    std::vector<float> numbers = {float(hp()), float(_getCurrentArmorCount())};
    for (const BaseEnemy* enemy : current::room()->getEnemyies())
        numbers.push_back(float(enemy->getCurrentHP()));
    for (const Node* node : findAll<Node>(current::room()))
        if (node->isShown())
            numbers.insert(numbers.end(), {node->getX(), node->getY(), node->getRotation(), float(node->getOpacity())});
    return numbers;
}

// A round lasts one second: 0.3 s of walking and 0.7 s of standing. Its direction is 2.4 radians,
// about 137 degrees, further than the last, so the mage wanders about, yet in the same way at each
// call.
void dance(BattleStage& test, int rounds)
{
    for (int round = 0; round < rounds; ++round) {
        test.steer(float(round) * 2.4f);
        test.wait(0.3f);
        test.letGo();
        test.wait(0.7f);
    }
}

// Dead bullets can still hang in the scene for a while and are left out.
int countEnemyBullets(BattleStage& test)
{
    return int(
        std::ranges::count_if(findAll<EnemyBullet>(test.scene()), [](auto* bullet) { return !bullet->isDead(); }));
}

TEST(Battle, TheMageShootsTheRoomIsPassedAndHisDoorLeadsOn)
{
    BattleStage test;
    test.enter({.enemies = {{6, 5, 0, cherry}}, .doors = {GuankiaType::elite, GuankiaType::normal}});
    EXPECT_FALSE(test.savedRun->enableUseGameProgressData());
    ASSERT_TRUE(test.until([&] { return test.battle()->isEndBattle(); }, 30));
    EXPECT_EQ(test.statistics.getPassGuankiaCount(), 1);
    test.takeDrops();
    EXPECT_TRUE(doorsAreOpen());
    EXPECT_GT(test.player->getCoin(), 0);

    // Read back from storage, which proves that the coins picked up after the room was passed were
    // written as well.
    test.savedRun->loadGameProgress();
    EXPECT_EQ(test.savedRun->getGameProgressData().coins, test.player->getCoin()) << "the board's coins are saved too";
    // Column 11 lies below the second door, so the walk upwards must lead into the normal room and
    // not into the elite one.
    ASSERT_TRUE(test.walkTo(MapPos{11, 8}));
    test.steer(pi / 2);
    ASSERT_TRUE(test.until([&] { return test.room.index == 3; }, 3));
    EXPECT_EQ(test.room.type, GuankiaType::normal);
    test.waitUntilReady();
    EXPECT_TRUE(test.battle()->isBattling());
    EXPECT_EQ(test.log(), "");
}

TEST(Battle, TheSameSeedPlaysTheSameFight)
{
    const auto play = [](unsigned seed) {
        BattleStage test({.seed = seed});
        holdBusySkills(test);
        test.makeMageTough();
        test.enter(busyRoom);
        std::vector<std::vector<float>> film;
        // Three pictures, one after each three seconds, also catch a difference that has vanished
        // again by the end.
        for (int part = 0; part < 3; ++part) {
            dance(test, 3);
            film.push_back(describeFight());
        }
        return film;
    };
    const auto film = play(7);
    EXPECT_TRUE(play(7) == film);
    // A different seed must give a different fight, or the equality above would say nothing.
    EXPECT_FALSE(play(8) == film);
}

// Both runs pause and resume at the same point and differ just in the time between, 5 s or none.
// Whatever goes on during the pause shows up either right there or in the fight afterwards.
TEST(Battle, ThePauseHoldsEverythingAndTheFightGoesOnAsIfThereHadBeenNone)
{
    const auto play = [](bool pause) {
        BattleStage test;
        holdBusySkills(test);
        test.makeMageTough();
        test.enter(busyRoom);
        dance(test, 2);
        // Waits for a bullet in flight, so that the pause has something to hold.
        EXPECT_TRUE(test.until([&] { return countEnemyBullets(test) > 0; }, 10));
        const std::vector<float> before = describeFight();
        test.battle()->pauseRoom();
        test.wait(pause ? 5 : 0);
        EXPECT_TRUE(describeFight() == before);
        test.battle()->resumeRoom();
        dance(test, 4);
        return describeFight();
    };
    EXPECT_TRUE(play(true) == play(false));
}

TEST(Battle, ButtonBackKeyAndBackgroundOpenOnePauseAndTheStickIsLetGo)
{
    BattleStage test;
    test.enter();
    for (const auto& open : test.waysToPause()) {
        test.steer(pi / 2);
        test.frames(5);
        open();
        // The pause is already open here, and going to the background must not lay a second one
        // over it.
        events::send(GameEvent::ENTER_BACKGROUND);
        EXPECT_EQ(findAll<PauseLayer>(test.scene()).size(), 1u);
        const Vec2 point = test.mage()->getPosition();
        // The stick is let go while the game is paused. A direction kept from before would carry
        // the mage on after the resume and away from point.
        test.letGo();
        test.wait(0.5f);
        test.pressBack();
        test.wait(0.5f);
        EXPECT_TRUE(test.battle()->isAwake());
        EXPECT_EQ(test.mage()->getPosition(), point);
    }
    // Three ways to pause with 5 frames of walking each make 15 frames at 580 points a second: 145
    // points above the start at 67. No step was lost or added by the pauses.
    EXPECT_NEAR(test.mage()->getY(), 67 + 15 * 580 / 60.f, 0.1);
}

TEST(Battle, CanBeLeftAtAnyMoment)
{
    BattleStage test;
    const std::function<void()> ways[] = {
        [&] { test.root->gotoNextGuankia(GuankiaType::normal); },
        [&] { test.battle()->playerPassDoor(test.mage()->getPosition() + Vec2(0, 100), GuankiaType::normal); },
        [&] { test.root->failGame(); },
    };
    // Each way of leaving comes up three times, at moments from 1.5 to 4.46 s into the fight and 0
    // to 8 frames after an enemy's death, so that its dying is caught at different stages.
    for (int round = 0; round < 9; ++round) {
        test.newRun(round);
        holdBusySkills(test);
        test.makeMageTough();
        test.enter(busyRoom);
        test.wait(1.5f + 0.37f * float(round));
        GameHelper::getLiveEnemies().at(round % 3)->deadWithType(killed);
        test.frames(round);
        // A weak reference does not keep the room alive. If something still held the old room half
        // a second after leaving, left would not be empty.
        const Weak<GameLayerBattle> left = test.battle();
        ways[round % 3]();
        test.wait(0.5f);
        EXPECT_FALSE(left) << round;
    }

    test.enter(busyRoom);
    test.wait(3);
    AppRoot::getInstance()->gotoScene(SceneType::home);
    test.wait(1.5f);
    // Outside the game both accessors must give null, so that code running there can tell that no
    // room exists.
    EXPECT_FALSE(current::room() || current::mage());
    test.player->addCurrentHP(10, true); // nobody is there to show it

    test.root->gotoGame(); // and the stage ends in the middle of this one
    test.waitUntilReady();
    test.wait(3);
}

TEST(Battle, IsPassedOnlyWhenTheLastDeathIsCompleteAndKeepsItsBooks)
{
    BattleStage test({.settings = {{"dev.disableEnemyLoop", "1"}}});
    test.holdFire();
    // The fraction is dropped: 10 % of 400 are 40, as expected below, where 10.9 % would be 43.
    setRunValue(PDTypePassRecoverHP, 10.9f);
    setRunValue(PDTypeKillNiluATK, 2);
    setRunValue(PDTypeNiluATKCostMax, 100);
    test.enter({.index = 0, .enemies = {{8, 2, 0, goldMacaron}}});
    // The armour takes 300 of it and the HP the other 100, which leaves 300 HP.
    test.battle()->hurtPlayer(400);
    BaseEnemy* young = test.spawn(macaron, {8, 8});
    test.frames(3);
    GameHelper::getLiveEnemies()[0]->deadWithType(killed);
    test.wait(3);
    EXPECT_TRUE(test.battle()->isBattling());
    EXPECT_EQ(test.statistics.getGuankiaKillEliteEnemyCount(), 1);

    ASSERT_GT(young->deadWithType(killed), 0);
    // The first kill brought the full 2, the enemy spawned during the fight 0.2.
    EXPECT_FLOAT_EQ(test.statistics.getNiluAttackingAdditionPrice(), 2.2f) << "a tenth for who came later";
    // The battle goes on while the last enemy is still dying, and ends within the next 3 s.
    EXPECT_TRUE(test.battle()->isBattling());
    ASSERT_TRUE(test.until([&] { return test.battle()->isEndBattle(); }, 3));
    EXPECT_EQ(hp(), 300 + 40);
    EXPECT_EQ(test.statistics.getInjuredPassGuankiaCount(), 1);
    EXPECT_EQ(test.statistics.getTotalBattleTime(), 3);

    for (int room = 0; room < 2; ++room) {
        test.enter();
        test.clearRoom();
        // Asking again for a room that is already cleared must not count it twice: two rooms give
        // 2.
        test.battle()->passGuankia();
    }
    EXPECT_EQ(test.statistics.getNotInjuredPassGuankiaCount(), 2);
    EXPECT_EQ(test.player->getNoDamageStreak(), 2);
}

TEST(Battle, ItsStartHealsBeforeABossAndLetsArmourGrowBack)
{
    BattleStage test({.settings = {{"dev.disableEnemyLoop", "1"}}});
    setRunValue(PDTypeBossRecoverHP, 25);
    setRunValue(PDTypeAutoRecoverArmor, 5);
    // Does not wait for the battle as enter does, so the HP, the armour and the stick can be set
    // while the banner is still up.
    test.build(501);
    test.player->subCurrentHP(300);
    test.player->subCurrentArmor(300);
    test.steer(pi / 2);
    test.wait(1);
    EXPECT_FALSE(test.battle()->isBattling()) << "the banner comes first";
    EXPECT_EQ(test.mage()->getY(), 67);
    test.waitUntilReady();
    EXPECT_TRUE(test.battle()->getEnemyBossHPBar());
    // 25 % of 400 on top of the 100 that were left.
    EXPECT_EQ(hp(), 200);
    test.wait(2);
    // 5 % of 300 are 15, and two seconds bring two of them to an armour that was at 0.
    EXPECT_EQ(test.player->getCurrentArmor(), 30);
}

TEST(Hurt, AHitShieldsForASecondAndATouchHurtsForAsLongAsItLasts)
{
    BattleStage test;
    test.holdFire();
    test.enter({.index = 0}); // later rooms hurt more
    // A hit of 0 must neither count as hurt nor raise the shield, or the hit of 30 below would be
    // lost.
    test.battle()->hurtPlayer(0);
    test.battle()->checkHurtPlayer(test.mage()->getPosition() + Vec2(0, 101), 100, 30, false);
    EXPECT_FALSE(test.player->getHurtInGuankia());
    // The edge belongs to the circle: at a distance of 100 it hits, at 101 it did not.
    test.battle()->checkHurtPlayer(test.mage()->getPosition() + Vec2(0, 100), 100, 30, false);
    test.wait(0.9f);
    // Comes 0.9 s after the hit, while the shield still stands, so the total stays at 30.
    test.battle()->hurtPlayer(500);
    EXPECT_EQ(test.hurtTaken(), 30);
    test.wait(0.4f);

    test.makeMageTough();
    constexpr int touch = 110;
    BaseEnemy* enemy = test.spawnDummy({0, 7});
    test.wait(0.5f);
    EXPECT_EQ(test.hurtTaken(), 0);
    test.place({0, 7});
    // With a touch each second, those at about 0, 2 and 4 s hurt and those at 1 and 3 s meet the
    // shield.
    test.wait(4.5f);
    EXPECT_EQ(test.hurtTaken(), 3 * touch) << "the fading shield takes every second touch";
    test.place({0, 5});
    test.wait(2.5f);
    EXPECT_EQ(test.hurtTaken(), 3 * touch);
    test.place({0, 7});
    test.frames(2);
    // The enemy dies two frames after the new touch. That one still hurts, but none may follow,
    // although the mage stays where he is.
    enemy->deadWithType(killed);
    test.wait(2.5f);
    EXPECT_EQ(test.hurtTaken(), 4 * touch);

    // The same hit costs twice as much in room 30, and the hurt is counted anew from the room's
    // start.
    test.enter({.index = 30});
    test.battle()->hurtPlayer(70);
    EXPECT_EQ(test.hurtTaken(), 2 * 70);
}

TEST(Hurt, AnEnemyInMidHopAndASheepAreHarmlessToTouch)
{
    BattleStage test;
    test.holdFire();
    test.makeMageTough();
    test.enter();
    BaseEnemy* enemy = test.spawnDummy({0, 5});
    enemy->setJumping(true);
    test.wait(0.5f);
    EXPECT_EQ(test.hurtTaken(), 0);

    enemy->setJumping(false);
    enemy->turnSheep(1);
    // The sheep lasts one second: harmless at 0.9 s and hurting again by 1.1 s, without the mage
    // having moved.
    test.wait(0.9f);
    EXPECT_EQ(test.hurtTaken(), 0);
    test.wait(0.2f);
    EXPECT_GT(test.hurtTaken(), 0);

    // The touch that has just begun ends with them too.
    const int taken = test.hurtTaken();
    enemy->turnSheep(4);
    test.wait(3.9f);
    EXPECT_EQ(test.hurtTaken(), taken);
}

TEST(Hurt, ASpareLifeShieldsForTwoSecondsButTheSavedRunIsGone)
{
    BattleStage test;
    setRunValue(PDTypeReliveTimes, 1);
    test.enter();
    test.statistics.setPassGuankiaCount(9);
    // Makes sure that a saved run exists, so that its absence after the fall means it was deleted.
    test.savedRun->recordGameProgress();
    // 300 armour and 400 HP make 700, just enough to kill. The spare life is used up and brings
    // both back in full.
    test.battle()->hurtPlayer(700);
    EXPECT_EQ(test.hurtTaken(), 0);
    EXPECT_EQ(runValue(PDTypeReliveTimes), 0);
    EXPECT_FALSE(test.savedRun->enableUseGameProgressData());
    test.wait(1.9f);
    EXPECT_TRUE(test.mage()->isInvincible());

    test.wait(0.5f);
    // The stick is held in a direction while he dies, and the body must stay where it fell.
    test.steer(0);
    test.battle()->hurtPlayer(700);
    const Vec2 grave = test.mage()->getPosition();
    test.wait(0.9f);
    EXPECT_EQ(test.mage()->getPosition(), grave);
    EXPECT_EQ(test.statistics.getPassGuankiaCount(), 9) << "for the results";
    test.wait(0.2f);
    EXPECT_EQ(test.sceneType(), SceneType::settlement) << "so early no revive is offered";
    EXPECT_FALSE(test.game->getPassAllGuankia());
}

TEST(Hurt, OneReviveIsOfferedFromTheSixthRoomOnAndPassesARoomThatWasClearedMeanwhile)
{
    BattleStage test({.settings = {{"dev.noAD", "1"}, {"dev.disableEnemyLoop", "1"}}});
    // The last enemy is killed and then the mage in the same instant, while the enemy's death is
    // still running. Returns the revive dialog, or null if none came up within 1.5 s.
    const auto fall = [&](int index) {
        test.enter({.index = index, .enemies = {{8, 5, 0, macaron}}});
        GameHelper::getLiveEnemies()[0]->deadWithType(killed);
        test.battle()->hurtPlayer(5000);
        test.wait(1.5f);
        return test.find<ContinueDialog>();
    };
    // Indices start at 0, so 5 is the sixth room. The room is not yet passed while the dialog is
    // open.
    ASSERT_TRUE(fall(5));
    EXPECT_EQ(test.statistics.getPassGuankiaCount(), 0);
    // Neither the background nor the back key may open a pause over the dialog.
    events::send(GameEvent::ENTER_BACKGROUND);
    test.pressBack();
    EXPECT_FALSE(PauseLayer::isShowing());
    test.tapOn(LanguageService::getText("好的"));
    ASSERT_TRUE(test.until([&] { return test.statistics.getPassGuankiaCount() == 1; }, 2));
    EXPECT_EQ(test.hurtTaken(), 0);
    EXPECT_TRUE(test.walkTo(MapPos{2, 5}));
    test.takeDrops();
    // The count is loaded from storage, so the revive was saved along with the cleared room.
    test.savedRun->loadGameProgress();
    EXPECT_EQ(test.statistics.getReliveTimes(), 1) << "leaving and resuming brings no second one";

    EXPECT_FALSE(fall(6));
    EXPECT_EQ(test.sceneType(), SceneType::settlement);
    test.newRun();
    EXPECT_FALSE(fall(4));
    test.newRun();
    ASSERT_TRUE(fall(5));
    test.tapOn(LanguageService::getText("不要"));
    test.frames(2);
    EXPECT_EQ(test.sceneType(), SceneType::settlement);
}

TEST(Drops, FollowRoomRankAndLapAndTheDoorsWaitForTheLast)
{
    BattleStage test({.difficulty = GameDifficulty::endless});
    using enum GuankiaType;
    // Up to lap 5 a rank gained brings a card and an elite or boss a chest: alone they lie in
    // column 5, together in 3 and 7. From lap 6 on both are gone and a boss leaves a wheel.
    const struct {
        GuankiaType type;
        bool rankUp;
        int lap;
        int card, chest, wheel; // their columns; 0: none
    } cases[] = {
        {normal, false, 0, 0, 0, 0}, {normal, true, 0, 5, 0, 0}, {elite, false, 5, 0, 5, 0},
        {boss, true, 0, 3, 7, 0},    {elite, true, 6, 0, 0, 0},  {boss, true, 6, 0, 0, 5},
    };
    // 0 stands for no drop, matching the table.
    const auto columnOf = [](const Node* drop) {
        return drop ? GameHelper::getMapPosWithMapPoint(drop->getPosition()).column : 0;
    };
    for (const auto& [type, rankUp, lap, card, chest, wheel] : cases) {
        test.newRun();
        test.statistics.setGameTurn(lap);
        PlayerRankManager* rank = PlayerRankManager::getInstance();
        // First raises the rank until it asks for three beads or more, so that one room alone does
        // not fill it. For rankUp it goes on until two beads lie there, and clearing the room
        // brings the rest.
        while (rank->getTargetBeedCount() < 3 || (rankUp && rank->getCurrentBeadNumber() < 2))
            rank->addBead(1);
        test.enter({.type = type});
        test.clearRoom();
        test.wait(1.5f);
        EXPECT_EQ(columnOf(test.find<GamePassSkillCard>()), card);
        EXPECT_EQ(columnOf(test.find<TreasureChest>()), chest);
        EXPECT_EQ(columnOf(test.find<SmallTurntable>()), wheel);
        EXPECT_EQ(doorsAreOpen(), !card && !chest && !wheel);
        // The run is saved at the moment the doors open, so a drop still lying there keeps both
        // back.
        EXPECT_EQ(test.savedRun->enableUseGameProgressData(), doorsAreOpen());

        if (chest) {
            // Places the mage just below the chest, near enough to open it.
            test.mage()->setPosition(test.find<TreasureChest>()->getPosition() - Vec2(0, 40));
            ASSERT_TRUE(test.until([&] { return test.find<ArtifactItemSprite>(); }, 5));
            const ArtifactType offered = test.find<ArtifactItemSprite>()->getArtifactType();
            EXPECT_EQ(ResConfigSer::getInstance()->getArtifactConfig(offered)->occasion == ArtifactOccasion::boss,
                      type == boss);
        }
        test.takeDrops();
        EXPECT_TRUE(doorsAreOpen() && test.savedRun->enableUseGameProgressData());
        EXPECT_TRUE(test.walkTo(MapPos{5, 5})) << "the stick is his again";
    }
}

TEST(Drops, AResumedRoomIsEmptyAndOpenAndTheFirstTwoRoomsAreNotSaved)
{
    BattleStage test;
    test.enter(600);
    // The start room leads to index 0. None of the three rooms is saved on entry, and neither are
    // the first two once they are left.
    for (int index = 0; index <= 2; ++index) {
        test.leaveByDoor();
        ASSERT_EQ(test.room.index, index);
        EXPECT_FALSE(test.savedRun->enableUseGameProgressData());
    }
    test.clearRoom();
    test.takeDrops();
    const int coins = test.player->getCoin();

    ASSERT_TRUE(test.resume());
    test.waitUntilReady();
    test.wait(1);
    EXPECT_TRUE(test.battle()->isEndBattle() && doorsAreOpen());
    EXPECT_THAT(current::room()->getEnemyies(), testing::IsEmpty());
    // Coins and passed rooms are as they were: resuming the cleared room gives its reward no
    // second time. The three are the indices 0 to 2.
    EXPECT_EQ(test.player->getCoin(), coins);
    EXPECT_EQ(test.statistics.getPassGuankiaCount(), 3);
    test.leaveByDoor();
    EXPECT_TRUE(test.battle()->isBattling());
}

TEST(Winning, TakesTheQueenOrANovicesFirstBossAndWaitsForTheCoinsOnlyIfThereAreAny)
{
    BattleStage test;
    // A win needs room 550, or 501 for a novice. The curse forbids coins, so there is no
    // settlement to wait for.
    const struct {
        int roomId;
        bool novice, cursed, wins;
    } cases[] = {
        {501, false, false, false}, {550, false, false, true}, {550, false, true, true}, {501, true, false, true}};
    for (const auto& [roomId, novice, cursed, wins] : cases) {
        test.newRun();
        if (novice)
            test.beNovice(false);
        NegativeArtifactSystem::getInstance()->getPlayerData()->setPlayerCanNotGetCoinForever(cursed);
        test.enter(roomId);
        test.clearRoom();
        EXPECT_EQ(test.game->getPassAllGuankia(), wins);
        EXPECT_EQ(test.find<PassGuankiaSettlement>() == nullptr, cursed);
        // The chest belongs to a run that goes on; a won one has none.
        EXPECT_EQ(test.find<TreasureChest>() == nullptr, wins);
        test.wait(1.4f);
        EXPECT_EQ(test.sceneType(), SceneType::game);
        // With no coins to collect the results must come between 1.4 and 1.6 s, otherwise within
        // 7.4 s. Where the run is not won, the whole time passes without them.
        EXPECT_EQ(test.until([&] { return test.sceneType() == SceneType::settlement; }, cursed ? 0.2f : 6), wins);
    }
}

TEST(Winning, ALapOfTheEndlessModeBringsACurse)
{
    BattleStage test({.difficulty = GameDifficulty::endless});
    const NegativeArtifactSystem* curses = NegativeArtifactSystem::getInstance();
    test.enter({.index = 0});
    EXPECT_EQ(curses->getHoldingRankTotal(), 0);
    // The last room of a lap, so that its door leads into lap 1.
    test.enter(
        {.index = test.root->getGuankiaProgressManager()->getTotalGuankiaCount() - 1, .doors = {GuankiaType::normal}});
    test.leaveByDoor();
    EXPECT_EQ(test.statistics.getGameTurn(), 1);
    EXPECT_EQ(curses->getHoldingRankTotal(), 1);
    // Another door within the same lap must not bring a second curse.
    test.leaveByDoor();
    EXPECT_EQ(curses->getHoldingRankTotal(), 1);
}

} // namespace
