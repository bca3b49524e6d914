/*
 * Checks the helpers for geometry, random draws and nodes, and the actions that move nodes along
 * curves or at changing speed, with numbers small enough to work out by hand. Pure functions are
 * called directly and their points compared within a small distance. Actions go through Mover,
 * which starts one on a node and then reads its offset from the start; its readings add up, so two
 * calls with half a second look at 0.5 and 1 second. Where a case is meant to raise an assertion,
 * the test announces it to the stage before it triggers it.
 */
#include "Classes/Util/GLShapeDrawer.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/QzMathUtil.h"
#include "Classes/Util/QzPathActions.h"
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/RandUtil.h"
#include "Classes/Util/Scheduler/AngleScheduler.h"
#include "engine/picture/Sprite.h"
#include "tests/support/GameStage.h"
#include <climits>
#include <cmath>
#include <gmock/gmock.h>
#include <set>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The tolerance of 0.05 absorbs rounding and the small errors of moving frame by frame.
MATCHER_P2(IsAt, x, y, "") { return arg.distance(Vec2(x, y)) < 0.05f; }

// Copies the points into a vector, as the matchers for elements need a standard container.
std::vector<Vec2> listOf(const PointArray* points)
{
    std::vector<Vec2> list;
    for (int i = 0; i < points->getCount(); ++i)
        list.push_back(points->getPoint(i));
    return list;
}

// A node at (1000, 1000), whose motion has been started and has had no time yet.
struct Mover {
    // Declared before the node, because the node is made in the scene of this stage and members
    // are initialised in order.
    GameStage test;
    Strong<Node> node = test.scene()->add(make<Node>(), {.at = {1000, 1000}});

    void start(Action motion)
    {
        node->run(std::move(motion));
        test.frames(1);
    }
    // Waits on top of the time already spent and returns the total offset, not the part covered
    // during this wait.
    Vec2 offsetAfter(float seconds)
    {
        test.wait(seconds);
        return node->getPosition() - Vec2(1000, 1000);
    }
};

} // namespace

TEST(QzMathUtil, FoldsAnglesAndFindsTheShorterTurn)
{
    // Whole turns are taken off until the angle fits between 0 and 2 pi, and 2 pi itself stays as
    // it is. Values that have no angle become 0 instead of spreading through later sums.
    const std::pair<float, float> folds[] = {{-pi / 2, 1.5f * pi}, {5 * pi, pi},  {2 * pi, 2 * pi},
                                             {1e9f, 0.57739542f},  {INFINITY, 0}, {NAN, 0}};
    for (auto [angle, folded] : folds) {
        QzMathUtil::adjustAngleToMPI2(angle);
        EXPECT_NEAR(angle, folded, 1e-5);
    }
    // The change is signed and goes the short way across zero, so from 0.1 to just below a full
    // turn it is -0.2. For an exact half turn, where both ways are equal, the result is positive.
    EXPECT_NEAR(QzMathUtil::getChangeAngle(0.1f, 2 * pi - 0.1f), -0.2, 1e-5);
    EXPECT_NEAR(QzMathUtil::getChangeAngle(-0.1f, 0.1f), 0.2, 1e-5);
    EXPECT_EQ(QzMathUtil::getChangeAngle(0, pi), pi);
    // The plain difference is 6.1, but the other way round is just 0.18.
    EXPECT_NEAR(QzMathUtil::getMinAbsAngleDistance(0.1f, 6.2f), 2 * pi - 6.1, 1e-5);
}

