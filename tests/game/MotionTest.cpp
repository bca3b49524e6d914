/*
 * Moves the game's sprites, movers and effects on a UiStage and checks where they stand after a
 * given time. Motions supplies four pictures of 100 by 100, from which expected sizes follow, and
 * two helpers: addDot puts a sprite on the scene and steer sends a node towards a fixed target.
 * Time passes through test.frames and test.wait, and many nodes free themselves or return to a
 * pool meanwhile. A test that looks at such a node later uses Weak to see whether it is gone or
 * Strong to keep it alive.
 */
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/Caches.h"
#include "Classes/Base/LoadingNode.h"
#include "Classes/Game/Component/ButtonWipeLight.h"
#include "Classes/Game/Component/CollectObjectAction.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Component/FollowActionNode.h"
#include "Classes/Game/Component/LightSpotRisingEffect.h"
#include "Classes/Game/Component/RingEffects.h"
#include "Classes/Game/Component/ScrollObjects.h"
#include "Classes/Game/Component/SparkEffect.h"
#include "engine/picture/Shapes.h"
#include "tests/support/UiStage.h"
#include <algorithm>
#include <gtest/gtest.h>

namespace {

class Motions : public testing::Test {
protected:
    Motions()
    {
        for (const char* name : {"dot.png", "circle.png", "bullet_blast_ring.png", "home_selector_wipes.png"})
            test.addPicture(name, {100, 100});
    }

    BaseSprite* addDot(Vec2 point = {}) { return test.scene()->add(BaseSprite::create("dot.png"), {.at = point}); }
    // The mover is added to the scene and not to the node it moves, so it can outlive that node.
    // The speed is 600 units a second. A lifeTime of 0 sets no limit: the turning test uses it for
    // a flight of over two seconds.
    FollowActionNode* steer(Node* moved, Vec2 target, float turnRate, float lifeTime = 0)
    {
        return test.scene()->add(make<FollowActionNode>(
            moved, [target] { return target; }, 600, turnRate, lifeTime));
    }

