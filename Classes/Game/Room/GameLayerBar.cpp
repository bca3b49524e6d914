/*
 * Builds the bar out of pictures over the hidden ordinary map, then runs its shop. init lays out
 * the floor, the furniture and two contact checks; onEntered hands out what artifacts give for the
 * visit and makes the shop board, still hidden. From there control goes round: the mage touches
 * the counter area, the rabbit's animation plays, the board opens, and its callback closes it and
 * sets up a new check while artifacts are left.
 */
#include "Classes/Game/Room/GameLayerBar.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardBar.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/GameModifier.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/CollectCoinAction.h"
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Util/RandUtil.h"
#include <cmath>

namespace {

constexpr int columnCount = 7;
// In cells above the bottom of the floor: the line from which getTopGroundPoint counts its rows.
constexpr float topGroundRow = 10.5f;
constexpr float bottomThickness = 51;
constexpr float sideBarWidth = 34;
constexpr float tickBrickHeight = 47;
// Rolled for each brick, so about one in ten is a deep one.
constexpr float deepBrickChance = 0.1f;

constexpr int leastHeal = 100;
constexpr float healShare = 0.25f; // of the maximum HP
constexpr int maximumRaise = 50;   // for who needs no healing

// Pieces side by side that fill the rectangle.
void addStrip(Node* parent, const char* picture, int count, const Rect& area)
{
    const Size piece = {area.size.width / float(count), area.size.height};
    for (int i = 0; i < count; ++i)
        stretch(addPicture(parent, picture, {.at = area.origin + Vec2(i * piece.width, 0), .anchor = {0, 0}}), piece);
}

} // namespace

Vec2 GameLayerBar::getTopGroundPoint(float rowsDown, float columns) const
{
    // Rows count downwards and columns to the right. The carpet, at 7.5 rows down and column 3.5,
    // lies 10.5 - 7.5 = 3 cells above the bottom and in the middle of the seven columns.
    return m_floor.origin + Vec2(columns, topGroundRow - rowsDown) * m_cellSize;
}

bool GameLayerBar::init()
{
    if (!GameLayerBattleBase::init())
        return false;
    // The map is hidden but still needed, as its bounding box gives the floor that the bar is laid
    // out on.
    getGameMap()->setVisible(false);
    m_floor = getGameMap()->getMapBrickNodeBoundBox();
    m_cellSize = m_floor.size.width / columnCount;

    fillAroundFloor();
    // The floor, the cell size and this node must be set before the calls below, which place their
    // pictures by them.
    m_ground = getMapParent()->add(make<Node>(), {.z = mapZ::floor});
    initGroundBricks();
    initBorder();
    initGroundItems();
    initLamp();
    initBarCounter();
    initStool();
    initExitTips();
    addPicture(m_ground, "bar_carpet.png", {.at = getCarpetPoint()});
    addPicture(getMapParent(), "bar_blend_light.png",
               {.at = getTopGroundPoint(6, 3.5f), .z = mapZ::lighting, .scale = 4})
        ->setBlend(Blend::brighten);

    initCounterPlayerChecker();
    // A strip over the whole width, half a cell high, that ends at the line behind the counter.
    add(make<ContactPlayerChecker>([this] { openPassDoors(true); },
                                   Rect(getTopGroundPoint(0.5f, 0), {m_floor.size.width, m_cellSize / 2})));
    return true;
}

void GameLayerBar::initGroundBricks()
{
    // Rounded, since the division of floats can come out just under a whole number and would then
    // be cut to one row less.
    for (int row = 0; row < std::lround(m_floor.size.height / m_cellSize); ++row) {
        for (int column = 0; column < columnCount; ++column) {
            const std::string picture = RandUtil::randFloat(0, 1) < deepBrickChance
                                            ? numberedPicture("bar_deepbrick", RandUtil::randInt(1, 2))
                                            : numberedPicture("bar_brick", RandUtil::randInt(1, 5));
            Node* brick =
                addPicture(m_ground, picture, {.at = m_floor.origin + Vec2(column + 0.5f, row + 0.5f) * m_cellSize});
            brick->setScale(scaleForHeight(brick, m_cellSize));
        }
    }
}