TEST(QzMathUtil, RaysBounceOffWalls)
{
    const Rect box(0, 0, 100, 100);
    const RectIntersectResult hit = QzMathUtil::getRectIntersectResult(box, {50, 50}, 0);
    // Edge 1 is the right one, running upward from (100, 0); the left one below is 3.
    EXPECT_EQ(hit.edgeIndex, 1);
    EXPECT_THAT((std::vector{hit.edgeStart, hit.point, hit.edgeEnd}),
                ElementsAre(IsAt(100, 0), IsAt(100, 50), IsAt(100, 100)));
    // The ray starts on the right edge and must find the opposite one, not the edge it stands on.
    // A bounce relies on this to get away from its wall.
    EXPECT_EQ(QzMathUtil::getRectIntersectResult(box, {100, 50}, pi).edgeIndex, 3);
    EXPECT_FALSE(QzMathUtil::getRectIntersectResult(box, {200, 50}, 0).hit);

    const float diagonal = std::sqrt(2.f);
    // The shot meets the right wall after 20 steps sideways, the top after 70 more and has 10
    // left, so it ends at (20, 90). Together that is 100 diagonals, the whole length.
    EXPECT_THAT(QzMathUtil::getShootPathPoints(box, {80, 10}, pi / 4, 100 * diagonal),
                ElementsAre(IsAt(100, 30), IsAt(30, 100), IsAt(20, 90)));
    // A shot that meets no wall gives just its end point. A start outside the box or a length that
    // is no number gives no points at all.
    EXPECT_THAT(QzMathUtil::getShootPathPoints(box, {50, 50}, 0, 10), ElementsAre(IsAt(60, 50)));
    EXPECT_THAT(QzMathUtil::getShootPathPoints(box, {-1, 50}, 0, 500), IsEmpty());
    EXPECT_THAT(QzMathUtil::getShootPathPoints(box, {50, 50}, 0, NAN), IsEmpty());
}

TEST(QzMathUtil, ABouncingShotAlwaysUsesItsWholeLength)
{
    GameStage test;
    // Adds up the parts of the path. The exchange returns the previous point and stores the
    // present one for the next part.
    const auto travelled = [](const Rect& box, Vec2 from, float angle) {
        float length = 0;
        for (const Vec2 point : QzMathUtil::getShootPathPoints(box, from, angle, 6000))
            length += point.distance(std::exchange(from, point));
        return length;
    };
    for (int i = 0; i < 3000; ++i) {
        const Rect box(RandUtil::randFloat(-500, 500), RandUtil::randFloat(-500, 500), RandUtil::randFloat(100, 1500),
                       RandUtil::randFloat(100, 2500));
        ASSERT_NEAR(travelled(box, box.center(), RandUtil::randFloat(-7, 7)), 6000, 0.5) << i;
        // Aims exactly at each corner, where two walls are met at once and a path could most
        // easily leave the box or stop early.
        for (const float x : {box.minX(), box.maxX()})
            for (const float y : {box.minY(), box.maxY()})
                ASSERT_NEAR(travelled(box, box.center(), (Vec2(x, y) - box.center()).heading()), 6000, 0.5)
                    << "corner " << i;
    }
}

TEST(QzMathUtil, LaysOutCurves)
{
    GameStage test;
    // The points start at the left end and run along the bottom to the right end.
    EXPECT_THAT(listOf(QzMathUtil::createEllipsePoints(100, 50, 3, {}, 0, pi, false)),
                ElementsAre(IsAt(-100, 0), IsAt(0, -50), IsAt(100, 0)));
    // Half the same ellipse, turned by a right angle and moved to (10, 20), so the left end is now
    // at the bottom. The last argument reverses the direction, and the path passes the left side.
    EXPECT_THAT(listOf(QzMathUtil::createEllipsePoints(100, 50, 3, {10, 20}, pi / 2, pi, true)),
                ElementsAre(IsAt(10, -80), IsAt(-40, 20), IsAt(10, 120)));
    // A single point has no step to the next, so it must not come from a division by the number of
    // gaps.
    EXPECT_THAT(listOf(QzMathUtil::createEllipsePoints(100, 50, 1, {}, 0, pi, false)), ElementsAre(IsAt(-100, 0)));
    EXPECT_THAT(listOf(QzMathUtil::createEllipsePoints(100, 50, -1, {}, 0, pi, false)), IsEmpty());
    EXPECT_THAT(listOf(QzMathUtil::getParaTrack(2, 50, 10, 3)), ElementsAre(IsAt(0, 0), IsAt(50, 20), IsAt(100, 0)));
    EXPECT_THAT(listOf(QzMathUtil::getParaTrack(1, 0, 10, 3)), testing::Each(IsAt(0, 0)));
    EXPECT_THAT(QzMathUtil::rotateCenterWithAngle({20, 10}, {10, 10}, pi / 2), IsAt(10, 20));
    // The two functions undo each other: falling 400 takes one second, and one second covers 400.
    EXPECT_FLOAT_EQ(QzMathUtil::getFallingDuration(1600, 2, 400), 1);
    EXPECT_FLOAT_EQ(QzMathUtil::getFallingHeight(1600, 2, 1), 400);

    // In x the overlap runs from 4 to 10, in y from 0 to 3, where the second rectangle ends.
    const Rect shared = QzMathUtil::getTwoRectIntersection({0, 0, 10, 10}, {4, -5, 20, 8});
    EXPECT_THAT(shared.origin, IsAt(4, 0));
    EXPECT_EQ(shared.size, Size(6, 3));

    // Where the cut falls is random, but both parts must be at least 3 long and together make up
    // the line.
    const std::vector<float> parts = QzMathUtil::splitLine(10, 2, 3);
    ASSERT_THAT(parts, ElementsAre(testing::Ge(3), testing::Ge(3)));
    EXPECT_NEAR(parts[0] + parts[1], 10, 1e-4);
    EXPECT_THAT(QzMathUtil::splitLine(10, -2, 3), IsEmpty());
}

