/*
 * Puts single enemies into a quiet room and checks the rules they live by: which animation follows
 * which, how moves stop, pause and go on, what fire, poison, ice and sheep do, how a death runs,
 * and how gears circle. Each test builds a Pen, spawns enemies into it and lets time pass by wait,
 * so the numbers depend on the moment at which they are read. Some tests change table rows through
 * rowOf before or after spawning, which shows what is read at birth and what is read later.
 */
#include "Classes/Game/Game/Battle/Base/EnemyWeapon.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/CharacterAttachment.h"
#include "Classes/Game/Game/Entity/CharacterShader.h"
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyContactObstacleCallback.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyStatus/EnemyStatusPoison.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyWeapon/EnemyComponentRotateGear.h"
#include "Classes/Game/Game/Entity/GameEntityShadow.h"
#include "Classes/Game/Game/GameNode/Hud/HPBarBase.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Service/ShaderSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "engine/picture/Program.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>

namespace {

using State = CharacterState;
using Death = BaseEnemy::DeadType;

// Ids of rows in the game's enemy table, which the tests spawn as they are or change through
// rowOf.
constexpr int mystery = 1;
constexpr int cherry = 10;
constexpr int goldCherry = 11;
constexpr int cloak = 20;
constexpr int cloakBoss = 22;
constexpr int candy = 30;
constexpr int cakeTower = 51;
constexpr int flyingCookie = 60;
constexpr int teapotBoss = 92;
constexpr int parasol = 120;

struct Pen : BattleStage {
    // The mage is kept from interfering before the room opens, so that the exact health losses
    // below come from the tests' own blows and statuses.
    explicit Pen(const TestRoom& layout = {})
    {
        holdFire();
        makeMageTough();
        enter(layout);
    }
};

// Gives write access to the table's own row, not to a copy, so enemies that already exist can feel
// the change too. The id must have a row, for the pointer is not checked.
EnemyConfig& rowOf(int id) { return const_cast<EnemyConfig&>(*ResConfigSer::getInstance()->getEnemyConfig(id)); }

// Null when the enemy is drawn without a special look, which the tests use as a sign that a status
// has ended.
Program* lookOf(const BaseEnemy* enemy) { return enemy->getAnimController()->getProgram(); }

Program* look(ShaderType type) { return ShaderSer::getInstance()->getGLProgram(type); }

State stateOf(const BaseEnemy* enemy) { return enemy->getAnimController()->getCurCharacterState(); }

// Strikes without the flash of light, which would otherwise change the look that some tests
// compare.
void hit(BaseEnemy* enemy, int hurt) { HurtEnemy::hurtEnemyWithAngle(enemy, {.hurt = hurt, .showLight = false}, 0); }

// The sheep has no type of its own here; it is the skeleton that knows the animation "disappear".
// Attachments without skeleton data are passed over, and null means that no sheep is left.
BaseSkeletonAnimation* findSheep(Node* scene)
{
    for (auto* skeleton : findAll<BaseSkeletonAnimation>(scene))
        if (skeleton->getSkeleton() && skeleton->getSkeleton()->hasAnimation("disappear"))
            return skeleton;
    return nullptr;
}

} // namespace

TEST(EnemyEntity, AStateThatPlaysOnceLeadsOnToTheRightOne)
{
    Pen test;
    // The state played once, the follower named by the caller, and the state that must come after
    // it.
    const struct {
        State once;
        State named;
        State then;
    } cases[] = {
        {State::attack, State::none, State::stay}, // its row's follow-up
        {State::attack, State::run, State::run},   // but the caller's first
        {State::hurt, State::none, State::run},    // the loop that was interrupted
        {State::hurt, State::merge, State::none},  // one that the skeleton lacks
        {State::die, State::stay, State::die},
    };
    for (const auto& [once, named, then] : cases) {
        EnemyAnimController* skeleton = test.spawnDummy({6, 5})->getEnemyAnimController();
        // Gives each case a running loop to interrupt, which the third case must return to.
        skeleton->setCharacterState(State::run);
        EXPECT_EQ(skeleton->setCharacterState(State::run), 0) << "a loop is not started again";
        const float seconds = skeleton->setCharacterState(once, named, 2);
        // The third argument is a speed: at 2 the state takes half its usual time.
        EXPECT_FLOAT_EQ(seconds, skeleton->getStateAnimDuration(once) / 2);
        // Looks 0.04 s before the end and 0.04 s after it, so a change that comes early or late is
        // noticed.
        test.wait(seconds - 0.04f);
        EXPECT_EQ(skeleton->getCurCharacterState(), once);
        test.wait(0.08f);
        EXPECT_EQ(skeleton->getCurCharacterState(), then);
    }
}

