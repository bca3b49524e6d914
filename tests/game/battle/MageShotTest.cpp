/*
 * Runs the mage's arrows, the rules for a hit and the homing missiles through a staged battle, and
 * checks them by health lost, bullets in flight, sounds and log lines. Skills and artifacts are
 * given before a room is opened; enemies come after it, and then simulated time is run. Range
 * supplies the room and its probes, and MissileRange adds two missile kinds whose callbacks count
 * launches and hits. Tests that call for no arrows hold the mage's fire first, so that his own
 * shots can't blur the numbers.
 */
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Battle/Helper/PlayerBulletContactEnemy.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/CreateAttBulletOnRuneTrigger.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeBulletManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeInfo.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerBarrageManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerBulletWithSkills.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/BulletId.h"
#include "engine/picture/Picture.h"
#include "engine/text/Label.h"
#include "tests/support/BattleStage.h"
#include <cmath>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::FloatNear;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A room in which no hit is critical by chance. The mage stands on (0, 5), and his arrow takes 50.
struct Range : BattleStage {
    using BattleStage::BattleStage;

    void open(const TestRoom& layout = {})
    {
        // The cost must be set before the attack data is computed below, or the arrows would still
        // carry a random chance to crit and the exact losses would vary.
        player->getPlayerBarrageConfig()->setPersistentCritChanceCost(-1000);
        enter(layout);
        player->getPlayerBarrageConfig()->computeAttackData();
    }

    PlayerBarrageManager* shots() const { return battle()->getPlayerBarrageManager(); }

    std::vector<PlayerBullet*> bullets() const
    {
        std::vector<PlayerBullet*> flying = findAll<PlayerBullet>(scene());
        // Dead bullets can still be found in the scene, so they are dropped here to leave those in
        // flight.
        std::erase_if(flying, [](const PlayerBullet* bullet) { return bullet->isDead(); });
        return flying;
    }

    // What the enemy loses, hit by hit.
    std::vector<int> watch(const BaseEnemy* enemy, float time)
    {
        std::vector<int> hits;
        int before = enemy->getCurrentHP();
        // The condition returns false on purpose: until() then runs for the whole time and serves
        // as a sampler. Two hits within one step would be noted as a single larger loss.
        until(
            [&] {
                // The exchange stores the new health and yields the old, so a fall from 100000 to
                // 99950 notes 50. Healing would be noted as a negative number.
                if (enemy->getCurrentHP() != before)
                    hits.push_back(std::exchange(before, enemy->getCurrentHP()) - enemy->getCurrentHP());
                return false;
            },
            time);
        return hits;
    }

    PlayerBullet* arrowAt(const BaseEnemy* enemy, bool main = true)
    {
        // The arrow starts inside the enemy with a hurt of 40, the base figure for the losses
        // expected from deal().
        auto* arrow = static_cast<PlayerBullet*>(BarrageManager::createBaseBullet(
            enemy->getBodyCenterPoint(), BulletType::player, BulletId::magicArrow, false, 40));
        arrow->setMainBullet(main);
        arrow->setPhysicsEnable(false); // the test says what it touches
        return arrow;
    }
};

// Writes the same number as base and as progress value. The two are not added up for the hurt
// bonus: 0.5 turns 100 into 150, not 200.
void setValue(PDType type, float value)
{
    PlayerDataRe::getInstance()->setBasePDTypeValue(type, value);
    PlayerDataRe::getInstance()->setProgressPDTypeValue(type, value);
}

} // namespace

TEST(MageShot, HeFiresTwiceASecondWhileHeStandsAndHasATarget)
{
    Range test;
    test.open();
    test.wait(1);
    EXPECT_EQ(test.countSounds("魔法箭.mp3"), 0);

    const BaseEnemy* dummy = test.spawnDummy({6, 5}, 100000, 60);
    test.shots()->startShoot();
    EXPECT_THAT(test.watch(dummy, 2.2f), ElementsAre(50, 50, 50, 50));

    // He walks for the whole check. The first 0.4 s let arrows already in the air land, so that
    // the 0.6 s after it must be free of hits.
    test.steer(0, 0.2f);
    test.wait(0.4f);
    EXPECT_THAT(test.watch(dummy, 0.6f), IsEmpty());
    test.letGo();
    test.shots()->changeShootSpeed(2, 1);
    const int before = test.countSounds("魔法箭.mp3");
    test.wait(2); // four in the fast second, two in the next
    EXPECT_EQ(test.countSounds("魔法箭.mp3") - before, 6);
}

