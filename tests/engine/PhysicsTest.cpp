/*
 * Checks which contacts the physics world reports, with what normal and point, and how it answers
 * point, area and ray queries. The fixture's put places walls and bullets on a movable map, and
 * step advances the world by one frame and returns the contacts as '+' for begin and '-' for
 * separate. Since the map can move, turn and mirror under the shapes, the tests can tell movement
 * among the shapes from movement of the whole.
 */
#include "engine/app/Loop.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/test/TestStage.h"
#include <gtest/gtest.h>

namespace {

constexpr int wall = 1;
constexpr int bullet = 2;

class Physics : public testing::Test {
protected:
    Physics()
    {
        // Otherwise running frames would step the world too, and step would no longer be the one
        // place where contacts arise.
        world.setStepsItself(false);
        test.scene()->listenToContacts({
            .begin =
                [this](PhysicsContact& contact) {
                    story += '+';
                    normal = contact.getNormal();
                    point = (contact.getPoints().front() + contact.getPoints().back()) / 2;
                    partners.push_back(contact.getShapeA()->getNode());
                    return false;
                },
            .separate = [this] { story += '-'; },
        });
    }

    Node* put(int kind, Outline outline, Vec2 at, float rotation = 0)
    {
        Node* node = map->add(make<Node>(), {.at = at, .rotation = rotation});
        // The kinds serve as mask bits and as tag. wall + bullet - kind gives the other kind, 3 -
        // 1 = 2 or 3 - 2 = 1, so a body meets the opposite kind and never its own.
        node->setBody(make<PhysicsBody>(outline, PhysicsMasks{unsigned(kind), unsigned(wall + bullet - kind)}, kind));
        return node;
    }

    std::string step()
    {
        world.step(frameInterval);
        return std::exchange(story, "");
    }