TEST(EnemyEntity, ItsRowGivesItsPaceItsFacingAndItsBar)
{
    Pen test;
    // Measured before the row is changed, as the yardstick for the slowed enemy.
    const float plainAttack = test.spawnDummy({6, 5})->getAnimController()->getStateAnimDuration(State::attack);
    // A scale of 2 makes the attack last twice as long. A scale of 0 has to count as 1, or the
    // state would have no length.
    rowOf(cherry).animTimeScales = {{State::attack, 2}, {State::hurt, 0}};
    EnemyAnimController* slow = test.spawnDummy({6, 5})->getEnemyAnimController();
    EXPECT_FLOAT_EQ(slow->setCharacterState(State::attack), 2 * plainAttack);
    EXPECT_FLOAT_EQ(slow->getCharacterStateAttackDelay(State::attack), 0.6f);
    EXPECT_EQ(slow->getStateTimeScale(State::hurt), 1);

    // Looking right, a drawing that looks left is mirrored.
    for (const auto& [id, mirrored] : {std::pair(cherry, true), {candy, false}, {cakeTower, false}}) {
        BaseEnemy* enemy = test.spawnDummy({6, 5}, 1, id);
        // Left, then right, then straight up: the last angle has no side and must keep the facing
        // chosen before it.
        enemy->setFlippedXWithAngle(pi);
        enemy->setFlippedXWithAngle(0);
        enemy->setFlippedXWithAngle(pi / 2);
        EXPECT_EQ(enemy->isFlippedX(), mirrored) << id;
    }

    BaseEnemy* turning = test.spawnDummy({6, 5}, 1, parasol);
    turning->getAnimController()->setCharacterState(State::aim);
    turning->setTowardAngle(0);
    test.wait(2);
    // While aiming, the head turns to the angle given; leaving that state must bring the angle
    // back to straight up.
    EXPECT_GT(turning->getHeadPoint().x, turning->getX() + 20);
    turning->getAnimController()->setCharacterState(State::stay);
    EXPECT_FLOAT_EQ(turning->getTowardAngle(), pi / 2);

    const auto spawnCandy = [&] { return test.battle()->createEnemyForBattle(candy, {6, 5}, {}, false, 1); };
    const BaseEnemy* plain = spawnCandy();
    // The rate is read when an enemy is made: the new one gets twice the health, while plain keeps
    // what it was born with.
    const_cast<EnemyChapterConfig*>(plain->getEnemyChapterConfig())->hpRate *= 2;
    EXPECT_EQ(spawnCandy()->getFullHP(), 2 * plain->getFullHP());
    // Unlike the health rate, this takes effect on an enemy that already exists. The muzzle lies
    // gunDistance to the right and, with a ratio of 2, two body heights up.
    rowOf(candy).shootCenterRatio = 2;
    EXPECT_AT(plain->getGunMuzzleShootPointWithAngle(0), float(rowOf(candy).gunDistance),
              2 * plain->getCharacterSize().height);
    // Takes precedence over the ratio of 2 that is still set in the row.
    rowOf(candy).useBodyCenterAsShootCenter = true;
    EXPECT_AT(plain->getShootPoint(), 0, plain->getCenterBonePoint().y);

    BaseEnemy* unknown = test.spawnDummy({6, 5}, 1, mystery);
    EXPECT_FALSE(unknown->getAnimController()->isVisible());
    // One sprite more than an ordinary dummy has.
    EXPECT_EQ(findAll<BaseSprite>(unknown).size(), findAll<BaseSprite>(test.spawnDummy({6, 5})).size() + 1)
        << "its question mark";
    EXPECT_FALSE(test.spawnDummy({6, 5}, 1, teapotBoss)->getHPBar());
    rowOf(cherry).shootAble = false;
    const BaseEnemy* ghost = test.spawnDummy({6, 5});
    EXPECT_FALSE(ghost->getHPBar() || ghost->isEnableHurt());
    // Checked before the two faulty requests below, the second of which is meant to leave a
    // message.
    EXPECT_EQ(test.log(), "");

    EXPECT_EQ(BaseEnemy::create(EnemyType::normal, 4711), nullptr);
    // A chapter without a row for this enemy must still give a usable one with some health, and
    // say so in the log.
    BaseEnemy* untaught = test.battle()->createEnemyForBattle(candy, {6, 5}, test.pointOf({6, 5}), true, 9);
    test.wait(1);
    EXPECT_GT(untaught->getFullHP(), 0);
    EXPECT_THAT(test.log(), testing::HasSubstr("no row for enemy 30 in chapter 9"));
}