TEST(MageShot, AShotIsVolleysOfFannedLanesWithOneMainArrow)
{
    Range test;
    test.hold({{SkillType::frontArrow, 1}, {SkillType::scatterShot, 1}, {SkillType::rapidFire, 1}});
    test.open();
    test.spawnDummy({9, 5});
    ASSERT_TRUE(test.until([&] { return !test.bullets().empty(); }, 2));

    const std::vector<PlayerBullet*> first = test.bullets();
    ASSERT_EQ(first.size(), 4);
    const float aim = first[1]->getAngle();
    // Cells are given as row, then column. The target stands nine rows up in the mage's own
    // column, so the aim is a quarter turn and parallel lanes differ in x.
    EXPECT_NEAR(aim, pi / 2, 0.1);
    // The front arrow splits the middle lane into two, 15 to either side, and the scatter shot
    // adds a lane at 22.5 degrees on both flanks. The main arrow is the third in order of
    // creation.
    const struct {
        float turn, offset;
        bool main;
    } expected[] = {{-pi / 8, 0, false}, {0, -15, false}, {0, 15, true}, {pi / 8, 0, false}};
    for (int i = 0; i < 4; ++i) {
        EXPECT_NEAR(first[i]->getAngle() - aim, expected[i].turn, 0.001) << i;
        EXPECT_EQ(first[i]->getOffsetDistance(), expected[i].offset) << i;
        EXPECT_EQ(first[i]->getMainBullet(), expected[i].main) << i;
        EXPECT_EQ(first[i]->getScale(), expected[i].main ? 1.5f : 1) << i;
        EXPECT_EQ(first[i]->getRepelType() != RepelType::none, expected[i].main) << i;
    }
    EXPECT_NEAR(first[2]->getX() - first[1]->getX(), 30, 1);

    test.frames(3);
    EXPECT_EQ(test.bullets().size(), 4);
    test.frames(3); // 0.07 s after the first
    EXPECT_EQ(test.bullets().size(), 8);
    // The second volley comes from rapid fire. It brings four more arrows but no second main one,
    // and the whole shot makes one sound.
    EXPECT_EQ(std::ranges::count_if(test.bullets(), &PlayerBullet::getMainBullet), 1);
    EXPECT_EQ(test.countSounds("魔法箭.mp3"), 1);
}

TEST(MageShot, ArtifactsChangeWhatAnArrowDoes)
{
    Range test;
    // Starts a new run per case, so that artifacts of the case before don't add up. The run stays
    // open after the return, which the checks on health and on the shot counter rely on.
    const auto hitsWith = [&](std::initializer_list<ArtifactType> artifacts, const TestRoom& layout = {},
                              bool hasOrb = false) {
        test.newRun();
        if (hasOrb)
            test.hold({{SkillType::fireOrb, 1}});
        test.grant(artifacts);
        test.open(layout);
        // Leaves room for healing, which would not show on a mage at full health.
        test.player->subCurrentHP(100);
        const BaseEnemy* dummy = test.spawnDummy({6, 5}, 100000, 60);
        test.shots()->startShoot();
        return test.watch(dummy, 2.2f);
    };
    using enum ArtifactType;
    // The third shot crits for double, 50 to 100, and the heal it brings is read before the next
    // case starts a new run.
    EXPECT_THAT(hitsWith({everyThirdShotCrits, healOnCrit}), ElementsAre(50, 50, 100, 50));
    EXPECT_EQ(PlayerBaseData::getCurrentHPCount(), 304);
    EXPECT_THAT(hitsWith({damageUp2}), ElementsAre(55, 55, 55, 55));
    EXPECT_THAT(hitsWith({streamsToOrbs}), ElementsAre(50, 50, 50, 50)) << "without an orb he needs them";
    EXPECT_THAT(hitsWith({streamsToOrbs}, {}, true), IsEmpty());
    // This goes on in the run with the orb, where no arrow leaves the mage. Two shots a second for
    // 2 s make four, and an action on each second shot runs twice.
    int everySecondShot = 0;
    test.battle()->getPlayerSkillManager()->pushAttackCountAction([&] { ++everySecondShot; }, 2);
    test.wait(2);
    EXPECT_EQ(everySecondShot, 2) << "shots without arrows still count";

    // Three bricks in row 3, columns 4 to 6, stand between the mage in row 0 and the dummy in row
    // 6.
    const TestRoom walled = {.obstacles = {{3, 4, 0, 1}, {3, 5, 0, 1}, {3, 6, 0, 1}}};
    EXPECT_THAT(hitsWith({}, walled), IsEmpty());
    EXPECT_THAT(hitsWith({ignoreObstacles}, walled), ElementsAre(50, 50, 50, 50));
}

