/*
 * Lays out a hall over the base's map, which is hidden but still gives the measures. initData
 * turns the stage's width and the map's bounds into a floor rectangle and a cell size, and the
 * building steps after it take their points from these. Two contact areas then drive the room:
 * crossing the middle of the floor opens the lift, and reaching the lift's foot has the base walk
 * the mage out to a normal room. Floor, ground node and lift must therefore exist before the
 * triggers are set.
 */
#include "Classes/Game/Room/GameLayerLobby.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Game/Game/Effect/SnowFlakeView.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/LobbyDoor.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "engine/node/Stage.h"
#include <cmath>

namespace {

constexpr float sideMargin = 50;
constexpr float porchDepth = 682; // below the floor, where the mage begins
constexpr float wayInWidth = 464;
constexpr float usualCellSize = 173;
constexpr int startRow = 3;

// In the ground node.
constexpr int topWallZ = 1;
constexpr int liftZ = 2;
constexpr int lightsZ = 3;

// Stands a picture on the point, with the line that is so far above its lower edge.
Node* addStanding(Node* parent, const char* picture, Vec2 point, float footLine, int z)
{
    Node* sprite = addPicture(parent, picture, {.at = point, .z = z});
    // With the anchor on the foot line, the picture keeps its place on the floor when it is scaled
    // later, as the top wall is. A picture 940 high with its line at 235 is anchored at a quarter
    // of its height.
    sprite->setAnchor(anchorAt(sprite, {sprite->getWidth() / 2, footLine}));
    return sprite;
}

} // namespace

bool GameLayerLobby::init()
{
    if (!GameLayerBattleBase::init())
        return false;
    // Hidden, not removed: initData still reads its brick bounds, and the mage's first cell its
    // column count.
    getGameMap()->setVisible(false);
    initData();
    addPicture(getMapParent(), "lobby_bg_light.png", {.at = getBottomCenter(), .scale = 6});
    // The steps below add to this node, so it has to come first. Depths such as liftZ count only
    // among its children; against the rest of the map parent they all lie at the floor's depth.
    m_ground = getMapParent()->add(make<Node>(), {.z = mapZ::floor});
    initEnter();
    initBricks();
    initSideBar();
    initStairs();
    initPillar();
    m_lift = m_ground->add(make<LobbyDoor>(), {.at = getTopCenter(), .z = liftZ});
    initTopWall();
    if (GameDefineData::s_xmas)
        initXmasNode();
    initTriggers();
    placePlayer({startRow, getGameMap()->getColumnCount() / 2});
    if (!getDropItemHelper()->checkShowLobbyItems())
        initGuide();
    return true;
}

void GameLayerLobby::initData()
{
    const Rect bricks = getGameMap()->getMapBrickNodeBoundBox();
    const float width = stage::size().width - 2 * sideMargin;
    // On a stage 1080 wide the floor gets 980. 980 / 173 rounds to 6, the lowest bit makes it 7,
    // and the cells become 140 wide.
    m_columns = int(std::lround(width / usualCellSize)) | 1; // odd, so that one column leads up to the lift
    m_cellSize = width / float(m_columns);
    // The cast drops a broken row and one more is taken off, so at least one cell's height of the
    // map stays free above the floor. With cells of 140 and bricks 2500 high, 1818 / 140 gives 12,
    // and so 11 rows.
    m_rows = int((bricks.size.height - porchDepth) / m_cellSize) - 1;
    m_floor = {sideMargin, bricks.minY() + porchDepth, width, float(m_rows) * m_cellSize};
}

void GameLayerLobby::initEnter()
{
    addStanding(m_ground, "lobby_enter.png", getBottomCenter(), 918, 0);
    // One block on each side of the way in, as deep as the porch. A floor 980 wide leaves (980 -
    // 464) / 2 = 258 for each.
    const Size wall = {(m_floor.size.width - wayInWidth) / 2, porchDepth};
    for (const float x : {m_floor.minX(), m_floor.maxX() - wall.width})
        createObstaclePhysics(Rect({x, m_floor.minY() - porchDepth}, wall));
}

void GameLayerLobby::initBricks()
{
    constexpr float brickEdge = 5; // of each picture, which the row below covers
    for (int row = 0; row < m_rows; ++row) {
        for (int column = 0; column < m_columns; ++column) {
            // The pictures repeat in squares of two by two: 1 and 2 in turn on even rows, 3 and 4
            // on odd ones.
            Node* brick = addPicture(m_ground, numberedPicture("lobby_brick", 1 + column % 2 + row % 2 * 2),
                                     {.at = getGridPoint(row + 0.5f, column + 0.5f)});
            brick->setScale(m_cellSize / std::max(1.f, brick->getHeight() - brickEdge));
        }
    }
    // The block stands on the floor's upper edge and rises 100 from there, so it begins just where
    // the exit area ends and leaves that area open to the mage.
    createObstaclePhysics(getTopCenter(), {m_floor.size.width, 100});
}