TEST(EnemyEntity, AMoveEndsAtWhatBlocksItAndSaysSoOnce)
{
    Pen test({.obstacles = {{6, 8, 0, 1}}});
    // Left side of the obstacle in row 6, column 8: half of a cell's 100 before its middle.
    const float brickEdge = test.pointOf({6, 8}).x - 50;
    BaseEnemy* walker = test.spawnDummy({6, 5});
    BaseEnemy* flier = test.spawnDummy({6, 5}, 1, flyingCookie);
    std::vector<float> bounces;
    // A listener serves a single move, so this has to be called again for each one whose end
    // matters.
    const auto listen = [&] {
        walker->getContactObstacleCallback()->setContactObstacleCallback(
            [&](Vec2, float angle) { bounces.push_back(angle); });
    };

    // The result holds the way that is really free and, in z, the time for it. At 400 a second a
    // way of 200 would take 0.5 s.
    const Vec3 cut = walker->runMoveAction({400, 0}, 1);
    flier->runMoveAction({400, 0}, 1);
    listen();
    EXPECT_FLOAT_EQ(cut.z, cut.x / 400) << "at the same speed";
    test.wait(1.1f);
    // The walker's ground box must stop 0 to 10 before the obstacle, while the flier passes over
    // it and covers the full 400.
    EXPECT_NEAR(walker->getGroundBoundBox().maxX(), brickEdge - 5, 5);
    EXPECT_AT(flier->getPosition() - test.pointOf({6, 5}), 400, 0);
    ASSERT_EQ(bounces.size(), 1u);
    // The reported angle points back to the left, away from the side that was hit.
    EXPECT_AT(Vec2::polar(bounces[0]), -1, 0);

    walker->runMoveAction({400, 0}, 1);
    test.wait(0.1f);
    EXPECT_EQ(bounces.size(), 1u) << "nobody has asked for this one";
    walker->runMoveAction({400, 0}, 1);
    listen(); // movers ask after the start, also of a move that is blocked at once
    test.wait(0.1f);
    // The walker already stands at the obstacle, so this move ends at once, and its listener, set
    // after the start, must still hear of it.
    EXPECT_EQ(bounces.size(), 2u);

    // A move without duration must not leave the walker in motion.
    walker->runMoveAction({-100, 0}, 0);
    EXPECT_FALSE(walker->isMoving());
}