    // The order matters: what the contact listener writes to stands before `test` and so outlives
    // the stage, while `world` and `map` are initialised from `test` and must follow it.
    std::string story;
    Vec2 normal, point;
    std::vector<Node*> partners;
    TestStage test;
    PhysicsWorld& world = test.scene()->getPhysics();
    Node* map = test.scene()->add(make<Node>());
};

TEST_F(Physics, AContactBeginsOnceWhateverTheReasonAndSeparatesOnce)
{
    put(wall, Outline::box({100, 100}), {0, 0});
    put(wall, Outline::box({100, 100}), {-10, 0}); // walls do not meet walls
    const Strong<Node> shot = put(bullet, Outline::circle(10), {65, 0});
    shot->setVisible(false);
    EXPECT_EQ(step(), "");
    // A circle stays a circle and takes the larger factor: its radius grows to 20, so it reaches
    // from 65 to 45, past the wall's edge at 50 but not the second wall's at 40.
    shot->setScale(1, 2);
    EXPECT_EQ(step(), "+");
    EXPECT_EQ(step(), "");
    shot->getBody()->setEnabled(false);
    shot->getBody()->setEnabled(true);
    EXPECT_EQ(step(), "-+");
    shot->removeSelf();
    EXPECT_EQ(step(), "-");
    map->add(shot.get());
    EXPECT_EQ(step(), "+");
    shot->getBody()->setOffset({50, 0});
    EXPECT_EQ(step(), "-");
}

TEST_F(Physics, TheCameraBeginsAndEndsNothing)
{
    put(wall, Outline::box({1100, 100}), {0, 0});
    put(bullet, Outline::box({80, 40}), {300, 70}); // flush
    // The wall's top is at 50. This box reaches down to 49 and touches; the one above ends at
    // exactly 50 and does not. Rounding in the moving and turning map must not change either.
    put(bullet, Outline::box({80, 40}), {0, 69});
    EXPECT_EQ(step(), "+");
    for (int i = 0; i < 200; ++i) {
        map->setPosition({float(i) * 7.3f, float(i) * -11.7f});
        map->setRotation(float(i % 3 - 1) * 0.5f);
        ASSERT_EQ(step(), "");
    }
}

TEST_F(Physics, TheNormalIsThatOfTheWallsFace)
{
    // Turned by 40 degrees, the middle of its upper end lies near (4, -28), about 22 above the
    // wall's underside at -50. The normal must point down, out of the wall, although the bullet
    // was created first.
    put(bullet, Outline::box({10, 200}), {-60, -105}, 40); // older than the wall, and its nose in the wall's underside
    put(wall, Outline::box({1000, 100}), {0, 0});
    EXPECT_EQ(step(), "+");
    EXPECT_NEAR(normal.distance({0, -1}), 0, 1e-4);
    EXPECT_TRUE(Rect(-25, -51, 35, 25).contains(point)) << point.x << ' ' << point.y;
}

TEST_F(Physics, TheNormalIsOfTheSideTheBulletCameFrom)
{
    put(wall, Outline::box({100, 100}), {0, 0})->getBody()->dynamic = false;
    const struct {
        const char* what;
        Size size;
        float rotation;
        Vec2 from, to;
    } shots[] = {
        {"just below a corner", {10, 10}, 0, {-57, 52}, {-15, 50}},
        {"beyond the middle", {10, 10}, 0, {-56, 0}, {10, 0}},
        {"thicker than the wall", {150, 150}, 45, {-160, 0}, {-140, 0}},
    };
    for (const auto& [what, size, rotation, from, to] : shots) {
        Node* shot = put(bullet, Outline::box(size), from, rotation);
        step();
        shot->setPosition(to);
        // The whole map moves in the same step, so the first shot travels 42 - 90 = -48 in the
        // world, away from the face it hits. What counts is its movement relative to the wall.
        map->setPosition(map->getPosition() + Vec2(-90, 30));
        EXPECT_EQ(step(), "+") << what;
        EXPECT_EQ(normal, Vec2(-1, 0)) << what;
        shot->removeSelf();
    }
}

TEST_F(Physics, WhatLiesDeepInABlastIsHitWhereItStands)
{
    put(wall, Outline::circle(300), {0, 0});
    put(bullet, Outline::box({50, 50}), {60, 0});
    EXPECT_EQ(step(), "+");
    // The box lies wholly inside the circle, and the point expected is the middle of its left
    // side, 60 - 25 = 35.
    EXPECT_EQ(point, Vec2(35, 0));
}

TEST_F(Physics, ContactsAreReportedInTheOrderOfCreation)
{
    std::vector<Node*> shots;
    for (int i = 0; i < 20; ++i)
        shots.push_back(put(bullet, Outline::box({10, 10}), {float(i), 0}));
    // Switching a body off and on must not send it to the end of the order.
    shots[3]->getBody()->setEnabled(false);
    shots[3]->getBody()->setEnabled(true);
    put(wall, Outline::box({100, 100}), {0, 0});
    step();
    EXPECT_EQ(partners, shots);
}

TEST_F(Physics, HollowShapesTouchWithTheirBorderAndFlatOnesNotAtAll)
{
    put(wall, Outline::box({100, 100}, false), {0, 0});
    Node* shot = put(bullet, Outline::box({10, 10}), {0, 0});
    EXPECT_EQ(step(), "");
    shot->setX(-47); // on the side that closes the loop
    EXPECT_EQ(step(), "+");
    shot->setScale(0, 1);
    EXPECT_EQ(step(), "-");
}

TEST_F(Physics, QuestionsAreAnsweredForTurnedShapesWhereTheyStandNow)
{
    Node* bar = put(wall, Outline::box({1100, 100}), {0, 0});
    EXPECT_EQ(world.shapesAt({0, 49}).size(), 1u);
    EXPECT_EQ(world.shapesAt({0, 50}).size(), 0u);
    EXPECT_EQ(world.shapesIn({500, 49, 80, 40}).size(), 1u);
    EXPECT_EQ(world.shapesIn({500, 50, 80, 40}).size(), 0u);
    EXPECT_EQ(world.shapesAt({0, 0}, [](int tag) { return tag == bullet; }).size(), 0u);

    // Half a degree lowers the top edge at x = 500 from 50 to about 45.6, so an area from 49 up is
    // free. At x = -460 it rises to about 54 and reaches the area from 52 up. No step runs in
    // between.
    map->setRotation(0.5f); // its right end sinks, within the same bounding box
    EXPECT_EQ(world.shapesIn({500, 49, 80, 40}).size(), 0u);
    EXPECT_EQ(world.shapesIn({-540, 52, 80, 40}).size(), 1u);

    map->setScale(-1, 1);
    const auto found = world.shapesAt({0, 0});
    ASSERT_EQ(found.size(), 1u);
    bar->removeSelf();
    // The result must remain usable after its node has left the scene.
    EXPECT_EQ(found[0]->getTag(), wall);
    EXPECT_EQ(world.shapesAt({0, 0}).size(), 0u);
}

TEST_F(Physics, ABodySitsInTheMiddleOfItsNodeWhateverTheAnchor)
{
    Node* node = put(wall, Outline::box({20, 10}), {100, 100});
    node->setSize({200, 100});
    // The node's lower left corner is at (100, 100), so its middle is (200, 150). The corners
    // below are measured from there.
    const auto found = world.shapesAt({200, 150});
    ASSERT_EQ(found.size(), 1u);
    EXPECT_EQ(found[0]->getCorners()[0], Vec2(-10, -5));
    EXPECT_EQ(found[0]->getCorners()[1], Vec2(10, -5));
}

TEST_F(Physics, ARayLeavesTheWallItStartsOnAndFindsTheNextOfACorner)
{
    Node* top = put(wall, Outline::box({1000, 100}), {0, 550});
    Node* right = put(wall, Outline::box({100, 1000}), {550, 0});
    put(wall, Outline::circle(50), {0, 0}); // the ray starts inside it

    const auto first = world.cast({0, 2}, Vec2(0, 2) + Vec2::polar(pi / 4, 5000));
    ASSERT_FALSE(first.empty());
    EXPECT_EQ(first[0].shape->getNode(), top);
    EXPECT_EQ(first[0].normal, Vec2(0, -1));

    // The first hit is at (498, 500), on the top wall itself. The new ray must not report that
    // wall again, and it meets the right one two units further, at (500, 498).
    const auto second = world.cast(first[0].point, first[0].point + Vec2::polar(-pi / 4, 5000));
    ASSERT_EQ(second.size(), 1u);
    EXPECT_EQ(second[0].shape->getNode(), right);
    EXPECT_NEAR(second[0].point.distance({500, 498}), 0, 0.01f);

    const auto across = world.cast({900, 0}, {-900, 0});
    ASSERT_EQ(across.size(), 2u);
    EXPECT_NEAR(across[1].point.x, 50, 0.01f);
}

TEST_F(Physics, AmongHundredsEachBodyIsFoundByItsPlaceAndFromEverySide)
{
    std::vector<Node*> nodes;
    for (int i = 0; i < 200; ++i)
        nodes.push_back(
            put(wall, Outline::box({10, 20}), {float(i % 15 * 100 - 700), float(i / 15 * 100 - 700)}, float(i)));
    for (int i = 0; i < 200; i += 3)
        nodes[i]->getBody()->setEnabled(false);

    for (int i = 0; i < 200; ++i) {
        const Vec2 at = nodes[i]->getPosition();
        // The ray reaches 40 to each side, while the next body is 100 away and at most about 11 in
        // radius, so it can hit none but its own.
        const Vec2 reach = Vec2::polar(float(i), 40);
        const auto hits = world.cast(at - reach, at + reach);
        ASSERT_EQ(hits.size(), i % 3 ? 1u : 0u) << i;
        ASSERT_EQ(world.shapesAt(at).size(), hits.size()) << i;
        ASSERT_TRUE(hits.empty() || hits[0].shape->getNode() == nodes[i]) << i;
    }
}

TEST_F(Physics, OnlyGravityMovesANode)
{
    world.setGravity({0, -2500});
    world.setStepsItself(true);
    Node* resting = put(wall, Outline::circle(5), {0, 0});
    Node* spark = put(wall, Outline::circle(5), {0, 0});
    spark->getBody()->setGravity(true);
    spark->getBody()->setVelocity({60, 0});
    test.frames(60);
    EXPECT_EQ(resting->getPosition(), Vec2(0, 0));
    // Velocity grows before the position moves, so the fall is 2500 / 60² * (1 + 2 + ... + 60) =
    // 2500 / 3600 * 1830 = 1270.8, not the 1250 of the exact formula.
    EXPECT_NEAR(spark->getPosition().distance({60, -1270.8f}), 0, 0.1f);
}

} // namespace
