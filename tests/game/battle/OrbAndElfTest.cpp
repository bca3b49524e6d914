/*
 * Checks the companions of the mage, the orbs that circle him and the elves that follow him, by
 * position, state and damage over simulated time. Arena puts him in the middle of a quiet room and
 * can add a ring or an elf directly, with one counter for the hits of both. Other tests go through
 * held skills and artifacts instead, which must be given before the room opens. Several end a
 * flight, a beam or a room halfway to see that nothing stays behind.
 */
#include "Classes/Game/Game/Battle/Base/LaserBase.h"
#include "Classes/Game/Game/Battle/FollowingElf/ElfAICtr.h"
#include "Classes/Game/Game/Battle/FollowingElf/ElfFollowAreaMgr.h"
#include "Classes/Game/Game/Battle/FollowingElf/ElfSpriteBase.h"
#include "Classes/Game/Game/Battle/FollowingElf/FollowingElfSystem.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationBall.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationCircle.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "engine/picture/Effects.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr int heavyEnemy = 60; // no hit moves it

// The mage stands in the middle of an empty room and does not shoot.
struct Arena : BattleStage {
    using BattleStage::BattleStage;

    void open()
    {
        holdFire();
        enter();
        place({6, 5});
        // Takes away the elf's chance to crit, so that a hit costs exactly the 70 set in addElf().
        PlayerDataRe::getInstance()->setProgressPDTypeValue(PDTypeElfCritChance, -1);
    }

    PlayerRotationCircle* addOrb(int hurt)
    {
        const std::vector<RotationBallInfo> kinds = {{SkillType::fireOrb, 1, hurt, [this] { ++elementHits; }}};
        // The pairs are radius and seconds: the normal ring of 280, and the wide one of 420 used
        // with the rubber band. A lap takes 1.5 s.
        return current::mapParent()->add(
            make<PlayerRotationCircle>(kinds, PRCActionInfo{280, 1.5f}, PRCActionInfo{420, 1.5f}));
    }

    ElfSpriteBase* addElf(SkillType skill = SkillType::iceElf)
    {
        auto* elves = battle()->add(make<FollowingElfSystem>());
        // The hurt info has to be there before start(), which makes the elves from it.
        elves->pushElfHurtInfo({.rank = 2, .skillType = skill, .hurt = 70, .onHitEnemy = [this] { ++elementHits; }});
        elves->start();
        // Yields the first elf in the scene, so no other may be present. It is null when the skill
        // gives no elf.
        return find<ElfSpriteBase>();
    }

    bool waitFor(const ElfSpriteBase* elf, ElfStateType state, float time)
    {
        return until([&] { return elf->getElfAICtr()->getStateType() == state; }, time);
    }

    Vec2 offsetOf(const Node* node) const { return node->getPosition() - mage()->getBodyCenterPoint(); }

    // Counts the callbacks of orbs and elves alike, so it can be compared with the health an enemy
    // lost.
    int elementHits = 0;
};

} // namespace

TEST(Orbs, KindsAreMixedAroundTheRing)
{
    using Places = std::vector<std::vector<int>>;
    EXPECT_EQ(PlayerRotationCircle::computeBallsPos({3}), (Places{{0, 1, 2}}));
    // The inner lists hold the places of one kind each. Read around the ring, three, two and one
    // make kinds 0, 1, 0, 1, 0, 2.
    EXPECT_EQ(PlayerRotationCircle::computeBallsPos({3, 2, 1}), (Places{{0, 2, 4}, {1, 3}, {5}}));
    EXPECT_EQ(PlayerRotationCircle::computeBallsPos({2, 2, 2}), (Places{{0, 3}, {1, 4}, {2, 5}}));
    // With too few of the other kind to separate them, the rest of the first kind stand side by
    // side: 0, 1, 0, 0, 0.
    EXPECT_EQ(PlayerRotationCircle::computeBallsPos({4, 1}), (Places{{0, 2, 3, 4}, {1}}));
}