TEST(EnemyEntity, PausesNestAndTheRestOfAMoveIsWalkedAfterThem)
{
    Pen test;
    BaseEnemy* enemy = test.spawnDummy({6, 2});
    const float start = enemy->getX();
    int calls = 0;
    // Nothing is held yet, so this must have no effect. If it counted as -1, the two holds and one
    // release below would leave the enemy free.
    enemy->resumeAll();
    enemy->runMoveActionWithRecord({600, 0}, 2);
    // Three seconds at speed 2 are over after 1.5, so after the first second half a second is
    // left.
    enemy->runActionWithPauseTag({wait(3), call([&] { ++calls; })}, 2);
    test.wait(1);
    // 600 in 2 s is 300 a second, hence 150 in half a second. For 5 s the answer stops at the 300
    // that remain of the move.
    EXPECT_NEAR(enemy->prejudgeMovePointWithTime(0.5f).x, 150, 1);
    EXPECT_NEAR(enemy->prejudgeMovePointWithTime(5).x, 300, 1);

    enemy->pauseAll(true);
    enemy->pauseAll(false);
    // Started while the enemy is held, so its 0.1 s must not begin to run yet.
    enemy->runDelayFuncWithPauseTag(0.1f, [&] { ++calls; });
    enemy->resumeAll();
    test.wait(3);
    EXPECT_NEAR(enemy->getX() - start, 300, 6);
    // While it is held it is not going anywhere, so its lead is zero although part of the move
    // remains.
    EXPECT_EQ(enemy->prejudgeMovePointWithTime(1), Vec2());
    EXPECT_EQ(calls, 0);

    enemy->resumeAll();
    // Enough for the half second that the first action still needs and for the 0.1 s of the
    // second.
    test.wait(0.6f);
    EXPECT_EQ(calls, 2) << "the first at its own speed";
    test.wait(0.25f);
    // 0.85 s after the release it has come 300 + 0.85 * 300 = 555, with 0.15 s left, too little to
    // be taken up again.
    enemy->pauseAll(false);
    enemy->resumeAll();
    EXPECT_FALSE(enemy->isMoving()) << "the last moment of a move is not worth taking up";
    EXPECT_NEAR(enemy->getX() - start, 555, 12);
}

TEST(EnemyEntity, APauseOfTheRoomUsesUpNothingOfAMove)
{
    Pen test;
    BaseEnemy* enemy = test.spawnDummy({6, 2});
    const float start = enemy->getX();
    enemy->runMoveActionWithRecord({600, 0}, 2);
    test.wait(1);
    test.battle()->pauseRoom();
    test.wait(5);
    test.battle()->resumeRoom();
    // Of the 2 s one had passed, and the 5 s of the room's pause must not count: 300 are still to
    // go.
    EXPECT_NEAR(enemy->prejudgeMovePointWithTime(5).x, 300, 6) << "the mage still leads it";

    enemy->pauseAll(false); // as a knock-back does
    test.wait(0.2f);
    enemy->resumeAll();
    // Slightly more than the second that remains, so the enemy must arrive at the full 600.
    test.wait(1.2f);
    EXPECT_NEAR(enemy->getX() - start, 600, 6);
}

TEST(EnemyEntity, WhatFollowsAnEntityKeepsItsOffsetAndGoesWithIt)
{
    Pen test;
    MapParent* map = current::mapParent();
    BaseEnemy* enemy = test.spawnDummy({6, 5});
    // Weak references, so that the end of the test can see whether the followers have really gone.
    const Weak<Node> badge = map->add(make<CharacterAttachment>("shadow.png", enemy, Vec2(0, 90)));
    GameEntity* thing = map->add(GameEntity::create("shadow.png"), {.rotation = 90});
    const Weak<Node> flatShadow = GameEntityShadow::create(thing, {0, -20});
    thing->createShadow({5, -10});
    const Node* ownShadow = *thing->getChildren().begin();

    // The enemy's shadow travels by itself, and follows again only after the last of its journeys.
    CharacterShadowMgr* shadow = enemy->getCharacterShadowMgr();
    // The second journey replaces the first. If the end of the first at 0.2 s still counted, the
    // shadow would be back under the enemy too early.
    shadow->moveShadow(0.2f, {0, 0});
    shadow->moveShadow(1, enemy->getPosition() + Vec2(600, 0));
    enemy->runMoveAction({0, 100}, 0.2f);
    thing->setPosition({300, 300});
    test.wait(0.5f + 1.f / 60);
    // After half a second the shadow is halfway along its 600, and the enemy has moved 100 up,
    // which gives 300 and -100 between them.
    EXPECT_AT(enemy->getShadowPoint() - enemy->getPosition(), 300, -100);
    EXPECT_AT(badge.get()->getPosition() - enemy->getPosition(), 0, 90);
    EXPECT_AT(flatShadow.get()->getPosition(), 300, 280);

    // Has to come before removeSelf, so that the entity outlives its removal and can be put back
    // on the map.
    thing->keepThisFrame();
    thing->removeSelf(); // as a pool's entity does between two lives
    thing->setLive();
    map->add(thing, {.rotation = 200});
    test.wait(0.6f);
    // The entity is now turned by 200 degrees, yet its shadow must keep the same offset in the
    // room instead of turning with it.
    EXPECT_AT(ownShadow->getWorldPosition() - thing->getWorldPosition(), 5, -10);
    EXPECT_EQ(enemy->getShadowPoint(), enemy->getPosition());

    // Pushed twice and never taken out by hand: when the node is gone, neither entry may make the
    // enemy believe it still touches something.
    enemy->pushContactNode(thing);
    enemy->pushContactNode(thing);
    enemy->pushContactNode(badge);
    enemy->removeContactNode(badge);
    EXPECT_TRUE(enemy->isContactingNode(thing) && !enemy->isContactingNode(badge));
    thing->removeSelf(); // gone without a death
    enemy->deadWithType(Death::removed);
    test.frames(3);
    EXPECT_FALSE(badge || flatShadow || enemy->hasContactingNode());
}