TEST(RandUtil, DrawsWithinItsBounds)
{
    GameStage test;
    std::set<int> integers;
    std::set<std::vector<int>> orders;
    for (int i = 0; i < 200; ++i) {
        // Both bounds can come up, so 200 draws must yield exactly -1, 0 and 1.
        integers.insert(RandUtil::randInt(-1, 1));
        EXPECT_NEAR(RandUtil::randFloat(2, 4), 3, 1);
        std::vector<int> order = {1, 2, 3};
        RandUtil::shuffle(order);
        orders.insert(order);
    }
    EXPECT_THAT(integers, ElementsAre(-1, 0, 1));
    // Three numbers have six orders, and all of them must appear.
    EXPECT_EQ(orders.size(), 6u);
    // Bounds the wrong way round give 0, as for a list without entries whose last index is -1.
    EXPECT_EQ(RandUtil::randInt(0, -1), 0);
    int negatives = 0;
    for (int i = 0; i < 1000; ++i)
        negatives += RandUtil::randInt(INT_MIN, INT_MAX) < 0; // the range itself is no int
    EXPECT_NEAR(negatives, 500, 80);

    RandUtil::seed(5);
    // Braces fix the order of the two draws from left to right, here and in the comparison below;
    // with parentheses the compiler could swap them.
    const std::pair first{RandUtil::randFloat(0, 1), RandUtil::rand()};
    RandUtil::seed(5);
    // After an explicit seed this call must not choose a new one, or seeded tests could not be
    // repeated.
    RandUtil::setSrand();
    EXPECT_EQ((std::pair{RandUtil::randFloat(0, 1), RandUtil::rand()}), first);
}

TEST(KprCommon, PicksByWeight)
{
    GameStage test;
    int picks[3] = {};
    for (int i = 0; i < 4000; ++i)
        ++picks[KprCommon::getIndexFromVecWeight({1, 0, 3})];
    // One part in four of 4000 draws. An entry of weight 0 must not come up even once.
    EXPECT_NEAR(picks[0], 1000, 120);
    EXPECT_EQ(picks[1], 0);
    // An empty list also gives 0, which is no valid index for it, so a caller has to rule that
    // case out first.
    EXPECT_EQ(KprCommon::getIndexFromVecWeight({}), 0);
    EXPECT_EQ(KprCommon::getIndexFromVecWeight({0, 0}), 0);
    int sum = 0;
    for (int i = 0; i < 1000; ++i)
        sum += KprCommon::getIndexFromVecWeight({0, INT_MAX, INT_MAX});
    EXPECT_NEAR(sum, 1500, 80);
}