TEST(MageShot, AnArrowJumpsOnWeakenedAndStillPoisonsItsFirstEnemy)
{
    Range test;
    test.hold({{SkillType::ricochet, 2}});
    test.grant({ArtifactType::poisonStreams});
    test.open();
    const BaseEnemy* first = test.spawnDummy({4, 5}, 100000, 60);
    const BaseEnemy* second = test.spawnDummy({7, 8}, 100000, 60);
    ASSERT_TRUE(test.until([&] { return first->getTotalHPLost() > 0; }, 2));
    // Stops further shots, so that every later loss comes from the one arrow that is already
    // jumping.
    test.shots()->stopAll();
    EXPECT_EQ(first->getTotalHPLost(), 50);
    EXPECT_TRUE(first->isPoisoned());

    test.wait(0.6f); // there and back again
    // A jump deals 12 of the 50. The way back deals 12 again, not a share of the 12, so the first
    // enemy ends at 50 + 12 = 62, with no poison passed on.
    EXPECT_EQ(second->getTotalHPLost(), 12);
    EXPECT_FALSE(second->isPoisoned());
    EXPECT_EQ(first->getTotalHPLost(), 62);
    EXPECT_THAT(test.bullets(), IsEmpty());
}

TEST(BulletHit, OnlyTheMainArrowCritsOrKillsOutrightAndNeverAnEliteOrABoss)
{
    Range test;
    test.holdFire();
    test.open();
    // Deals the contact directly, without flight or collision. Health below zero counts as zero,
    // so a killing blow yields just what the enemy had left.
    const auto lossFrom = [&](PlayerBullet* arrow, BaseEnemy* enemy) {
        const int before = enemy->getCurrentHP();
        PlayerBulletContactEnemy::deal(arrow, enemy);
        return before - std::max(enemy->getCurrentHP(), 0);
    };
    BaseEnemy* burning = test.spawnDummy({5, 2});
    BaseEnemy* plain = test.spawnDummy({5, 8}, 5000);
    BaseEnemy* elite = test.spawnDummy({8, 5}, 5000, 11);
    burning->onFired(1);
    // The chance applies to burning enemies: the main arrow doubles 40 to 80 there, while the side
    // arrow and the enemy that doesn't burn stay at 40.
    setValue(PDTypeBurningCritChance, 100);
    EXPECT_EQ(lossFrom(test.arrowAt(burning), burning), 80);
    EXPECT_EQ(lossFrom(test.arrowAt(burning, false), burning), 40);
    EXPECT_EQ(lossFrom(test.arrowAt(plain), plain), 40);

    // With 2 the kill must come at the first try, so the elite and the boss prove that they are
    // exempt and not merely lucky.
    setValue(PDTypeOneKillChance, 2);
    EXPECT_EQ(lossFrom(test.arrowAt(elite), elite), 40);
    BaseEnemy* heart = test.spawnDummy({8, 8}, 5000, 501); // a third of the queen
    EXPECT_EQ(lossFrom(test.arrowAt(heart), heart), 40);
    EXPECT_EQ(lossFrom(test.arrowAt(plain, false), plain), 40);
    // Two earlier arrows took 40 each, so the kill takes the remaining 5000 - 80 = 4920.
    EXPECT_EQ(lossFrom(test.arrowAt(plain), plain), 4920);
    EXPECT_TRUE(plain->isDead());

    PlayerBullet* arrow = test.arrowAt(elite);
    EXPECT_EQ(lossFrom(arrow, plain), 0); // it flies through the dead
    // The second number is the length of the way, the first its start. An enemy 650 from the start
    // is out of reach for a way of 500, yet one at 600 is still hit, so the limit has some slack.
    arrow->setShootInfo({elite->getPosition() - Vec2(0, 650), 500});
    EXPECT_EQ(lossFrom(arrow, elite), 0); // its way has ended at a wall before that
    EXPECT_FALSE(arrow->isDead());
    arrow->setShootInfo({elite->getPosition() - Vec2(0, 600), 500});
    // The refused contacts before did not use the arrow up; this accepted one does, which is why
    // the next deals nothing.
    EXPECT_EQ(lossFrom(arrow, elite), 40);
    EXPECT_EQ(lossFrom(arrow, elite), 0); // it is spent
}