TEST(EnemyStatus, FiresBurnSideBySideAndPoisonWearsOff)
{
    Pen test;
    BaseEnemy* burning = test.spawnDummy({6, 2});
    // 10 is shared among three ticks of 3, the fraction being dropped, so 9 is lost in the end.
    burning->onAttriAdditionalHurt(SkillAttribute::fire, 10, 0, 0, true);
    test.wait(0.75f);
    EXPECT_EQ(burning->getTotalHPLost(), 3);
    // A second fire does not replace the first. It brings three ticks of 100 on its own clock,
    // begun at 0.75 s.
    burning->onFired(300);
    test.wait(1.4f);
    // At 2.15 s the younger fire still burns, though the older one has ended; at 2.35 s both are
    // out.
    EXPECT_TRUE(burning->isFired());
    test.wait(0.2f);
    EXPECT_FALSE(burning->isFired());
    test.wait(1);
    EXPECT_EQ(burning->getTotalHPLost(), 3 * 3 + 3 * 100);

    BaseEnemy* sick = test.spawnDummy({6, 8});
    sick->onAttriAdditionalHurt(SkillAttribute::poison, 5, 0, 0, true);
    test.wait(1);
    EXPECT_EQ(sick->getTotalHPLost(), 5);
    EXPECT_EQ(lookOf(sick), look(ShaderType::poison));
    test.wait(5);
    // Each tick takes as much as there are layers and then removes one: 5, 4, 3, 2, 1, which makes
    // 15.
    EXPECT_EQ(sick->getTotalHPLost(), 5 + 4 + 3 + 2 + 1);
    EXPECT_FALSE(sick->isPoisoned() || lookOf(sick));

    sick->onPoisoned(400);
    sick->doublePoisonLayer();
    EXPECT_EQ(sick->getEnemyStatusPoison()->getCurrentPoisonLayer(), 800);
    sick->doublePoisonLayer();
    // 800 doubled would be 1600, but the layers stop at 1080.
    EXPECT_EQ(sick->getEnemyStatusPoison()->getCurrentPoisonLayer(), 1080);
}

TEST(EnemyStatus, ArtifactsLengthenAFireAndMakePoisonStrongerAndFaster)
{
    Pen test;
    using enum ArtifactType;
    // Granted before the room is entered, where the enemies are then spawned under their effect.
    test.grant({moreBurns, doublePoison, fasterPoison, poisonCapUp});
    test.enter();
    BaseEnemy* burning = test.spawnDummy({6, 2});
    BaseEnemy* sick = test.spawnDummy({6, 8});
    burning->onFired(30);
    sick->onPoisoned(3);
    test.wait(2.2f); // four ticks of 0.49 s
    // Three layers are doubled to six. In 2.2 s the faster clock ticks four times, and a layer is
    // lost at each tick.
    EXPECT_EQ(sick->getTotalHPLost(), 6 + 5 + 4 + 3);
    test.wait(2);
    // A tick is still a third of 30, but there are five instead of three.
    EXPECT_EQ(burning->getTotalHPLost(), 5 * 10);

    sick->onPoisoned(5000);
    // The raised limit is twice the usual one, 2160, which 5000 layers run into.
    EXPECT_EQ(sick->getEnemyStatusPoison()->getCurrentPoisonLayer(), 2 * 1080);
}