TEST(KprCommon, ReadsColorsAndScattersPoints)
{
    GameStage test;
    test.expectAssertion("convertToColor3B");
    // Two digits make one channel in either case of letters, so 1C is 28. The z counts as 0 and
    // leaves 6.
    EXPECT_EQ(KprCommon::convertToColor3B("1C1cz6"), (Color3B{28, 28, 6}));
    // The third digit stands alone and counts as the high one, which gives 240; the channel
    // without digits is 0.
    EXPECT_EQ(KprCommon::convertToColor3B("fff"), (Color3B{255, 240, 0}));

    for (int round = 0; round < 100; ++round) {
        const std::vector<Vec2> points = KprCommon::createRectPoints(2, 3, {10, 20, 300, 200});
        ASSERT_EQ(points.size(), 6u);
        for (int i = 0; i < 6; ++i) {
            // One point falls in each cell of 100 by 100, counted along the rows: number 4 belongs
            // to the cell at (110, 120).
            EXPECT_TRUE(Rect(10 + i % 3 * 100, 20 + i / 3 * 100, 100, 100).contains(points[i]));
            // Neighbours in a row, and below also those in a column, stay more than half a cell
            // apart, so the points look scattered but do not clump.
            EXPECT_TRUE(i % 3 == 0 || points[i].distance(points[i - 1]) > 50);
            EXPECT_TRUE(i < 3 || points[i].distance(points[i - 3]) > 50);
        }
    }
    // A rectangle without area still gives all its points, stacked on its origin.
    EXPECT_THAT(KprCommon::createRectPoints(1, 2, {5, 5, 0, 0}), ElementsAre(IsAt(5, 5), IsAt(5, 5)));
}

TEST(KprCommon, MovesNodesWithoutMovingTheirPicture)
{
    GameStage test;
    Node* from = test.scene()->add(make<Node>(), {.at = {100, 0}, .scale = 2});
    Node* to = test.scene()->add(make<Node>(), {.at = {0, 100}, .scale = 4});
    Node* node = from->add(make<Node>(), {.at = {200, 200}, .z = 5, .anchor = {0.5f, 0.5f}});
    node->setSize({100, 40});
    test.frames(1);

    KprCommon::changeAnchorPoint(node, {0, 0});
    // The node is 100 by 40, so its lower left corner lies 50 and 20 before the middle.
    EXPECT_THAT(node->getPosition(), IsAt(150, 180));
    // Without a new parent nothing may change, and the next call must find the node as it was.
    KprCommon::changeParent(node, nullptr);
    KprCommon::changeParent(node, to);
    EXPECT_EQ(node->getParent(), to);
    EXPECT_EQ(node->getZ(), 5);
    // At the old parent this was 100 + 2 * 150 and 2 * 180. The new parent is twice as large, so
    // the node's own scale drops to 0.5 and its real scale stays 2.
    EXPECT_THAT(node->getWorldPosition(), IsAt(400, 360));
    EXPECT_EQ(KprCommon::getNodeRealScale(node), 2);

    // No scale of its own could keep the size under a parent of scale 0, so the node keeps the 0.5
    // that it has.
    from->setScale(0);
    KprCommon::changeParent(node, from);
    EXPECT_EQ(node->getScale(), 0.5f);
}

TEST(KprCommon, CentersARowOfNodes)
{
    GameStage test;
    test.expectAssertion("adjustLineNodePoints");
    Node* left = test.scene()->add(make<Node>(), {.anchor = {0.5f, 0.5f}});
    Node* right = test.scene()->add(make<Node>(), {.scale = 2});
    left->setSize({100, 10});
    right->setSize({50, 10});

    KprCommon::adjustLineNodePoints({left, right}, {20}, {0, 7});
    // The right node counts with its scaled width, so the row takes 100 + 20 + 100 and starts at
    // -110. The left one is placed by its middle and the right one by its edge, hence -60 and 10.
    EXPECT_THAT((std::vector{left->getPosition(), right->getPosition()}), ElementsAre(IsAt(-60, 7), IsAt(10, 7)));
    // With one gap too few, the helper reports it and counts the gap as 0, so the row is 200 wide.
    KprCommon::adjustLineNodePoints({left, right}, {}, {});
    EXPECT_THAT((std::vector{left->getPosition(), right->getPosition()}), ElementsAre(IsAt(-50, 0), IsAt(0, 0)));
}