TEST(Orbs, TheyCircleClockwiseAndHitOnceALap)
{
    Arena test;
    test.open();
    const BaseEnemy* onTrack = test.spawnDummy({6, 2}, 100000, heavyEnemy);
    const BaseEnemy* outside = test.spawnDummy({11, 5}, 100000, heavyEnemy);
    test.addOrb(10);
    const PlayerRotationBall* orb = test.find<PlayerRotationBall>();
    EXPECT_AT(test.offsetOf(orb), 280, 0);
    EXPECT_NEAR(orb->getCurrentSize().width, 60, 0.1);
    test.frames(1);
    test.wait(0.5f); // a third of a lap
    // The orb starts on the right. After 120 degrees clockwise it is at 280 times cos and sin of
    // -120 degrees, which is (-140, -242.5).
    EXPECT_LT(test.offsetOf(orb).distance({-140, -242.5f}), 1);
    test.wait(4);
    // The dummy stands to the left, half a lap from the start. The orb passes it at about 0.75,
    // 2.25 and 3.75 s, which makes three hits of 10 in 4.5 s.
    EXPECT_EQ(onTrack->getTotalHPLost(), 30);
    EXPECT_EQ(test.elementHits, 3);
    EXPECT_EQ(outside->getTotalHPLost(), 0);
}

TEST(Orbs, WithTheRubberBandTheRingWidensWhileHeWalks)
{
    Arena test;
    test.hold({{SkillType::iceOrb, 2}});
    test.grant({ArtifactType::widerOrbit, ArtifactType::extraOrb});
    test.open();
    const std::vector<PlayerRotationBall*> orbs = findAll<PlayerRotationBall>(test.scene());
    // Two orbs from the skill and one from the artifact.
    ASSERT_EQ(orbs.size(), 3);
    test.steer(0);
    test.wait(0.75f);
    // Half of the 1.5 s has gone, so the ring is halfway between 280 and 420.
    EXPECT_NEAR(test.offsetOf(orbs[0]).length(), 350, 6);
    test.wait(2);
    EXPECT_NEAR(test.offsetOf(orbs[0]).length(), 420, 0.1);
    test.letGo();
    test.wait(1.6f);
    EXPECT_NEAR(test.offsetOf(orbs[0]).length(), 280, 0.1);
    // Three equal arms at 120 degrees cancel out, so a sum near zero shows that widening and
    // shrinking kept the spacing.
    EXPECT_LT((test.offsetOf(orbs[0]) + test.offsetOf(orbs[1]) + test.offsetOf(orbs[2])).length(), 1); // still even
}

TEST(Orbs, AHuntingOrbStrikesHardOnceAndComesBack)
{
    Arena test;
    test.grant({ArtifactType::orbsLeaveOrbit});
    test.open();
    BaseEnemy* prey = test.spawnDummy({11, 5}, 100000, heavyEnemy);
    test.addOrb(10);
    PlayerRotationBall* orb = test.find<PlayerRotationBall>();
    // An orb must first circle for about a second before it may leave the ring.
    EXPECT_FALSE(test.until([&] { return orb->getAttacking(); }, 0.95f));
    ASSERT_TRUE(test.until([&] { return prey->getTotalHPLost() > 0; }, 2));
    EXPECT_EQ(prey->getTotalHPLost(), 10);
    // After the strike the orb flies home with a fifth of its hurt and without a push. The full 10
    // returns with the end of the attack.
    EXPECT_EQ(orb->getHurt(), 2);
    EXPECT_EQ(orb->getRepelType(), RepelType::none);

    ASSERT_TRUE(test.until([&] { return !orb->getAttacking(); }, 1.5f));
    EXPECT_EQ(orb->getHurt(), 10);
    test.frames(1);
    EXPECT_NEAR(test.offsetOf(orb).length(), 280, 0.1);

    ASSERT_TRUE(test.until([&] { return orb->getAttacking(); }, 2));
    // The orb has lost its target in flight and must still find its way back instead of staying in
    // the attack.
    HurtEnemy::hurtEnemyWithAngle(prey, {.hurt = 100000}, 0); // it dies before the orb is there
    EXPECT_TRUE(test.until([&] { return !orb->getAttacking(); }, 1.5f));
}