TEST(EnemyStatus, AFreezeIsNotProlongedAndLeavesThreeSecondsOfPeace)
{
    Pen test;
    BaseEnemy* enemy = test.spawnDummy({6, 5}, 1000, goldCherry);
    const auto strikeWithIce = [&] { enemy->onAttriAdditionalHurt(SkillAttribute::ice, 0, 2, 2, false); };
    // A flash is running when the freeze starts; its end must not wipe out the frozen look.
    enemy->getCharacterShader()->setShader(ShaderType::bloom, 0.05f);
    strikeWithIce();
    test.wait(1);
    // Halfway through the 2 s. If this stroke prolonged the freeze, the enemy would still be
    // frozen at 2.1 s.
    strikeWithIce();
    enemy->getCharacterShader()->setShader(ShaderType::bloom, 0.05f);
    test.wait(0.9f);
    EXPECT_TRUE(enemy->isFrozen() && enemy->isPaused());
    EXPECT_EQ(lookOf(enemy), look(ShaderType::frozen)) << "no flash thaws it";
    test.wait(0.2f);
    EXPECT_FALSE(enemy->isFrozen() || enemy->isPaused());
    // The look that returns is this enemy's own golden one, not the plain one.
    EXPECT_EQ(lookOf(enemy), look(ShaderType::gold));

    // The thaw came at 2 s, so the peace lasts until 5 s. This stroke falls at 4.9 s and must
    // fail.
    test.wait(2.8f);
    strikeWithIce();
    EXPECT_FALSE(enemy->isFrozen());
    test.wait(0.2f);
    // By now, at 5.1 s, the peace is over, so the refusal can be due to the jump alone.
    enemy->setJumping(true);
    strikeWithIce();
    EXPECT_FALSE(enemy->isFrozen());
    enemy->setJumping(false);
    strikeWithIce();
    EXPECT_TRUE(enemy->isFrozen());

    int frozenBosses = 0;
    // At one in ten, 60 tries give about six. None at all would happen with a chance of 0.9 to the
    // 60th, about 0.002.
    for (int i = 0; i < 60; ++i) {
        BaseEnemy* boss = test.spawnDummy({6, 5}, 1, teapotBoss);
        boss->checkTurnFrozen(1, 1);
        frozenBosses += boss->isFrozen();
    }
    EXPECT_THAT(frozenBosses, testing::AllOf(testing::Ge(1), testing::Le(14))) << "one in ten";
}

TEST(EnemyStatus, ASheepStandsOnTheFloorAndGivesTheEnemyBackAsItWas)
{
    Pen test;
    const Rect floor = current::map()->getMapCharacterBoundBox(false);
    // Stuck in the right wall: looking into it, and looking along it, so that stepping back never leads in.
    for (const float toward : {0.f, pi / 2}) {
        BaseEnemy* enemy = test.spawnDummy({6, 10}, 1000, parasol);
        // 30 beyond the right edge of the floor, where a sheep may not stand.
        const Vec2 stuck = {floor.maxX() + 30, enemy->getY()};
        // Remembered so that the test can tell whether the enemy gets this very body back.
        const PhysicsBody* ownBox = enemy->getBodyPhysicsNode()->getBody();
        enemy->setPosition(stuck);
        enemy->setTowardAngle(toward);
        // An enemy in mid-jump must not be turned into a sheep.
        enemy->setJumping(true);
        enemy->turnSheep(1);
        test.wait(0.2f);
        EXPECT_FALSE(enemy->isSheep());

        enemy->setJumping(false);
        test.wait(0.5f);
        enemy->turnSheep(1);
        test.wait(0.9f);
        ASSERT_TRUE(enemy->isSheep());
        // The sheep is brought to the edge of the floor. Looking right, into the wall, it stands
        // another 20 back; looking up, it stays at the edge.
        EXPECT_AT(findSheep(test.scene())->getPosition(), floor.maxX() - (toward == 0 ? 20 : 0), stuck.y);
        EXPECT_FALSE(enemy->isVisible() || enemy->getCharacterShadowMgr()->isVisible() || enemy->enableHurtPlayer());
        // The hidden enemy is held and cannot hurt the mage, but it can still be hurt, through a
        // different body.
        EXPECT_TRUE(enemy->isPaused() && enemy->isEnableHurt());
        EXPECT_NE(enemy->getBodyPhysicsNode()->getBody(), ownBox);

        test.wait(0.2f);
        EXPECT_TRUE(enemy->isVisible() && !enemy->isPaused() && enemy->enableHurtPlayer());
        // It returns to the place where it was, not to the place where the sheep stood.
        EXPECT_EQ(enemy->getPosition(), stuck);
        EXPECT_EQ(enemy->getBodyPhysicsNode()->getBody(), ownBox);
        test.wait(1);
        // The sheep outlasts the status by its last animation, so it is looked for a second later.
        EXPECT_EQ(findSheep(test.scene()), nullptr);
    }
}