TEST(GLShapeDrawer, StretchesPicturesIntoShapes)
{
    GameStage test;
    test.writePicture("ui_line.png", 4, 2);
    test.writePicture("circle.png", 10, 10);

    const Sprite* line = GLShapeDrawer::drawLine({10, 0}, {10, 100}, {1, 2, 3}, 128, 6);
    // The picture of 4 by 2 is stretched to a length of 100 and a width of 6, so its corners lie 3
    // to either side of the line.
    EXPECT_THAT(line->toWorld({0, 0}), IsAt(13, 0));
    EXPECT_THAT(line->toWorld({4, 2}), IsAt(7, 100));
    EXPECT_EQ(line->getOpacity(), 128);

    std::vector<Vec2> corners;
    // Lists two opposite corners of each layer: left, bottom, top and right edge, then the
    // filling. The bottom and top fit between the sides, so no spot is covered twice and a
    // translucent frame has even corners.
    for (const Node* layer : GLShapeDrawer::drawRect({10, 20, 100, 40}, {}, 5, {})->getChildren())
        corners.insert(corners.end(), {layer->toWorld({}), layer->toWorld(layer->getSize())});
    EXPECT_THAT(corners, ElementsAre(IsAt(10, 20), IsAt(15, 60), IsAt(15, 20), IsAt(105, 25), IsAt(15, 55),
                                     IsAt(105, 60), IsAt(105, 20), IsAt(110, 60), IsAt(15, 25), IsAt(105, 55)));

    EXPECT_EQ(GLShapeDrawer::drawTempDot({}, true)->getScale(), 5);
    GLShapeDrawer::drawTempLine({}, {5, 5}, true, 1);
    GLShapeDrawer::drawTempRect({0, 0, 50, 50}, false);
    test.wait(0.6f);
    // Two shapes are left after 0.6 seconds and one after 1.1, when the line's one second is over.
    EXPECT_EQ(test.scene()->getChildren().size(), 2);
    test.wait(0.5f);
    EXPECT_EQ(test.scene()->getChildren().size(), 1);
}

TEST(QzVarActions, FollowTheirSpeedProfile)
{
    // At half time a steady speed has covered half the way, a growing one the square of 0.5, and a
    // falling one what is missing from that to 1.
    const std::pair<QzVarAction::VarType, float> halfway[] = {
        {QzVarAction::UNIFORM, 0.5f}, {QzVarAction::ACCELERATE, 0.25f}, {QzVarAction::DECELERATE, 0.75f}};
    for (const auto& [type, share] : halfway) {
        Mover mover;
        // One action is reversed and one copied, which shows that both keep the speed profile.
        // Reversing turns 90 degrees into -90.
        mover.start(together({QzMoveVarBy::create(1, {100, -40}, type), QzRotateVarBy::create(1, 90, type)->reverse(),
                              QzScaleVarBy::create(1, 2, -1, type)->copy()}));
        for (const float done : {share, 1.f}) {
            EXPECT_THAT(mover.offsetAfter(0.5f), IsAt(100 * done, -40 * done));
            EXPECT_NEAR(mover.node->getRotation(), -90 * done, 0.01);
            EXPECT_THAT(Vec2(mover.node->getScaleX(), mover.node->getScaleY()), IsAt(1 + 2 * done, 1 - done));
        }
    }
}

TEST(QzVarActions, ABrakingMoveLastsUntilItsEndSpeed)
{
    Mover mover;
    mover.test.expectAssertion("QzMoveVarBy");
    QzMoveVarBy* rush = QzMoveVarBy::create(500, 0, -500, {0.6f, -0.8f});
    float told = 0;
    rush->velocityFunc = [&](float speed) { told = speed; };
    mover.start(rush);
    EXPECT_FLOAT_EQ(told, -500);
    // Braking from 500 to 0 at 500 takes one second and covers 250, which in this direction is
    // (150, -200). The second second must add nothing.
    EXPECT_THAT(mover.offsetAfter(2), IsAt(150, -200));

    // None of these gives a usable braking time. The move must end at once and let the sequence go
    // on to its next step, which adds 1 in y for each of the four rounds.
    for (const float acceleration : {0.f, 500.f, -INFINITY, NAN}) {
        mover.start({QzMoveVarBy::create(500, 0, acceleration, {1, 0}), moveBy(0, {0, 1})});
        mover.test.frames(1);
    }
    EXPECT_THAT(mover.offsetAfter(0), IsAt(150, -196));
    EXPECT_THAT(mover.test.log(), HasSubstr("QzMoveVarBy"));
}