TEST(Orbs, ARefreshOrANewRoomInMidFlightLeavesNothingBehind)
{
    Arena test;
    test.hold({{SkillType::thunderOrb, 1}});
    test.grant({ArtifactType::orbsLeaveOrbit});
    // The two extra frames take the orb off the ring, so that the next step meets it in flight. A
    // failed assertion in here leaves just the lambda, and the test goes on.
    const auto waitForFlight = [&] {
        test.spawnDummy({11, 5}, 100000, heavyEnemy);
        ASSERT_TRUE(test.until([&] { return test.find<PlayerRotationBall>()->getAttacking(); }, 4));
        test.frames(2);
    };
    test.open();
    waitForFlight();
    // Opens a new room while the orb is out, and the next flight must work as the first did.
    test.open();
    waitForFlight();

    // A weak reference goes empty once the orb is destroyed, which shows that nobody keeps it
    // alive after the skill is gone.
    const Weak<PlayerRotationBall> orb = test.find<PlayerRotationBall>();
    test.hold({});
    test.battle()->getPlayerSkillManager()->refreshSkills(false);
    test.wait(2);
    EXPECT_FALSE(orb);
    EXPECT_FALSE(test.find<PlayerRotationCircle>());
    // The tails are separate nodes under the map parent, so they need a check of their own.
    EXPECT_THAT(findAll<Particles>(current::mapParent()),
                testing::Each(testing::Property(&Node::getZ, testing::Ne(mapZ::orbTails))));
}

TEST(Elves, TheirPlacesFaceAwayFromTheWalls)
{
    Arena test;
    test.open();
    // Where the mage stands, and the middle of the arc, in degrees: a lone elf stands within 0.4 of its span of that.
    const struct {
        MapPos cell;
        float middle, span;
    } areas[] = {
        {{1, 1}, 45, 90},  {{0, 9}, 135, 90},   {{11, 10}, 225, 90}, {{12, 0}, 315, 90},
        {{1, 2}, 90, 180}, {{11, 8}, 270, 180}, {{2, 1}, 0, 180},    {{10, 9}, 180, 180},
    };
    const auto* places = test.battle()->add(make<ElfFollowAreaMgr>(1));
    // Neighbours in the list lie in different areas, so each step makes the elf's place change.
    // Four rounds give the choice within the arc several tries.
    for (int round = 0; round < 4; ++round) {
        for (const auto& [cell, middle, span] : areas) {
            test.place(cell);
            test.wait(0.15f);
            const Vec2 offset = places->getElfFollowingOffsetPoint(0);
            // Comparing by dot product avoids the jump between 360 and 0 degrees. A corner allows
            // 36 degrees to either side of the middle, a wall 72.
            EXPECT_GE(offset.normalized().dot(Vec2::polar(toRadians(middle))), std::cos(toRadians(0.4f * span)));
            EXPECT_NEAR(offset.length(), 200, 100);
        }
    }
    const Vec2 kept = places->getElfFollowingOffsetPoint(0);
    test.place({5, 10}); // along the same wall
    test.wait(0.3f);
    // Exactly equal: a new place is chosen when the area changes, not whenever the mage moves.
    EXPECT_EQ(places->getElfFollowingOffsetPoint(0), kept);
}

TEST(Elves, OneClosesInDashesThroughAndGoesHomeWhenAllIsDone)
{
    Arena test;
    test.open();
    const BaseEnemy* enemy = test.spawnDummy({12, 9}, 100000, heavyEnemy);
    const ElfSpriteBase* elf = test.addElf();
    ASSERT_TRUE(test.waitFor(elf, ElfStateType::rushToEnemy, 4));
    EXPECT_LE(elf->getPosition().distance(enemy->getPosition()), 300);
    EXPECT_EQ(enemy->getTotalHPLost(), 0);

    float way = 0;
    Vec2 last = elf->getPosition();
    const Rect floor = current::map()->getMapBrickNodeBoundBox();
    ASSERT_TRUE(test.until(
        [&] {
            // Adds up the steps and not the straight distance, since the dash can turn at the
            // walls. The exchange leaves the present position in last for the check against the
            // floor.
            way += elf->getPosition().distance(std::exchange(last, elf->getPosition()));
            EXPECT_TRUE(floor.contains(last));
            return elf->getElfAICtr()->getStateType() != ElfStateType::rushToEnemy;
        },
        3));
    EXPECT_NEAR(way, 860, 45); // 900, less the corners that whole frames cut
    EXPECT_GE(test.elementHits, 1);
    // Every loss comes from a counted touch of 70, none from anything else.
    EXPECT_EQ(enemy->getTotalHPLost(), 70 * test.elementHits);

    const int hits = test.elementHits;
    EXPECT_FALSE(test.waitFor(elf, ElfStateType::rushToEnemy, 0.95f)); // it rests, and its touch is harmless
    EXPECT_EQ(test.elementHits, hits);
    ASSERT_TRUE(test.waitFor(elf, ElfStateType::rushToEnemy, 4));
    test.clearRoom(); // while it takes aim
    ASSERT_TRUE(test.waitFor(elf, ElfStateType::followPlayer, 3));
    // Sends the mage to a far corner; the elf has to catch up until it is within the 300 that its
    // place allows.
    test.place({1, 1});
    test.wait(7);
    EXPECT_LT(test.offsetOf(elf).length(), 301);
}