TEST(HurtRule, BonusesKnockBackAndDeathFollowTheHit)
{
    Range test;
    test.holdFire();
    test.open();
    setValue(PDTypeHurtUp, 0.5f);
    BaseEnemy* enemy = test.spawnDummy({5, 5}, 1000);
    int told = 0;
    // Takes the enemy by reference, so it follows when the variable is pointed at another one
    // below. The contact point lies to the left of the body, which makes a push go to the right.
    const auto hit = [&](HurtEnemyInfo info) {
        info.onHitEnemy = [&] { ++told; };
        return HurtEnemy::hurtEnemyWithContactPoint(enemy, info, enemy->getBodyCenterPoint() - Vec2(100, 0));
    };
    const Vec2 start = enemy->getPosition();

    EXPECT_TRUE(hit({.hurt = 100, .hurtType = HurtEnemyType::poison}));
    EXPECT_TRUE(hit({.hurt = 100, .hurtType = HurtEnemyType::fire, .playSound = false}));
    EXPECT_FALSE(hit({.hurt = 0}));
    test.wait(0.5f);
    // Poison and fire take a plain 100 each, without the bonus of one half, and a hurt of 0 is
    // refused. That leaves 1000 - 200 = 800.
    EXPECT_EQ(enemy->getCurrentHP(), 800);
    EXPECT_EQ(enemy->getPosition(), start);
    // Poison made this sound; fire was told to be silent and the empty hit never landed.
    EXPECT_EQ(test.countSounds("怪物受击.mp3"), 1);

    EXPECT_TRUE(hit({.hurt = 100, .repelType = RepelType::strong}));
    test.wait(0.5f);
    // An ordinary hit gets the bonus: 100 becomes 150, and 800 falls to 650.
    EXPECT_EQ(enemy->getCurrentHP(), 650);
    EXPECT_GT(enemy->getX(), start.x + 10);
    EXPECT_NEAR(enemy->getY(), start.y, 0.1);

    enemy->disableBodyPhysics();
    EXPECT_FALSE(hit({.hurt = 100}));
    enemy->recoverBodyPhysics();
    // 434 with the bonus is 651, just enough for the 650 left.
    EXPECT_TRUE(hit({.hurt = 434}));
    EXPECT_TRUE(enemy->isDead());
    EXPECT_FALSE(hit({.hurt = 100}));
    // The callback ran for poison, fire, the strong push and the killing blow, but for none of the
    // three refused hits.
    EXPECT_EQ(told, 4);

    enemy = test.battle()->createEnemyForBattle(10, {8, 5}, test.pointOf({8, 5}), false, 1);
    // The body is switched on so that a disabled body can't be the reason for the missing loss.
    // The hit is accepted and still costs nothing.
    enemy->recoverBodyPhysics();
    EXPECT_TRUE(hit({.hurt = 100})); // it has not begun to act
    EXPECT_EQ(enemy->getTotalHPLost(), 0);
}

TEST(HurtRule, WithoutDamageNumbersOnlyCritsAreShown)
{
    Range test;
    test.holdFire();
    test.open();
    // Hits a fresh dummy with a number not used before, as labels of earlier hits may still be on
    // the screen and would otherwise match.
    const auto shows = [&](HurtEnemyType type, int hurt) {
        HurtEnemy::hurtEnemyWithAngle(test.spawnDummy({5, 5}), {.hurt = hurt, .hurtType = type}, 0);
        return std::ranges::any_of(findAll<Label>(test.scene()), [&](const Label* label) {
            return label->isShown() && label->getText().find(std::to_string(hurt)) != std::string::npos;
        });
    };
    EXPECT_TRUE(shows(HurtEnemyType::normal, 711));
    EXPECT_TRUE(shows(HurtEnemyType::poison, 722));
    LocalDataSer::getInstance()->setValue(LocalDataType::damageNumbersOn, 0);
    EXPECT_FALSE(shows(HurtEnemyType::normal, 733));
    EXPECT_FALSE(shows(HurtEnemyType::fire, 744));
    EXPECT_TRUE(shows(HurtEnemyType::critical, 755));
}