TEST(QzVarActions, EachStartReadsWhereTheNodeStands)
{
    Mover mover;
    QzMoveVarBy* across = QzMoveVarBy::create(1, {100, 7}, QzMoveVarBy::UNIFORM);
    QzMoveVarBy* up = QzMoveVarBy::create(0.5f, {7, 10}, QzMoveVarBy::DECELERATE);
    // Each move touches a single axis, so the 7 in the other one must leave no trace and both can
    // run side by side.
    across->updateMode = QzMoveVarBy::X_ONLY;
    up->updateMode = QzMoveVarBy::Y_ONLY;
    mover.start({together({across, repeat(2, up)}), QzMoveVarTo::create(1, {1000, 1000}, QzMoveVarBy::ACCELERATE),
                 QzMoveVarTo::create(0, {1005, 1005}, QzMoveVarBy::DECELERATE)});
    EXPECT_THAT(mover.offsetAfter(1), IsAt(100, 20));
    // Half a second into the way back, the accelerating move has covered a quarter of it: 100
    // becomes 75 and 20 becomes 15. It can know this start only by reading it when its turn comes.
    EXPECT_THAT(mover.offsetAfter(0.5f), IsAt(75, 15));
    // A move without duration still has to arrive.
    EXPECT_THAT(mover.offsetAfter(1), IsAt(5, 5));
}

TEST(QzVarActions, AnOrbitTurnsClockwiseAndWidensWithItsAngle)
{
    Mover mover;
    QzCircleVarBy* orbit = QzCircleVarBy::create(2, {950, 1000}, 100, 300, 360, QzCircleVarBy::ACCELERATE);
    std::vector<float> headings;
    orbit->setChangeRotationFunc([&](Node*, float heading) { headings.push_back(heading); });
    mover.start(orbit);
    // The orbit starts on its own radius of 100 around (950, 1000), not where the node stood. No
    // heading is told yet, since there has been no step.
    EXPECT_THAT(mover.offsetAfter(0), IsAt(50, 0));
    EXPECT_THAT(headings, IsEmpty());
    // After half the time a quarter of the angle is done: 90 degrees clockwise, straight below the
    // centre. The radius has grown by the same quarter, from 100 to 150.
    EXPECT_THAT(mover.offsetAfter(1), IsAt(-50, -150));
    EXPECT_LT(std::cos(headings.back()), -0.9);
    EXPECT_THAT(mover.offsetAfter(1), IsAt(250, 0));
}

TEST(QzPathActions, AJumpGoesAlongWithOtherMoves)
{
    Mover mover;
    EXPECT_EQ(QzJumpBy::create(1, {}, 50, -1), nullptr);
    QzJumpBy* jump = QzJumpBy::create(2, {200, 0}, 50, 2);
    float heading = 0;
    jump->setOnChangeAngleFunc([&](Node*, float angle) { heading = angle; });
    mover.start(jump);
    EXPECT_THAT(mover.offsetAfter(0.5f), IsAt(50, 50));
    // Something else lifts the node in mid-flight. The jump adds its steps to the present
    // position, so the 7 stays to the end.
    mover.node->setY(mover.node->getY() + 7);
    EXPECT_THAT(mover.offsetAfter(0.5f), IsAt(100, 7));
    // Just before landing, an arc 100 wide and 50 high falls twice as fast as it moves forward.
    EXPECT_NEAR(heading, std::atan2(-2, 1), 0.02);
    EXPECT_THAT(mover.offsetAfter(2), IsAt(200, 7));
}