void GameLayerBar::initBorder()
{
    // Wider than the floor by a side bar at each end, so that it also covers the bars' width. Its
    // six pieces therefore do not line up with the seven columns.
    addStrip(
        m_ground, "bar_tick_brick.png", 6,
        {getTopGroundPoint(0.5f, 0) - Vec2(sideBarWidth, 0), {m_floor.size.width + 2 * sideBarWidth, tickBrickHeight}});
    // The side bars start from this height too, so they run down past the floor along its
    // thickness.
    const float bottom = m_floor.minY() - bottomThickness;
    addStrip(m_ground, "bar_bottom_thickness.png", columnCount,
             {m_floor.minX(), bottom, m_floor.size.width, bottomThickness});
    for (const float x : {m_floor.minX() - sideBarWidth / 2, m_floor.maxX() + sideBarWidth / 2})
        addSideBar(m_ground, "bar_sidebar", x, bottom, getTopMapUIPosY());
    const Node* wall =
        addPicture(getMapParent(), "bar_enter.png", {.at = {m_floor.midX(), m_floor.minY() - 70}, .z = mapZ::edges});
    // Takes the height of the wall picture's lower edge, so it has to follow when the wall is
    // moved.
    getMapParent()->add(make<MapModifierBar>(wall->getY() - wall->getHeight() / 2), {.z = mapZ::modifier});
}

void GameLayerBar::initGroundItems()
{
    // The heart lies on the carpet when it is alone. With the reward NPC each moves 300 to its own
    // side, which leaves 600 between them.
    Vec2 heartPoint = getCarpetPoint();
    if (GameDropItemHelper::isRewardNPCAllowed()) {
        heartPoint.x -= 300;
        getDropItemHelper()->showRewardNPC(getCarpetPoint() + Vec2(300, 0));
    }
    // A base of 600 HP gives 150. One of 300 would give 75 and is raised to 100.
    const int heal = std::max(leastHeal, int(std::lround(PlayerBaseData::getBaseHPCount() * healShare)));
    make<BarBonusHeart>()->show(heal, maximumRaise, heartPoint);
}

void GameLayerBar::initLamp()
{
    for (const Vec2 point :
         CommonHelper::getGridPoints(getCarpetPoint(), 2, 2, m_floor.size.width + 2 * sideBarWidth, 350)) {
        const bool right = point.x > m_floor.midX();
        // A lamp on the right is anchored at its right edge and mirrored, so that both sides reach
        // inwards from their points.
        addPicture(getMapParent(), "bar_lamp.png", {.at = point, .z = mapZ::top, .anchor = {right ? 1.f : 0.f, 0.5f}})
            ->setFlipped(right, false);
    }
}

void GameLayerBar::initBarCounter()
{
    MapParent* map = getMapParent();
    auto* counter = make<Sprite>("bar_counter_table.png");
    // The counter hangs from the line by its top, so its height is taken off to get the lower left
    // corner. The same rectangle places the picture and the obstacle, which keeps what is seen and
    // what blocks together.
    const Rect area = {getTopGroundPoint(0, 0) - Vec2(0, counter->getHeight()), counter->getSize()};
    map->addChildWithPoint(counter, area.center());
    createObstaclePhysics(area);

    const Node* cabinet = addPicture(map, "bar_wine_cabinet.png",
                                     {.at = getTopGroundPoint(1, 0), .z = mapZ::top, .scale = 0.9f, .anchor = {0, 0}});
    // The cabinet's width is multiplied by its scale of 0.9 to find its right edge as drawn, where
    // the fridge begins.
    addPicture(map, "bar_fridge.png",
               {.at = getTopGroundPoint(0.5f, 0) + Vec2(cabinet->getWidth() * cabinet->getScale(), 0),
                .z = mapZ::top,
                .anchor = {0, 0}});
    addPicture(m_ground, "bar_counter_carpet.png", {.at = getTopGroundPoint(1.25f, 0.5f), .anchor = {0, 1}});
    addPicture(m_ground, "bar_decorations_1.png", {.at = getTopGroundPoint(3, 0) - Vec2(10, 0), .anchor = {0, 0}});

    const Vec2 corner = {area.maxX(), area.minY()};
    m_bartender = map->add(BaseSkeletonAnimation::create("rabit"),
                           {.at = corner + Vec2(-1.8f * m_cellSize, 150), .z = counter->getZ() + 1});
    m_bartender->setRepeatAnimation("stay");
    // The order from back to front is counter, rabbit, then tablecloth and tip. All of it is
    // counted from the counter's z, so it holds wherever the counter stands.
    const int inFront = m_bartender->getZ() + 1;
    addPicture(map, "bar_tablecloth.png", {.at = corner + Vec2(-133, 273), .z = inFront, .anchor = {1, 1}});
    m_counterTip = addPicture(map, "bar_Interactive_tips.png", {.at = getTopGroundPoint(1.7f, 2), .z = inFront});
}