    UiStage test;
};

// The box takes in the scale but not the rotation of 90: it is 100 * 2 = 200 wide and 100 high.
// With the anchor in the middle of the bottom edge it starts at x = 300 - 100 = 200.
TEST_F(Motions, ASpriteKnowsItsBoxAndItsHeading)
{
    Node* parent = test.scene()->add(make<Node>(), {.at = {100, 100}});
    BaseSprite* sprite = parent->add(BaseSprite::create("dot.png"), {.anchor = {0.5f, 0}});
    sprite->setScale(2, 1);
    BaseNode::setNodeWorldPosition(sprite, {300, 400});
    sprite->setAngle(0);
    sprite->setAngleData(1);
    EXPECT_EQ(sprite->getRotation(), 90);
    EXPECT_AT(sprite->getWorldBoundBox().origin, 200, 400);
    EXPECT_AT(sprite->getWorldBoundBox().size, 200, 100);
}

TEST_F(Motions, BoundEffectsGoWithTheirOwnerUnlessTheyWentBefore)
{
    auto* owner = test.scene()->add(make<BaseNode>());
    BaseSprite* trail = addDot();
    const Weak<Node> watched = trail;
    BaseSprite* spark = addDot();
    BaseSprite* pooled = test.scene()->add(SpriteCacheMgr::getInstance()->getSprite("dot.png"));
    trail->run(forever(moveBy(1, {100, 0})));
    // When the owner dies its list holds one effect twice, one that is already destroyed, and one
    // that went back to the pool and has a new user by then.
    for (Node* effect : {trail, trail, spark, pooled})
        owner->appendBoundObjectOnDead(effect);
    spark->removeSelfNextFrame();
    pooled->removeSelf();
    owner->removeSelfWithDelay(0.5f);
    owner->removeSelfWithDelay(5);
    test.wait(0.4f);
    ASSERT_EQ(test.scene()->add(SpriteCacheMgr::getInstance()->getSprite("dot.png")), pooled);
    EXPECT_TRUE(trail->isVisible());

    const Weak<Node> living = owner;
    // Steps by single frames, because the trail is hidden but still alive for just a moment after
    // its owner has gone, and a longer wait would miss that state.
    while (living)
        test.frames(1);
    ASSERT_TRUE(watched) << "it goes a frame later";
    EXPECT_FALSE(trail->isVisible());
    const Strong<Node> kept = trail;
    const Vec2 last = trail->getPosition();
    test.wait(0.2f);
    EXPECT_EQ(trail->getPosition(), last);
    EXPECT_FALSE(trail->getParent());
    EXPECT_TRUE(pooled->isShown() && pooled->getParent()) << "its next user keeps it";
}

TEST_F(Motions, BlastsShareTheirRings)
{
    const auto blast = [&] { return test.scene()->add(make<EfficientCircleToRing>(Color3B{}, 100)); };
    const Weak<Node> first = blast();
    // Plain pointers that are read after the blast has ended. They stay valid because the rings go
    // back to the pool and are not freed.
    const auto rings = findAll<BaseSprite>(first);
    ASSERT_EQ(rings.size(), 15u);
    EXPECT_NE(findAll<BaseSprite>(blast()), rings) << "they are in use";
    test.wait(0.35f);
    EXPECT_FALSE(first);
    EXPECT_NEAR(rings.back()->getCurrentSize().width, 151, 0.1f);

    rings.front()->setVisible(false);
    EXPECT_EQ(findAll<BaseSprite>(blast()), rings);
    EXPECT_TRUE(rings.front()->isVisible());
    SpriteCacheMgr::getInstance()->releaseAll();
    test.wait(0.1f);
    EXPECT_NEAR(rings.front()->getCurrentSize().width, 200, 0.1f);
}

TEST_F(Motions, ALoadingNodeCompletesOnceAfterItHasLeft)
{
    bool ready = false;
    int completed = 0;
    Node* page = test.scene()->add(make<Node>());
    page->add(LoadingNode::create([&] { return ready; },
                                  [&, page] {
                                      // Adds 1 only if the loading node has already left the page.
                                      // The page is then removed from inside the callback, which
                                      // the caller has to survive.
                                      completed += page->getChildren().empty();
                                      page->removeSelf();
                                  }));
    test.frames(3);
    EXPECT_EQ(completed, 0);
    ready = true;
    test.frames(3);
    EXPECT_EQ(completed, 1);
}

TEST_F(Motions, ASkeletonPlaysOnceThenLoopsTheNextAnimation)
{
    BaseSkeletonAnimation* mage = test.scene()->add(BaseSkeletonAnimation::create("player_attack", 0.5f));
    ASSERT_TRUE(mage->getSkeleton());
    EXPECT_EQ(mage->getSkeletonSize(), mage->getSkeleton()->getSize() / 2);

    int completed = 0;
    const float seconds = mage->setOnceAnimation("attack", "run", [&] { ++completed; });
    ASSERT_GT(seconds, 0.1f);
    test.wait(seconds - 0.05f);
    EXPECT_EQ(completed, 0);
    test.wait(5);
    EXPECT_EQ(completed, 1);
    const Vec2 head = mage->getBonePoint("head");
    test.frames(5);
    EXPECT_NE(mage->getBonePoint("head"), head);
}

TEST_F(Motions, WhoWaitsForAMissingSkeletonGoesOn)
{
    BaseSkeletonAnimation* chest = test.scene()->add(BaseSkeletonAnimation::create("missing", 2));
    const Weak<Node> watched = chest;
    EXPECT_EQ(chest->getSkeletonSize(), Size::ZERO);
    EXPECT_AT(chest->getBonePoint("lid"), 0, 0);

    int opened = 0;
    // This callback adds 10 and the later one adds 1, so a final value of 1 tells that the first
    // was dropped and the second ran once.
    chest->setOnceAnimation("open", "", [&] { opened += 10; });
    chest->setRepeatAnimation("idle");
    test.frames(3);
    EXPECT_EQ(chest->setOnceAnimation("open", "idle", [&] { ++opened; }), 0);
    EXPECT_EQ(opened, 0);
    test.frames(5);
    EXPECT_EQ(opened, 1);

    chest->setOnceAnimation("open", "idle", [chest] { chest->setOnceAnimationAndRemove("fade"); });
    test.wait(0.2f);
    EXPECT_FALSE(watched);
}

TEST_F(Motions, AMoverTurnsNoFasterThanItMayAndStopsAtItsTarget)
{
    BaseSprite* shot = addDot();
    std::vector<float> headings;
    int stops = 0;
    auto* mover = shot->add(make<FollowActionNode>(
        shot, [] { return Vec2(0, 1500); }, 600, 1, 0, nullptr, [&](float heading) { headings.push_back(heading); }));
    mover->setStartAngle(0);
    // The expression ++stops > 0 counts the call and returns true. The shot is removed here
    // although the mover is its child, so the mover must last until the callback returns.
    mover->setOnStopFunc([&] {
        EXPECT_LT(shot->getPosition().distance({0, 1500}), 10);
        shot->removeSelf();
        return ++stops > 0;
    });
    test.wait(5);
    EXPECT_EQ(stops, 1);

    float fastest = 0;
    // Reads headings 0 to 59, so the flight has to last 60 updates; 1500 units at 600 a second
    // take at least 2.5 s. The first heading, 3 * pi / 3600 = pi / 1200, is a twentieth of the
    // full step of pi / 60.
    for (std::size_t i = 1; i < 60; ++i)
        fastest = std::max(fastest, headings[i] - headings[i - 1]);
    EXPECT_NEAR(headings[0], 3 * pi / 3600, 1e-4) << "the turning begins gently";
    EXPECT_NEAR(fastest, pi / 60, 1e-4);
}

TEST_F(Motions, AMoverWhoseTimeIsUpOrWhoIsCalledOffFliesOnStraight)
{
    BaseSprite* shot = addDot();
    // After 0.5 s the shot is at 300, short of its target, and its time is up. Reaching 600 shows
    // that it flew on past 450.
    steer(shot, {450, 0}, 0, 0.5f);
    BaseSprite* slow = addDot();
    steer(slow, {0, 9000}, 0)->setCurrentVelocity(0);
    BaseSprite* calledOff = addDot();
    const auto isFarEnough = [calledOff] { return calledOff->getX() > 200; };
    const auto dodging = [=] { return isFarEnough() ? Vec2(0, 9000) : Vec2(450, 0); };
    calledOff->add(make<FollowActionNode>(calledOff, dodging, 600, 0, 0, isFarEnough));
    test.wait(1);
    EXPECT_AT(calledOff->getPosition(), 600, 0);
    EXPECT_AT(shot->getPosition(), 600, 0);
    EXPECT_NEAR(slow->getY(), 455, 1);
}

TEST_F(Motions, AMoverThatOutlivesItsNodeFallsSilent)
{
    BaseSprite* shot = addDot();
    // The stop function uses a plain pointer to the shot, so a call after the removal would touch
    // freed memory. The lifeTime of 0.2 s runs out within the wait.
    steer(shot, {9000, 0}, 0, 0.2f)->setOnStopFunc([shot] { return shot->isVisible(); });
    test.frames(2);
    shot->removeSelf();
    test.wait(0.5f); // the address sanitizer has the word

    // This node stays alive outside the scene, so the mover has to notice the removal itself and
    // not merely the destruction of the node.
    const Strong<Node> pooled = addDot();
    int stops = 0;
    steer(pooled, {9000, 0}, 0, 0.2f)->setOnStopFunc([&] { return ++stops > 0; });
    test.frames(2);
    pooled->removeSelf();
    const Vec2 last = pooled->getPosition();
    test.wait(0.5f);
    EXPECT_EQ(pooled->getPosition(), last);
    EXPECT_EQ(stops, 0);
}

TEST_F(Motions, EveryCoinScattersAndArrivesOnce)
{
    const Vec2 counter = {621, 2100};
    for (const int count : {0, 1, 20}) {
        std::vector<Node*> coins;
        // One counter for each coin. With a count of 0 both vectors compared at the end are empty,
        // and the same check holds.
        std::vector<int> arrivals(count);
        CollectObjectAction(
            {621, 500}, counter, count, [&] { return coins.emplace_back(addDot()); },
            [&](int index) {
                ++arrivals[index];
                EXPECT_LT(coins[index]->getPosition().distance(counter), 45);
                EXPECT_FALSE(coins[index]->isVisible());
            });
        test.wait(0.2f);
        if (count > 1) {
            EXPECT_LT(coins.front()->getX(), 621 - 235);
            EXPECT_GT(coins.back()->getX(), 621 + 235);
        }
        test.wait(4);
        EXPECT_EQ(arrivals, std::vector(count, 1));
    }
}

TEST_F(Motions, ASinglePickupFliesStraightOrBent)
{
    for (const float bend : {0.f, pi / 2}) {
        BaseSprite* pickup = addDot();
        const Weak<Node> watched = pickup;
        Vec2 landed;
        CollectSingleObjectAction(
            {0, 0}, {1200, 0}, bend, [&] { return pickup; }, [&] { landed = pickup->getPosition(); });
        test.wait(0.5f);
        EXPECT_EQ(pickup->getY() > 20, bend != 0);
        EXPECT_GT(pickup->getScale(), 1.15f);
        test.wait(0.7f);
        EXPECT_AT(landed, 1200, 0);
        EXPECT_FALSE(watched);
    }
}

TEST_F(Motions, EffectsCleanUpAfterThemselves)
{
    BaseSprite* card = addDot();
    SparkEffect::create()->show(card);
    card->add(make<CircleToRing>())->runDisappearAction();
    RingNode* ring = card->add(RingNode::create(100, 20));
    ring->runRadiusAction(1, 100, 300, true);
    LightSpotRisingEffect::create()->show({0, 0, 100, 100}, 0.5f, 0.1f, card);

    test.wait(0.2f);
    EXPECT_EQ(card->getChildren().size(), 4);
    // The ring starts with radius 100 and width 20, so the stencil cuts a hole of radius 80 at
    // scale 1. The width must stay 20: at radius 130 the hole has to be 110, a scale of 1.375.
    const float hole = 80 * findAll<ClipNode>(ring)[0]->getStencil()->getScale();
    EXPECT_GT(hole, 100);
    EXPECT_NEAR(ring->getCircleSp()->getCurrentSize().width / 2 - hole, 20, 0.1f);
    test.wait(2.5f);
    EXPECT_TRUE(card->getChildren().empty());
}

TEST_F(Motions, LightSpotsComeFasterWithTheirRate)
{
    int spots = 0;
    auto* effect = LightSpotRisingEffect::create()->show({0, 0, 100, 100}, 0, 0.1f, test.scene());
    effect->setOnSpotCreateFunc([&] { ++spots; });
    // An interval of 0.1 s gives 10 spots a second and the rate of 2 doubles that, so two seconds
    // bring about 40.
    effect->changeRate(2);
    test.wait(2);
    EXPECT_NEAR(spots, 40, 1);
}

TEST_F(Motions, TheWipeLightRestsAtTheTopOnly)
{
    const Node* light = findAll<BaseSprite>(test.scene()->add(make<ButtonWipeLight>(50, Vec2(), Vec2(0, 200))))[0];
    EXPECT_AT(light->getPosition(), 0, -60);
    test.wait(1.9f);
    EXPECT_AT(light->getPosition(), 0, 260);
    test.wait(2.35f);
    EXPECT_NEAR(light->getY(), 100, 5);
}

TEST_F(Motions, WhatScrollsOutJoinsTheOtherEnd)
{
    const auto makeCloud = [] { return BaseSprite::create("dot.png"); };
    test.scene()->add(ScrollObjects::create({}, 0, makeCloud, 500, 100, 0));
    const auto clouds =
        findAll<BaseSprite>(test.scene()->add(ScrollObjects::create({0, 0}, 3, makeCloud, 500, 100, 0)));
    // A cloud's own x changes when it jumps, by 3 * 500 = 1500, and not while it drifts. At 100
    // units a second a cloud 100 wide is out after 50 units: the first after 0.5 s, the second 500
    // units later at 5.5 s. The checks come at 0.45 s and 5.65 s.
    test.wait(0.45f);
    EXPECT_EQ(clouds[0]->getX(), 0);
    test.wait(5.2f);
    EXPECT_EQ(clouds[0]->getX(), 1500);
    EXPECT_EQ(clouds[1]->getX(), 2000);
}

TEST_F(Motions, ADropEndsWhereTheNodeStood)
{
    BaseSprite* chest = addDot({300, 500});
    bool landed = false;
    EXPECT_FLOAT_EQ(CommonActionHelper::runDropToGroundAction(chest, [&] { landed = true; }), 0.7f);
    EXPECT_GT(chest->getY(), 2208);
    test.wait(0.65f);
    EXPECT_FALSE(landed);
    test.wait(0.1f);
    EXPECT_TRUE(landed);
    EXPECT_AT(chest->getPosition(), 300, 500);
    EXPECT_EQ(chest->getAnchor(), Vec2(0.5f, 0.5f));
}

TEST_F(Motions, PanelsSlideInFromBeyondEachEdge)
{
    using Helper = CommonActionHelper;
    // The place outside is the panel's own place mirrored at the screen edge: 2 * 2208 - 500 =
    // 3916 at the top and 2 * 1242 - 300 = 2184 at the right. At the edges at 0 the sign changes.
    for (const auto& [edge, outside] : {std::pair{Helper::MOVE_UP, Vec2(300, 3916)},
                                        {Helper::MOVE_DOWN, {300, -500}},
                                        {Helper::MOVE_LEFT, {-300, 500}},
                                        {Helper::MOVE_RIGHT, {2184, 500}}}) {
        BaseSprite* panel = addDot({300, 500});
        // Starts another motion first, which the slide has to replace: the exact comparison at
        // 0.15 s, while the panel waits outside, would fail if both ran.
        Helper::runMoveAndBackAction(panel, 1, {0, 50}, true);
        Helper::runMoveOutOrInAction(panel, edge, true, 0.2f, 0.2f);
        test.wait(0.15f);
        EXPECT_EQ(panel->getPosition(), outside);
        test.wait(0.5f);
        EXPECT_AT(panel->getPosition(), 300, 500);
    }
}

TEST_F(Motions, NumbersJumpToBothSidesInTurnAndPopUpsGo)
{
    BaseSprite* first = addDot();
    BaseSprite* second = addDot();
    CommonActionHelper::runSubHPAction(first, 1);
    CommonActionHelper::runSubHPAction(second, 1);
    CommonActionHelper::runAddHPAction(addDot());
    CommonActionHelper::runCommonTextAction(addDot());
    CommonActionHelper::runLeaveGroundAction(addDot());
    CommonActionHelper::runFadeOutAndMoveUpAction(addDot(), 0.5f, true);
    BaseSprite* kept = addDot();
    // With false as the last argument the sprite is not removed after fading, so it is the one
    // sprite left, at opacity 0.
    CommonActionHelper::runFadeOutAction(kept, 0.5f, false);
    test.wait(0.4f);
    EXPECT_LT(first->getX(), -70);
    EXPECT_GT(second->getX(), 70);
    test.wait(0.6f);
    EXPECT_EQ(findAll<BaseSprite>(test.scene()), std::vector{kept});
    EXPECT_EQ(kept->getOpacity(), 0);
}

} // namespace