TEST(QzPathActions, StepsTooShortToHaveADirectionTurnNothing)
{
    // Each flies to the upper left, in a straight line or along the rim of a huge circle.
    const Function<Action(float, Vec2, HeadingFunc)> flights[] = {
        [](float seconds, Vec2 way, HeadingFunc onHeading) -> Action {
            // A jump without height is a straight line.
            QzJumpBy* jump = QzJumpBy::create(seconds, way, 0, 1);
            jump->setOnChangeAngleFunc(onHeading);
            return jump;
        },
        [](float seconds, Vec2 way, HeadingFunc onHeading) -> Action {
            // Control points at one and two thirds of the way make the curve straight and its
            // speed even.
            QzBezierBy* bow = QzBezierBy::create(seconds, {way, way / 3, way * 2 / 3});
            bow->setChangeRotationFunc(onHeading);
            return bow;
        },
        [](float seconds, Vec2 way, HeadingFunc onHeading) -> Action {
            auto* points = make<PointArray>(2);
            points->append({});
            points->append(way);
            QzCardinalSplineBy* spline = QzCardinalSplineBy::create(seconds, points, 0);
            spline->setOnChangeAngleFunc(onHeading);
            return spline;
        },
        [](float seconds, Vec2 way, HeadingFunc onHeading) -> Action {
            const float radius = Vec2(4000, 3000).length();
            // The node stands at (4000, 3000) from the centre, so the rim there heads along (-3,
            // 4), the same direction as both ways below. The angle covers an arc as long as the
            // way, and its minus sign turns against the clock.
            auto* orbit = QzCircleVarBy::create(seconds, {-3000, -2000}, radius, radius,
                                                -toDegrees(way.length() / radius), QzCircleVarBy::DECELERATE);
            orbit->setChangeRotationFunc(onHeading);
            return orbit;
        },
    };
    for (const auto& flight : flights) {
        for (const float seconds : {0.25f, 0.4f, 1.f}) {
            // The second way is half a unit long, so a single frame moves the node by a tiny
            // fraction. Rounding in a position near 1000 could then give any direction.
            for (const Vec2 way : {Vec2(-60, 80), Vec2(-0.3f, 0.4f)}) {
                SCOPED_TRACE(testing::Message()
                             << "flight " << &flight - flights << ", " << seconds << " s, " << way.y);
                Mover mover;
                std::vector<float> headings;
                RunningAction laps = mover.node->run(
                    repeat(3, flight(seconds, way, [&](Node*, float heading) { headings.push_back(heading); })));
                mover.test.frames(5);
                // Pausing, resuming and starting a new lap are the moments when a step may have no
                // length. A heading computed from such a step would point elsewhere and fail
                // below.
                laps.pause();
                mover.test.frames(3);
                laps.resume();
                mover.test.wait(3.1f);
                // Makes sure that headings were told at all, as the next check would also accept
                // an empty list.
                EXPECT_GT(headings.size(), 10u);
                EXPECT_THAT(headings, testing::Each(testing::FloatNear(way.heading(), 0.08f)));
            }
        }
    }
}

TEST(QzPathActions, AHeadingFunctionMayRemoveItsNode)
{
    GameStage test;
    // A weak reference, so that the scene alone keeps the node alive and removal really destroys
    // it.
    const Weak<Node> bullet = test.scene()->add(make<Node>());
    QzJumpBy* jump = QzJumpBy::create(1, {100, 0}, 50, 1);
    // Past its top the jump heads downward, and the node is removed while its own action is still
    // in the middle of an update. The action must not touch it afterwards.
    jump->setOnChangeAngleFunc([](Node* node, float heading) {
        if (heading < 0)
            node->removeSelf();
    });
    bullet.get()->run(jump);
    test.wait(0.6f);
    EXPECT_FALSE(bullet);
}