void GameLayerLobby::initSideBar()
{
    // The sprite is made only to be measured. A bar centred this far outside the floor's edge
    // reaches 8 into the floor, whatever its width.
    const float outward = (make<Sprite>("lobby_sidebar_bottom.png")->getWidth() - 16) / 2;
    for (const float side : {-1.f, 1.f}) {
        const float x = m_floor.midX() + side * m_floor.size.width / 2;
        addSideBar(m_ground, "lobby_sidebar", x + side * outward, m_floor.minY(), m_floor.maxY());
        createObstaclePhysics({x, m_floor.minY()}, {10, m_floor.size.height});
    }
}

void GameLayerLobby::initStairs()
{
    // The anchors keep both stairs within the floor: one reaches up from the lower edge, the other
    // down from the upper.
    for (Node* stair : {addPicture(m_ground, "lobby_stair.png", {.at = getBottomCenter(), .anchor = {0.5f, 0}}),
                        addPicture(m_ground, "lobby_stair.png", {.at = getTopCenter(), .anchor = {0.5f, 1}})})
        stretch(stair, {m_floor.size.width, stair->getHeight()});
}

void GameLayerLobby::initPillar()
{
    for (const float column : {0.35f, m_columns - 0.35f}) {
        // Dividing by a float keeps the pillars halfway up the hall when the rows are odd: 11 rows
        // give 5.5.
        const Vec2 point = getGridPoint(m_rows / 2.f, column);
        addStanding(getMapParent(), "lobby_pillar.png", point, 235, mapZ::obstacleAt(point));
        createObstaclePhysics(point, {94, 94});
    }
}

void GameLayerLobby::initTopWall()
{
    Node* wall = addStanding(m_ground, "lobby_top_wall.png", getTopCenter(), 391, topWallZ);
    // The larger scale wins, so the wall covers the stage's size both ways. A picture of 1000 by
    // 1500 on a stage of 1080 by 1920 needs 1.08 and 1.28, and gets 1.28.
    wall->setScale(std::max(scaleForWidth(wall, stage::size().width), scaleForHeight(wall, stage::size().height)));
}

void GameLayerLobby::initXmasNode()
{
    const Vec2 top = getTopCenter();
    const Vec2 sky = top + Vec2(0, stage::size().height / 2);
    addPicture(m_ground, "lobby_snow_door.png", {.at = top + Vec2(0, 450), .z = liftZ, .scale = 1.1f});
    addPicture(m_ground, "lobby_snow_left.png", {.at = getBottomCenter() + Vec2(-421, 25), .scale = 1.1f});
    addPicture(m_ground, "lobby_snow_right.png", {.at = getBottomCenter() + Vec2(440, 50), .scale = 1.1f});
    addPicture(m_ground, "xmas_flowerring.png", {.at = top + Vec2(0, 430), .z = liftZ, .anchor = {0.5f, 1}});
    const SnowFlakeView::Weather snow = {.picture = "lobby_snowflake.png",
                                         .startHeight = sky.y + 50,
                                         .endHeight = -50,
                                         .largestScale = 1,
                                         .interval = 0.3f,
                                         .speedFactor = 1,
                                         .spin = false};
    getMapParent()->add(make<SnowFlakeView>(snow), {.z = mapZ::top});
    addColorLights(m_ground, sky, 100, lightsZ);
}

Rect GameLayerLobby::getExitArea() const { return Rect::around(getTopCenter() - Vec2(0, 50), {295, 100}); }

void GameLayerLobby::initTriggers()
{
    // As wide as the floor, so the mage cannot walk round it on his way up, and low enough that
    // the lift is told to open before he comes to the exit area.
    add(make<ContactPlayerChecker>([this] { m_lift->open(); },
                                   Rect(m_floor.minX(), m_floor.midY(), m_floor.size.width, 100)));
    add(make<ContactPlayerChecker>([this] { playerPassDoor(getTopCenter() + Vec2(0, 50), GuankiaType::normal); },
                                   getExitArea()));
}

void GameLayerLobby::initGuide()
{
    if (LocalDataSer::getInstance()->getValue(LocalDataType::firstRoomGuide)) {
        addPicture(m_ground, "game_guide_1.png", {.at = m_floor.center()});
        VelmoraEventMgr::getInstance()->eventGuide(VqGuideType::Move);
    } else if (CommonData::getInstance()->isNormalGame()) {
        Node* panel = m_ground->add(make<NineSlice>("lobby_tips_text_bg.png"), {.at = m_floor.center()});
        const std::string tip = ResConfigSer::getInstance()->getRandLoadingTips();
        if (tip.empty())
            return;
        const Node* label = m_ground->add(BaseLabel::create(tip, 50, Size(600, 0), true), {.at = m_floor.center()});
        // The panel is added first to lie behind the text, but sized last, since its size follows
        // from the wrapped label. A label of 600 by 120 gets a panel of 700 by 190.
        panel->setSize({label->getWidth() + 100, label->getHeight() + 70});
    }
}