namespace {

// Two kinds of missile that note each of their bullets.
struct MissileRange : Range {
    using Range::Range;

    void open(const TestRoom& layout = {})
    {
        // Arrows are held back before the room opens, and the kinds are added after it because
        // they are stored in the battle's own data. Their order decides who fires first: 1103,
        // then 1100.
        holdFire();
        Range::open(layout);
        for (const int bulletId : {1103, 1100})
            battle()->getGameData()->getPlayerAttributeInfos().push_back({
                .attribute = SkillAttribute::fire,
                .bulletId = bulletId,
                .hurt = 10,
                .count = 2,
                .onBulletHitEnemy = [this] { ++hits; },
                .onBulletCreated = [this](PlayerBullet* bullet) { fired.push_back(bullet->getBulletId()); },
            });
    }

    // Bullet ids in order of launch. Nothing empties it, so tests compare the whole history since
    // the object was made.
    std::vector<int> fired;
    int hits = 0;
};

} // namespace

TEST(Missiles, KindsTakeTurnsAndGoOnWhileHeWalks)
{
    MissileRange test;
    test.open();
    // Raises the volley from the two set in the kind to three.
    setValue(PDTypeMissileAddCount, 1.5f);
    const BaseEnemy* dummy = test.spawnDummy({5, 5}, 100000, 60);
    test.shots()->startAll();
    // The first volley starts about half a second after startAll(), so nothing may have left at
    // 0.45 s.
    test.wait(0.45f);
    EXPECT_THAT(test.fired, IsEmpty());
    test.wait(1.45f);
    EXPECT_THAT(test.fired, ElementsAre(1103, 1103, 1103));
    EXPECT_EQ(test.hits, 3);
    EXPECT_EQ(dummy->getTotalHPLost(), 30);

    test.steer(0, 0.2f);
    test.wait(1.9f);
    EXPECT_THAT(test.fired, ElementsAre(1103, 1103, 1103, 1100, 1100, 1100, 1103, 1103, 1103));
}

TEST(Missiles, TheyPassBricks)
{
    MissileRange test;
    TestRoom walled;
    // Fills the whole of row 2, so there is no gap through which a missile could reach row 5.
    for (int column = 0; column < walled.columns; ++column)
        walled.obstacles.push_back({2, column, 0, 1});
    test.open(walled);
    test.spawnDummy({5, 5}, 100000, 60);
    test.shots()->startAll();
    test.wait(1.9f);
    EXPECT_EQ(test.hits, 2);
}

TEST(Missiles, FasterOnesStillTurnTowardWhoIsNear)
{
    MissileRange test;
    const auto hitsWith = [&](std::initializer_list<ArtifactType> artifacts) {
        test.newRun();
        test.grant(artifacts);
        test.open();
        test.spawnDummy({5, 5}, 100000, 60);
        test.shots()->startAll();
        // The counter outlives a new run, so it is cleared before the time that is measured.
        test.hits = 0;
        test.wait(12);
        return test.hits;
    };
    const int usual = hitsWith({});
    // A faster missile that turned no better would swing wide of the dummy and hit less often over
    // the 12 s.
    EXPECT_GE(hitsWith({ArtifactType::missileSpeedUp}), usual);
}

TEST(Missiles, NoStreamOutlivesAStopAndNoneIsDoubled)
{
    MissileRange test({.settings = {{"dev.logEnable", "1"}}});
    test.open();
    test.spawnDummy({5, 5});
    test.shots()->startAll();
    test.wait(0.2f);
    test.shots()->stopAll(); // as when he falls in the first half second
    test.wait(2);
    EXPECT_THAT(test.fired, IsEmpty());

    test.shots()->startAll();
    test.wait(1);
    // A second start replaces the running stream and begins again with the first kind. Two starts
    // give two volleys of two, all 1103; a stream left over would add more.
    test.shots()->startAll();
    test.wait(1);
    test.shots()->stopAll();
    test.wait(4);
    EXPECT_THAT(test.fired, ElementsAre(1103, 1103, 1103, 1103));

    // A rate of zero starts no stream: the count stays at four and a log line says why.
    setValue(PDTypeMissileFrequency, 0);
    test.shots()->startAll();
    test.wait(1);
    EXPECT_EQ(test.fired.size(), 4);
    EXPECT_THAT(test.log(), HasSubstr("Missiles at a rate of 0.00"));
}