TEST(EnemyDeath, EachKindTakesItsTimeAndIsCountedOnce)
{
    Pen test;
    // As skills do that strike back at a death.
    current::roomData()->setOnEnemyDeadFunc([](BaseEnemy* dying) {
        // Strikes, freezes and transforms the enemy in the middle of its death; none of this may
        // take hold or make it die twice.
        hit(dying, 1000);
        dying->checkTurnFrozen(100, 5);
        dying->turnSheep(5);
    });
    const struct {
        int id;
        Death death;
        bool staysVisible;
    } deaths[] = {{cherry, Death::killed, false},
                  {teapotBoss, Death::killed, false},
                  {cherry, Death::dropped, true},
                  {cherry, Death::removed, false}};
    for (const auto& [id, death, staysVisible] : deaths) {
        BaseEnemy* enemy = test.spawnDummy({6, 5}, 10, id);
        const int count = current::roomData()->getEnemyCount();
        bool actedLate = false;
        // Still waiting when the enemy dies, and must never run.
        enemy->runDelayFuncWithPauseTag(0.05f, [&] { actedLate = true; });
        // The boss takes 2 s, the others the length of their dying animation.
        const float dying = id == teapotBoss ? 2 : enemy->getAnimController()->getStateAnimDuration(State::die);

        const float seconds = enemy->deadWithType(death);
        EXPECT_NEAR(seconds, death == Death::killed ? dying : 0, 0.001f);
        // A second death returns 0 and must not count the enemy again.
        EXPECT_EQ(enemy->deadWithType(death), 0);
        enemy->recoverBodyAndFootPhysics(); // a blink that ends too late
        EXPECT_FALSE(enemy->isEnableHurt() || enemy->isFrozen() || enemy->isSheep() || enemy->getEnemyLoopManager());
        if (seconds > 0) {
            test.wait(seconds - 0.05f);
            // Just before its time is up the enemy is still seen and still counted; the room's
            // count falls only when the dying is over.
            EXPECT_TRUE(enemy->isVisible());
            EXPECT_EQ(current::roomData()->getEnemyCount(), count);
        }
        test.wait(1.1f);
        EXPECT_EQ(current::roomData()->getEnemyCount(), count - 1);
        // One that dropped stays to be seen, but without its shadow.
        EXPECT_EQ(enemy->isVisible(), staysVisible);
        EXPECT_FALSE(enemy->getCharacterShadowMgr()->isVisible() || actedLate);
    }
    EXPECT_EQ(test.log(), "");
}