TEST(QzPathActions, ReversedCurvesLeadBackTheSameWay)
{
    Mover mover;
    QzBezierBy* bow = QzBezierBy::create(1, {.end = {100, 0}, .control1 = {0, 80}, .control2 = {60, 40}});
    std::vector<float> headings;
    // Adds half a turn to the headings, for pictures drawn facing backwards.
    bow->setReverseAngle(true);
    bow->setChangeRotationFunc([&](Node*, float angle) { headings.push_back(angle); });
    auto* points = make<PointArray>(3);
    for (const Vec2 point : {Vec2(0, 0), Vec2(100, 0), Vec2(100, 70)})
        points->append(point);
    QzCardinalSplineBy* spline = QzCardinalSplineBy::create(1, points, 0);
    EXPECT_EQ(QzCardinalSplineBy::create(1, make<PointArray>(0), 0), nullptr);

    mover.start({bow, bow->reverse(), spline, spline->reverse()});
    // Eight readings, two for each action: the bow and its way back, then the spline and its way
    // back. The bow's middle is (3 * 60 + 100) / 8 and (3 * 80 + 3 * 40) / 8, that is (35, 45).
    for (const Vec2 point :
         {Vec2(35, 45), Vec2(100, 0), Vec2(35, 45), Vec2(0, 0), Vec2(100, 0), Vec2(100, 70), Vec2(100, 0), Vec2(0, 0)})
        EXPECT_THAT(mover.offsetAfter(0.5f), IsAt(point.x, point.y));
    EXPECT_NEAR(headings.at(0), pi * 3 / 2, 0.1); // it sets off upward
}

TEST(QzPathActions, AParabolaMeetsItsLandingPoint)
{
    const struct {
        Function<QzParabola*()> create;
        Vec2 halfway, end;
    } cases[] = {
        {[] { return QzParabola::create(1, 200, 100, 0, 1); }, {100, 100}, {200, 0}},
        {[] { return QzParabola::create(1, 200, 100, 0.5f, 1); }, {50, -25}, {100, -100}},
        {[] {
             return QzParabola::create(0.5f, {90, 75}, 100, 2);
         },
         {90, 75},
         {90, -300}},
        {[] {
             return QzParabola::create(0.5f, {0, 75}, 100, 1);
         },
         {0, 75},
         {0, 75}},
        {[] {
             return QzParabola::create(1, {30, 200}, 100, 1);
         },
         {30, 200},
         {30, 200}},
    };
    for (const auto& each : cases) {
        Mover mover;
        // No throw can meet this point, but the node must still get there. The stage has to be
        // told before create runs, as that is where the assertion is raised.
        if (each.end == Vec2(30, 200)) // its apex lies below the point
            mover.test.expectAssertion("create");
        mover.start(each.create());
        EXPECT_THAT(mover.offsetAfter(0.5f), IsAt(each.halfway.x, each.halfway.y));
        EXPECT_THAT(mover.offsetAfter(0.5f), IsAt(each.end.x, each.end.y));
    }
}

TEST(QzScheduler, OneThatStopsItselfDoesNotCostTheNextItsTurn)
{
    Mover mover;
    mover.test.expectAssertion("popScheduler");
    std::vector<float> first, second;
    // Stops itself while the manager is going through its schedulers. The one behind it must still
    // be called in the same round.
    QzScheduler* once = AngleScheduler::create(mover.node, [&](Node*, float angle) {
        once->stop();
        first.push_back(angle);
    });
    // Held by a strong reference, because it is used again after the manager has dropped all its
    // schedulers.
    const Strong<QzScheduler> lasting =
        AngleScheduler::create(mover.node, [&](Node*, float angle) { second.push_back(angle); });
    mover.test.frames(1);

    mover.node->setY(1010);
    QzSchedulerManager::getInstance()->manualUpdate(0.1f);
    QzSchedulerManager::getInstance()->manualUpdate(0.1f);
    QzSchedulerManager::getInstance()->clearAllSchedulers();
    QzSchedulerManager::getInstance()->manualUpdate(0.1f);
    EXPECT_THAT(first, ElementsAre(pi / 2));
    // The node moved up before the first update, which gives pi / 2. It stood still before the
    // second, which gives 0, and after the clearing nothing is called any more.
    EXPECT_THAT(second, ElementsAre(pi / 2, 0));
    // The manager no longer has this scheduler, so stopping it must end in a report and not in a
    // crash.
    lasting->stop();
    EXPECT_THAT(mover.test.log(), HasSubstr("popScheduler"));
}