void GameLayerBar::initStool()
{
    for (const float rowsDown : {2.f, 3.5f}) {
        const Vec2 point = getTopGroundPoint(rowsDown, 6.5f);
        // The picture is anchored near its foot, and the obstacle is placed from the same point,
        // so the two move together.
        getMapParent()->addChildWithPoint(make<Sprite>("bar_stool.png"), point)->setAnchor({0.5f, 0.15f});
        createObstaclePhysics(point - Vec2(0, m_cellSize / 8), Size(0.6f, 0.5f) * m_cellSize);
    }
}

void GameLayerBar::initExitTips()
{
    m_exitHints = getMapParent()->add(make<Node>(), {.at = getTopGroundPoint(2.6f, 5.25f), .z = mapZ::floor});
    // Shown when the shop board is closed for the first time, and left on after that.
    m_exitHints->setVisible(false);
    // Two pairs of hints: 30 apart within a pair, and one cell size between the pairs.
    for (const float y : {0.f, 30.f, 30 + m_cellSize, 60 + m_cellSize})
        CommonActionHelper::runRepeatFadeAction(
            addPicture(m_exitHints, "bar_exit_hint.png", {.at = {0, y}, .anchor = {0.5f, 0}}), 1, 0, 255);
}

void GameLayerBar::onEntered()
{
    GameLayerBattleBase::onEntered();
    doSomethingOnBar();
    m_shop = make<ArtifactSelectBoardBar>(Function<void()>(this, &GameLayerBar::onPlayerBuyArtifactComplete));
    m_shop->setVisible(false);
    m_shop->runEnter()->setZ(1); // below the counter of coins
    // onLeft brings the volume back, so the two calls must stay a pair.
    BGMController::getInstance()->lowerMusicVolume();
    getPlayerSkillManager()->refreshSkills(false);
}

void GameLayerBar::onLeft() { BGMController::getInstance()->recoverMuiscVolume(); }

// What artifacts give for a visit.
void GameLayerBar::doSomethingOnBar()
{
    // The values are floats and lose their fraction here, so anything below 1 gives nothing.
    if (const int heal = int(roomValue(PDTypeBarRecoverHP)); heal > 0)
        current::player()->addCurrentHP(heal, true);
    if (const int coins = int(roomValue(PDTypeBarCoin)); coins > 0)
        CollectCoinAction::collectWithNumber(coins);
    // Read from the base values of the run, unlike the two above, which take the room's copy with
    // whatever has been added to it.
    if (runValue(PDTypeBarUpgradeSkill) != 0)
        GameHelper::upgradeRandSkill(0, 1);
}

// It spans columns 2 to 3, from 50 above the fifth row line to 200 above it. showBuyArtifactBoard
// puts the mage at row 5.5, column 2.5, straight below and half a cell plus 50 away. Moving one
// means moving the other, or he may stand in the area when the next check is set up.
Rect GameLayerBar::getCounterArea() const { return {getTopGroundPoint(5, 2) + Vec2(0, 50), {m_cellSize, 150}}; }

void GameLayerBar::initCounterPlayerChecker()
{
    add(make<ContactPlayerChecker>([this] { onPlayerBarCounterTrigger(); }, getCounterArea()));
}

void GameLayerBar::onPlayerBarCounterTrigger()
{
    // Control stays off until onPlayerBuyArtifactComplete turns it on. In between, the board opens
    // only from the callback of the animation, so if that callback is lost the mage can no longer
    // move.
    setRockerEnabled(false);
    AudioSer::getInstance()->playEffect(EffectType::barKeeperWakes);
    m_bartender->setOnceAnimation("buy", {}, [this] { showBuyArtifactBoard(); });
    m_counterTip->setVisible(false);
}

void GameLayerBar::showBuyArtifactBoard()
{
    getPlayerCoinUI()->setAutoUpdateCoin(true);
    getPlayerEntity()->setPosition(getTopGroundPoint(5.5f, 2.5f)); // a step back, from where he can come again
    m_shop->setVisible(true);
}

void GameLayerBar::onPlayerBuyArtifactComplete()
{
    getPlayerCoinUI()->refreshCoin();
    getPlayerCoinUI()->setAutoUpdateCoin(false);
    m_shop->setVisible(false);
    setRockerEnabled(true);
    // The "buy" animation was started as a single run, so the idle one has to be set going again.
    m_bartender->setRepeatAnimation("stay");
    m_exitHints->setVisible(true);
    AudioSer::getInstance()->playEffect(EffectType::barPurchaseDone);
    if (!current::player()->canGetCoins()) // he has just bought his last
        getDropItemHelper()->dismissRewardNPC();
    // With nothing left to sell no new check is set up, and the counter stays quiet for the rest
    // of the visit.
    if (m_shop->hasArtifacts())
        initCounterPlayerChecker();
    current::player()->resetDataOnDataChanged();
}