TEST(Missiles, TheyCanSeekTheWeakestAndEndQuietlyWhenItDiesOrTheRoomGoes)
{
    MissileRange test;
    test.open();
    setValue(PDTypeMissileLowHPFirst, 1);
    // Sends more missiles than the two hits of 10 that the weak enemy's 20 health needs. Those
    // left without a target must not turn on the elite.
    setValue(PDTypeMissileAddCount, 4);
    const BaseEnemy* elite = test.spawnDummy({4, 1}, 100000, 61);
    const BaseEnemy* weak = test.spawnDummy({4, 8}, 20, 60);
    test.shots()->startAll();
    test.wait(1.9f);
    EXPECT_TRUE(weak->isDead());
    EXPECT_EQ(elite->getTotalHPLost(), 0);

    test.wait(0.25f); // in the middle of the next volley
    ASSERT_THAT(test.bullets(), testing::Not(IsEmpty()));
    // Uses enter() and not open(), which would add new kinds. A launch noted after this would come
    // from the stream of the room that was left.
    test.enter();
    const std::size_t fired = test.fired.size();
    test.wait(2);
    EXPECT_EQ(test.fired.size(), fired);
}

TEST(Missiles, ARuneFiresThreeOfItsElement)
{
    Range test;
    test.holdFire();
    // The hurt is what one shared value of 90 becomes for the element. Wind has no missile, so its
    // zeros stand for an empty volley.
    const struct {
        SkillAttribute element;
        int bulletId, hurt;
    } volleys[] = {
        {SkillAttribute::ice, 1100, 15},  {SkillAttribute::poison, 1102, 10},  {SkillAttribute::fire, 1103, 20},
        {SkillAttribute::dark, 1104, 30}, {SkillAttribute::thunder, 1105, 20}, {SkillAttribute::wind, 0, 0},
    };
    setValue(PDTypeRuneMissileHurt, 90);
    for (const auto& [element, bulletId, hurt] : volleys) {
        SCOPED_TRACE(bulletId);
        test.open();
        const BaseEnemy* dummy = test.spawnDummy({5, 5}, 100000, 60);
        CreateAttBulletOnRuneTrigger::show(element);
        // Long enough for all three to be launched, short enough that none has landed yet; the
        // effects are checked after the longer wait.
        test.wait(0.2f);
        EXPECT_EQ(test.bullets().size(), bulletId ? 3 : 0);
        for (const PlayerBullet* bullet : test.bullets()) {
            EXPECT_EQ(bullet->getBulletId(), bulletId);
            EXPECT_EQ(bullet->getHurtHp(), hurt);
        }
        test.wait(0.5f);
        EXPECT_EQ(dummy->isFired(), element == SkillAttribute::fire);
        EXPECT_EQ(dummy->isPoisoned(), element == SkillAttribute::poison);
    }
}

TEST(MageShot, TheFlickeringLookGoesRoundTheHeldElements)
{
    UiStage test;
    for (const char* name : {"bullet_1001_1.png", "skill_bullet_fire.png", "skill_bullet_poison.png"})
        test.addPicture(name, {8, 8});
    auto* look = test.scene()->add(make<PlayerBulletWithSkills>());
    // Three skills but two elements, as fire occurs twice. The round is therefore plain, fire,
    // poison and plain again, with no second turn for fire.
    look->setSkillTypes({SkillType::fireMissile, SkillType::fireOrb, SkillType::poisonMissile});
    // Shifts the samples to frames 5, 8, 11 and 14, one for each look in turn.
    test.frames(2);
    for (const char* name :
         {"bullet_1001_1.png", "skill_bullet_fire.png", "skill_bullet_poison.png", "bullet_1001_1.png"}) {
        test.frames(3);
        EXPECT_EQ(test.find<Sprite>()->getFrame(), pictures::find(name)) << name;
    }
}