TEST(EnemyDeath, AFrozenSheepDiesAsItselfAndAJumperOnlyOnceItHasLanded)
{
    Pen test;
    BaseEnemy* enemy = test.spawnDummy({6, 5}, 10);
    enemy->checkTurnFrozen(2, 5);
    enemy->turnSheep(5);
    // The first tick takes a third of 30, exactly its 10 health, while it is still frozen and a
    // sheep.
    enemy->onFired(30);
    ASSERT_TRUE(test.until([&] { return enemy->isDead(); }, 1));
    EXPECT_FALSE(enemy->isFrozen() || enemy->isSheep() || lookOf(enemy) || enemy->isEnableHurt());
    EXPECT_TRUE(enemy->isVisible() && enemy->isPaused());
    EXPECT_EQ(stateOf(enemy), State::die);
    // Longer than the 5 s of both statuses, whose ends would otherwise fall within the death and
    // could show it again.
    test.wait(6);
    EXPECT_FALSE(enemy->isVisible()) << "the end of neither status brings it back";

    BaseEnemy* jumper = test.spawnDummy({6, 5}, 3);
    jumper->setJumping(true);
    hit(jumper, 5);
    EXPECT_TRUE(!jumper->isDead() && jumper->getWillDieAfterJumping());
    // The blow would have killed it, so it is kept at 1 until it lands, while the bar already
    // shows 0.
    EXPECT_EQ(jumper->getCurrentHP(), 1);
    EXPECT_EQ(jumper->getHPBar()->getCurrentHp(), 0);
}

TEST(CloakEnemy, ItsGearsCircleSwellAndEndWithIt)
{
    Pen test({.chapter = 2});
    // Follows the first gear for the whole time and returns its greatest distance from the centre
    // of the ring. The comma makes the condition false at every step, so until never stops early.
    const auto widestWithin = [&](const EnemyComponentRotateGear* ring, float seconds) {
        float widest = 0;
        test.until([&] { return widest = std::max(widest, ring->getWeapons()[0]->getPosition().length()), false; },
                   seconds);
        return widest;
    };
    int reports = 0;

    BaseEnemy* small = test.spawnDummy({8, 5}, 10, cloak);
    small->onLoopStart();
    const auto* ring = test.find<EnemyComponentRotateGear>();
    EXPECT_EQ(ring->getWeapons().size(), 3u);
    test.wait(4.1f);
    // 135 + 117.25, about 252. The first 4.1 s are skipped, so the swelling has to repeat itself
    // to be seen.
    EXPECT_NEAR(widestWithin(ring, 4), 135 + 0.35f * 335, 2) << "again and again";
    EXPECT_LT(ring->getPosition().distance(small->getCenterBonePoint()), 0.1f);
    small->uniqueAttack(2, [&] { ++reports; });
    test.spawnDummy({8, 2}, 10, teapotBoss)->uniqueAttack(9, [&] { ++reports; });
    // Both attacks are impossible, the first for lack of rings, and both have to report at once.
    EXPECT_EQ(reports, 2) << "no loop waits for an attack that can't be made";
    EXPECT_THAT(test.log(), testing::HasSubstr("too few rings"));
    hit(small, 10);
    test.frames(1);
    // With the enemy dead, its gears must be neither visible nor able to touch anything.
    EXPECT_FALSE(ring->isVisible() || ring->getWeapons()[0]->getBody());

    BaseEnemy* boss = test.spawnDummy({8, 5}, 10, cloakBoss);
    boss->onLoopStart();
    auto* outer = findAll<EnemyComponentRotateGear>(test.scene()).at(2);
    // Before its attack this ring stays at its resting radius of 250.
    EXPECT_NEAR(widestWithin(outer, 3), 250, 0.1f);
    boss->uniqueAttack(1, [&] { ++reports; });
    // 250 + 562.5 = 812.5 at the widest. The window reaches to the end of the attack, so the
    // report has come and the ring is back at 250.
    EXPECT_NEAR(widestWithin(outer, 3.2f), 250 + 1.25f * 450, 7);
    EXPECT_EQ(reports, 3);
    EXPECT_NEAR(outer->getWeapons()[0]->getPosition().length(), 250, 0.1f);
    // Started on the ring itself and not through the boss: it must swell beyond 750 and then
    // settle at 250 again.
    outer->attack();
    EXPECT_GT(widestWithin(outer, 1.6f), 750);
    EXPECT_NEAR(widestWithin(outer, 1), 250, 0.1f);
}