TEST(Elves, OneThatIsToldToIdleLetsItsEnemyBeForThatLong)
{
    Arena test;
    test.open();
    test.spawnDummy({12, 9}, 100000, heavyEnemy);
    const ElfSpriteBase* elf = test.addElf();
    ASSERT_TRUE(test.waitFor(elf, ElfStateType::followEnemy, 1));
    elf->getElfAICtr()->idleFor(0.5f);
    // The elf leaves its enemy at once and takes it up again between 0.45 and 0.6 s after the
    // call.
    EXPECT_FALSE(test.waitFor(elf, ElfStateType::followEnemy, 0.45f));
    EXPECT_TRUE(test.waitFor(elf, ElfStateType::followEnemy, 0.15f));
}

TEST(Elves, WithSlingshotAndWhistleOneShootsAtTheMagesTarget)
{
    Arena test;
    test.grant({ArtifactType::slingshot, ArtifactType::whistle});
    test.open();
    const BaseEnemy* far = test.spawnDummy({0, 0}, 100000, heavyEnemy);
    const BaseEnemy* near = test.spawnDummy({11, 5}, 100000, heavyEnemy);
    // Gives the mage time to pick the nearer enemy before the elf asks for his target.
    test.frames(2);
    const ElfSpriteBase* elf = test.addElf();
    EXPECT_FALSE(test.until([&] { return test.find<LaserBase>(); }, 0.35f));
    ASSERT_TRUE(test.until([&] { return test.find<LaserBase>(); }, 0.15f));
    ASSERT_TRUE(test.waitFor(elf, ElfStateType::followPlayer, 0.6f));
    EXPECT_EQ(near->getTotalHPLost(), 70);

    test.wait(10); // one beam every 1.5 to 2.5 s
    // Ten seconds hold four to six beams, and the first one is already counted, so five to eight
    // hits are accepted.
    EXPECT_NEAR(test.elementHits, 6.5, 1.5);
    EXPECT_EQ(far->getTotalHPLost(), 0);

    // Waits for a beam to be out, so that clear() has to remove it together with its elf.
    ASSERT_TRUE(test.until([&] { return test.find<LaserBase>(); }, 3));
    const int hits = test.elementHits;
    FollowingElfSystem::instanceFollowingElfSystem.get()->clear(); // as when its skill is thrown away
    test.wait(3);
    EXPECT_FALSE(test.find<LaserBase>());
    EXPECT_EQ(test.elementHits, hits);
}

TEST(Elves, TheyAndTheOrbsKeepHimCompanyWhereThereIsNoBattle)
{
    Arena test({.settings = {{"dev.logEnable", "1"}}});
    test.hold({{SkillType::darkElf, 3}, {SkillType::fireElf, 1}, {SkillType::poisonOrb, 1}});
    test.grant({ArtifactType::slingshot, ArtifactType::orbsLeaveOrbit});
    test.enter(CommonGuankiaID::s_lobbyGuankiaID);
    // The lobby has no battle, so the skills are refreshed through the room the mage is in.
    current::mageRoom()->getPlayerSkillManager()->refreshSkills(false);
    test.wait(3);
    // One elf appears for each kind, whatever its level: three and one make two elves.
    ASSERT_EQ(findAll<ElfSpriteBase>(test.scene()).size(), 2);
    EXPECT_TRUE(test.waitFor(test.find<ElfSpriteBase>(), ElfStateType::followPlayer, 0.1f));
    EXPECT_TRUE(test.find<PlayerRotationBall>());

    // Without this the elves of the held skills could come back in the battle, and addElf() would
    // find one of them instead of null.
    test.hold({});
    test.open();
    EXPECT_FALSE(test.addElf(SkillType(999)));
    EXPECT_THAT(test.log(), HasSubstr("Skill 999 has no element"));
}
