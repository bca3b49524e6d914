/*
 * Carries what a room with the mage in it needs, whether or not there is a fight: cell grids, the
 * bodies and shadows of the bricks, doors, menu, rocker and the way out. init only builds;
 * onEntered adds the skill manager and reaches readyBattle, at once or after a banner, and from
 * there on the physics and the updates run. In a frame the physics steps first, then the mage
 * moves, the map follows him, and cells and depths are brought up to date. The rocker drives the
 * mage through playerStartMove, playerMoving and playerStopMove, which share m_playerMoving, until
 * playerPassDoor takes the control away.
 */
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Game/Component/Rocker.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Effect/Banner/GameBannerWarnEffect.h"
#include "Classes/Game/Game/Effect/Banner/NewNegaArtifactEffect.h"
#include "Classes/Game/Game/Effect/WalkingDust.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/BaseObstacle.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Entity/Player/PlayerMover.h"
#include "Classes/Game/Game/Entity/Player/PlayerPointer.h"
#include "Classes/Game/Game/GameNode/Dialog/PauseLayer.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/PassDoor.h"
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Game/Helper/Physics/PhysicsController.h"
#include "Classes/Game/Game/Helper/ShakeMgr.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/Tables/GuankiaTypeInfoSer.h"
#include "Classes/Service/Tables/MapInfoSer.h"
#include "Classes/Util/QzTimeRecord.h"
#include "Classes/Util/QzTimeUtil.h"
#include "engine/app/Loop.h"
#include "engine/node/Stage.h"

namespace {

constexpr int barDoorsMap = 3; // whose doors every bar has
constexpr int queenRoomStartRow = 2;
constexpr int flatRoofObstacleId = 3; // casts no shadow
constexpr float walkOutSlowness = 1.25f;

void openPauseUnlessBusy()
{
    // An open dialog counts as busy, so that the pause screen does not come on top of it.
    if (GlobalData::getInstance()->getDialogCount() < 1)
        PauseLayer::show();
}

// Bullets fly at the height of a hand, so a brick stops them a little above its cell. At the lower and the upper
// wall it reaches out, so that none slips between.
Rect getBulletBox(Rect cells, const Rect& bricks)
{
    constexpr float lift = 30;
    // The upper edge rises by 30 in both cases, only the lower one differs. In a wall area from 0
    // to 1000, cells from 300 to 400 become 330 to 430, while cells from 0 to 100 reach from one
    // cell below zero up to 130.
    if (cells.minY() < bricks.minY() + 10) {
        cells.origin.y -= MapPos::cellSize;
        cells.size.height += MapPos::cellSize + lift;
    } else {
        cells.origin.y += lift;
    }
    // The edge compared here already contains the lift: with the wall's top at 1000, cells ending
    // at 951 now end at 981, count as touching it and grow by 400.
    if (cells.maxY() > bricks.maxY() - 20)
        cells.size.height += 400;
    return cells;
}

} // namespace

GameLayerBattleBase::GameLayerBattleBase()
{
    instanceGameLayerBattleBase = this;
    listen(loop::beforeUpdate, {this, &GameLayerBattleBase::onMainLoppStart});
    listen(GameEvent::ENTER_BACKGROUND, [] { openPauseUnlessBusy(); });
    listen(GameEvent::GAME_INTERRUPTED, [] { openPauseUnlessBusy(); });
    BackKeyHelper::getInstance()->push(this, [this] {
        if (isAwake()) // else it is paused already, or in its last frame
            openPauseUnlessBusy();
    });
}

// Takes out the handler pushed in the constructor, which captured `this` and must not be called
// after the room is gone.
GameLayerBattleBase::~GameLayerBattleBase() { BackKeyHelper::getInstance()->pop(this); }

bool GameLayerBattleBase::init()
{
    if (!GameLayerBase::init())
        return false;
    using enum ObstacleType;
    // The grids overlap on purpose: a pit is in three of them, while a thorn's cell is an obstacle
    // but not a blocked one. They are filled before the steps below, which already read them.
    m_obstacleCells = getVisitedObstaclePosMap({normal, sunken, thorn, dynamicThorn});
    m_normalCells = getVisitedObstaclePosMap({normal});
    m_sunkenCells = getVisitedObstaclePosMap({sunken});
    m_blockedCells = getVisitedObstaclePosMap({normal, sunken});

    adjustObstacleZorders();
    createNormalObstaclePhysics();
    createNormalObstacleShadows();
    initPlayer();
    // Comes after initPlayer, as one of the links points at m_player.
    linkPlayerData();
    const GuankiaTypeInfo* type = GuankiaTypeInfoSer::getGuankiaTypeInfo(current::record().type);
    // Rooms that fail this test keep m_doors null, and openPassDoors then does nothing.
    if (type && type->hasPassDoors && !current::record().isQueenBoss())
        initPassDoor();
    // Present from here on, but not stepped before m_ready is set.
    m_physicsController = add(make<PhysicsController>());
    m_shakeMgr = add(make<ShakeMgr>(getGameScreen()));
    m_drops = add(make<GameDropItemHelper>());
    initMenu();
    return true;
}

// The inner bricks of a column are drawn with its top one, so that whoever walks beside the wall is not cut by each.
void GameLayerBattleBase::adjustObstacleZorders()
{
    // Laid out by cell, so that the neighbours above and below a brick are found without a search.
    CellGrid<BaseObstacle*> bricks(m_normalCells.getRowCount(), m_normalCells.getColumnCount());
    for (BaseObstacle* brick : getNormalObstacles())
        bricks.set(brick->getMapPos(), brick);
    std::vector<BaseObstacle*> upward = getNormalObstacles();
    GameHelper::sortObstacles(upward);
    // Runs from the top down, because each brick takes its depth from the one above, which must be
    // settled by then. For bricks in rows 2 to 5, row 5 keeps its Z, row 4 gets that plus 1 and
    // row 3 that plus 2; row 2 has no brick below it and keeps its own.
    for (auto brick = upward.rbegin(); brick != upward.rend(); ++brick) {
        const MapPos cell = (*brick)->getMapPos();
        if (const BaseObstacle* above = bricks[cell + MapPos{1, 0}]; above && bricks[cell + MapPos{-1, 0}])
            (*brick)->setZ(above->getZ() + 1);
    }
}

void GameLayerBattleBase::createNormalObstaclePhysics()
{
    // Neighbouring bricks come as joined rectangles, one body for each. These bodies are of the
    // bullet kind only; the other kind is made by createObstaclePhysics.
    for (const Rect& cells : GameHelper::computeObstacleRects(ObstacleType::normal))
        createObstacleBulletPhysics(getBulletBox(cells, getGameMap()->getMapBrickNodeBoundBox()));
}

void GameLayerBattleBase::createNormalObstacleShadows()
{
    Node* shadows = getMapParent()->add(make<Node>(), {.z = mapZ::thorns});
    for (const BaseObstacle* brick : getNormalObstacles()) {
        if (current::record().isQueenBoss() && brick->getObstacleId() == flatRoofObstacleId)
            continue;
        // The middle of the brick's lower left cell, which matters for bricks larger than one
        // cell. If a cell were 100 wide, a brick of 200 by 200 around (300, 300) would have its
        // corner at (200, 200) and its shadow at (250, 250).
        const Vec2 cellMiddle = brick->getPosition() - brick->getSize() / 2 + Vec2(1, 1) * MapPos::cellSize / 2;
        addPicture(shadows, "map_brick_shadow.png", {.at = cellMiddle, .anchor = {50.f / 116, 72.f / 122}});
    }
}

void GameLayerBattleBase::createObstaclePhysics(const Rect& rect, Node* parent)
{
    // Without a parent the body goes to the map, so `rect` is then in map coordinates.
    createStaticBody(parent ? parent : getMapParent(), PhysicsKind::obstacle, rect);
}

void GameLayerBattleBase::createObstaclePhysics(Vec2 point, Size size, Node* parent)
{
    // `point` is the middle of the lower edge: (100, 50) with a size of 40 by 20 covers x from 80
    // to 120 and y from 50 to 70.
    createObstaclePhysics(Rect(point - Vec2(size.width / 2, 0), size), parent);
}

void GameLayerBattleBase::createObstacleBulletPhysics(const Rect& rect)
{
    createStaticBody(getMapParent(), PhysicsKind::bulletBlocker, rect);
}

void GameLayerBattleBase::initPlayer()
{
    m_player = getMapParent()->add(make<PlayerEntity>());
    m_player->initForBattle();
    // The middle column, counted from 0: column 5 of 11. With an even number it is the one right
    // of the middle, 5 of 10.
    placePlayer({current::record().isQueenBoss() ? queenRoomStartRow : 0, getGameMap()->getColumnCount() / 2});
}

// Only around it, since it covers the rest. The colour reaches a little under it, so that no seam shows.
void GameLayerBattleBase::fillAroundFloor()
{
    const Rect floor = getGameMap()->getMapCharacterBoundBox(false);
    const auto [width, height] = stage::size();
    const auto [red, green, blue] = MapInfoSer::getMapInfo(current::record().mapId)->backgroundColor;
    // The lower and the upper strip are a screen wider on either side and so cover the corners;
    // the side strips need only the height of the floor. With a floor from 0 to 1000 and a screen
    // 700 wide, the lower strip runs from -700 to 1700.
    for (const Rect& side : {Rect(floor.minX() - width, floor.minY() - height, floor.size.width + 2 * width, height),
                             Rect(floor.minX() - width, floor.maxY(), floor.size.width + 2 * width, height),
                             Rect(floor.minX() - width, floor.minY(), width, floor.size.height),
                             Rect(floor.maxX(), floor.minY(), width, floor.size.height)})
        m_childCreator.createColorRectNode(side, {red, green, blue, 255}, getMapParent(), mapZ::background);
}

void GameLayerBattleBase::placePlayer(MapPos cell) { setEntityPosition(m_player, cell); }

void GameLayerBattleBase::linkPlayerData()
{
    current::player()->setBattleLinks({
        .showChangeTips = {m_player, &PlayerEntity::hpOrArmorChangeTips},
        .showHeal = {this, [](int amount, bool raised) { GameEffectHelper::showPlayerAddHPHint(amount, raised); }},
        .showMaximumLost = {this, [](int amount) { GameEffectHelper::showPlayerSubHPHint(amount); }},
        .onArmorLost = {this,
                        [] {
                            // Rooms without a fight share these links, and there is no battle
                            // there for the helper to work on.
                            if (current::battle())
                                BattleHelper::onPlayerArmorLose();
                        }},
    });
}

void GameLayerBattleBase::initPassDoor()
{
    const int mapId = current::record().isBonfire() ? barDoorsMap : current::record().mapId;
    const Rect bricks = getGameMap()->getMapBrickNodeBoundBox();
    Node* wall = addPicture(getMapParent(), mapPicture(mapId, "door_base"),
                            {.at = {bricks.midX(), bricks.maxY()}, .z = mapZ::doorBase, .anchor = {0.5f, 0}});
    // Only the width changes, so the height still gives the upper edge of the wall in the next
    // line.
    stretch(wall, {bricks.size.width, wall->getHeight()});
    m_topMapUIPosY = bricks.maxY() + wall->getHeight();
    m_doors = getMapParent()->add(make<PassDoorGroup>(mapId), {.z = mapZ::doors});
}

void GameLayerBattleBase::initMenu()
{
    auto* pause =
        add(make<Menu>(), {.z = 1})->add(QzScaleButton::create("game_btn_pause.png", [] { PauseLayer::show(); }));
    pause->setInitScale(0.8f);
    pause->setOpacity(150);
    // The position is the middle of the button, hence half its scaled height. With a height of
    // 100, a scale of 0.8 and a safe top of 1000 it lies at 935, and its upper edge 25 below the
    // safe top. The scale must be set before this.
    pause->setPosition({100, getSafeTop() - 25 - pause->getHeight() * pause->getScaleY() / 2});
}

float GameLayerBattleBase::getSafeTop() { return stage::size().height - (screen::isTall() ? 90 : 0); }

void GameLayerBattleBase::onEntered()
{
    // Must exist before readyBattle: the rocker made there leads to playerStartMove, which uses it
    // without a check.
    m_skillManager = add(make<PlayerSkillManager>());
    if (GameRoot::getInstance()->isBattleGaming())
        m_skillManager->refreshSkills(true);
    // Moves the map so that the mage starts at half the height of the screen: with the map at 0,
    // the mage at 200 and a screen 1000 high, the map goes to 300 and he appears at 500.
    getMapParent()->setY(getMapParent()->getY() + stage::size().height / 2 - m_player->getY());

    PlayerCoinUI* coins = addPlayerCoinUI();
    coins->setAutoUpdateCoin(false);
    coins->setVisible(false);
    AudioSer::getInstance()->playEffect(EffectType::liftLeft);
    // When a banner is shown, its end calls readyBattle, so the room gets ready once on either
    // way.
    if (!checkBannerWarnBeforeBattle())
        readyBattle();
}

bool GameLayerBattleBase::checkBannerWarnBeforeBattle()
{
    // A resumed room was entered before and goes straight on without a banner.
    if (CommonData::getInstance()->getRecoverGuankia())
        return false;
    const Function<void()> onDone(this, [this] {
        readyBattle();
        if (CommonHelper::isEndlessTurnFirstGuankiaAndNotFirstTurn())
            make<NewNegaArtifactEffect>()->checkShow(this);
    });
    const GameRoot* root = GameRoot::getInstance();
    // The order decides when several apply: a boss room that also opens a chapter shows the boss
    // warning only.
    if (current::record().isLobby())
        make<GameBannerWarnEffect>()->showLobby(onDone);
    else if (current::record().isBoss())
        make<GameBannerWarnEffect>()->showBossWarn(onDone);
    else if (root->isBattleGaming() && root->isNewChapter(current::record().index))
        make<GameBannerWarnEffect>()->showNewScene(onDone);
    else
        return false;
    return true;
}

void GameLayerBattleBase::readyBattle()
{
    // Lets onMainLoppStart step the physics from the next frame on.
    m_ready = true;
    // Without a rocker m_rocker stays null, which is why its other users check it.
    if (!CommonData::getInstance()->getTestBlend())
        initRocker();
    getMapParent()->start();
    startUpdates(-1); // ahead of all that follows the mage
}

void GameLayerBattleBase::initRocker()
{
    // Made ahead of the rocker because the callbacks capture it. It becomes the rocker's child
    // below, so the two go together.
    auto* arrow = make<Sprite>("rocker_toward.png");
    const auto onBegin = [this] {
        m_rocker->setVisible(true);
        playerStartMove();
    };
    const auto onMove = [this, arrow](float heading, float strength) {
        playerMoving(heading, strength);
        arrow->setRotation(rotationForHeading(heading));
    };
    const auto onEnd = [this, arrow] {
        m_rocker->setVisible(false);
        arrow->setRotation(0);
        playerStopMove();
    };
    m_rocker = add(Rocker::create("rocker_bg.png", "rocker_ball.png", onBegin, onMove, onEnd),
                   {.at = screen::bandPoint(0, 300)});
    m_rocker->add(arrow);
    m_rocker->setVisible(false);
}

void GameLayerBattleBase::setRockerEnabled(bool enabled, bool callEnd)
{
    // Once the mage is on his way through a door, switching on is refused while switching off
    // still works. So a late call cannot give the control back.
    if (m_rocker && !(enabled && m_passingDoor))
        m_rocker->setEnabled(enabled, callEnd);
}

void GameLayerBattleBase::pauseRoom()
{
    // Ends the walk before the tree stops, or a mage paused in mid-step would still count as
    // moving when the room goes on.
    if (m_rocker && m_playerMoving)
        m_rocker->stop(true);
    pauseTree();
    m_pausedAt = QzTimeUtil::getCurrentMilliSecond();
}

void GameLayerBattleBase::resumeRoom()
{
    resumeTree();
    // Keeps the pause out of the play time: paused at 5000 ms and resumed at 8000 ms, 3000 ms are
    // left out.
    current::statistics().leaveOutPause(QzTimeUtil::getCurrentMilliSecond() - m_pausedAt);
}

void GameLayerBattleBase::onMainLoppStart()
{
    if (!m_ready)
        return;
    QzTimeRecord::refreshFrameRecordInfo();
    // Steps by the fixed length of a frame and not by the time measured, so each step of the
    // physics is equally long.
    m_physicsController->manualUpdate(frameInterval);
}

void GameLayerBattleBase::update(float dt)
{
    m_player->getPlayerMover()->manualUpdate(dt);
    getMapParent()->adjustMapPosition(); // now, or each start and stop would jolt him on the screen by one step

    // The flag hands cell and depth over to the entity's own code. It matters for enemies too, as
    // this list still holds the dead, and the killed ones have been put on the layer of the
    // shadows.
    if (!m_player->getManualUpdatePos())
        updateEntityPos(m_player, true);
    for (BaseEnemy* enemy : getEnemyies())
        if (!enemy->getManualUpdatePos())
            updateEntityPos(enemy, enemy->isGroundEntity());
}

void GameLayerBattleBase::updateEntityPos(GameEntity* entity, bool grounded)
{
    // Outside the active cells an entity keeps its last cell and depth, so its map position stays
    // one that the grids know.
    if (const MapPos cell = GameHelper::getMapPosWithMapPoint(entity->getPosition()); GameHelper::isActivePos(cell))
        resetEntityPosAndZorder(entity, cell, grounded);
}

void GameLayerBattleBase::resetEntityPosAndZorder(GameEntity* entity, MapPos cell, bool grounded)
{
    entity->setMapPos(cell);
    // Whoever stands gets a depth from his place on the floor; all that fly share one layer.
    entity->setZ(grounded ? mapZ::standingAt(entity->getPosition()) : mapZ::flying);
}

void GameLayerBattleBase::adjustLocalZorderForObstacleNode(Node* node)
{
    node->setZ(mapZ::obstacleAt(node->getPosition()));
}

void GameLayerBattleBase::playerStartMove()
{
    // A second start during a walk is ignored, and the dead do not walk. As m_playerMoving then
    // stays false, the moves and the end that follow are ignored too.
    if (m_playerMoving || m_player->isDead())
        return;
    m_playerMoving = true;
    m_player->getPlayerMover()->startMove();
    m_player->getPlayerDust()->startShow();
    m_player->getAnimController()->setCharacterState(CharacterState::run, CharacterState::running);
    m_skillManager->changeRotationCircleTrackIfNeed(true);
    stopBarrage();
}

void GameLayerBattleBase::playerMoving(float heading, float strength)
{
    // The rocker may still report moves after a walk was ended or refused.
    if (!m_playerMoving)
        return;
    m_player->getPlayerMover()->setMovingAngle(heading, strength);
    m_player->getPlayerPointer()->updateInfo(heading, strength);
}

// A dead mage stops without standing up or shooting again.
void GameLayerBattleBase::playerStopMove() { playerStopMoveWithShootBarrage(!m_player->isDead()); }

void GameLayerBattleBase::playerStopMoveWithShootBarrage(bool shoot)
{
    // Works once for each walk: an end without a start changes nothing, so it cannot set the
    // barrage going by itself.
    if (!std::exchange(m_playerMoving, false))
        return;
    m_player->getPlayerMover()->stopMove();
    m_player->getPlayerDust()->stopShow();
    m_player->getPlayerPointer()->stop();
    m_skillManager->changeRotationCircleTrackIfNeed(false);
    // Without shooting the running animation stays on, which playerPassDoor needs for the way out.
    if (shoot) {
        m_player->getAnimController()->setCharacterState(CharacterState::stay);
        startBarrage();
    }
}

void GameLayerBattleBase::openPassDoors(bool withSound)
{
    // Also reached in rooms that were built without doors.
    if (!m_doors)
        return;
    m_doors->openPassDoors();
    if (withSound)
        AudioSer::getInstance()->playEffect(EffectType::liftOpens);
}

void GameLayerBattleBase::playerPassDoor(Vec2 doorPoint, GuankiaType next)
{
    // The first door wins and decides `next`; a further contact during the walk must not start a
    // second one or call passGame twice.
    if (std::exchange(m_passingDoor, true))
        return;
    // Switched off without its end callback, since that would lead to playerStopMove, and the mage
    // would stand and shoot before the door.
    setRockerEnabled(false, false);
    if (m_rocker)
        m_rocker->setVisible(false);
    // The way out is a plain moveTo, so his foot body is taken out of the physics first.
    m_player->disableFootPhysics();
    // A walking mage already shows the running animation and keeps it, as `false` leaves it alone;
    // a standing one has to be set running.
    if (m_playerMoving)
        playerStopMoveWithShootBarrage(false);
    else
        m_player->getAnimController()->setCharacterState(CharacterState::run, CharacterState::running);

    const Vec2 way = doorPoint - m_player->getPosition();
    // A quarter longer than at his normal speed: 300 units at 200 a second take 1.5 * 1.25 = 1.875
    // seconds. The fade below starts at half of that.
    const float seconds = way.length() / current::player()->getPlayerMoveVelocity() * walkOutSlowness;
    m_player->setFlippedXWithAngle(way.heading());
    m_player->run({
        together({moveTo(seconds, doorPoint), {wait(seconds / 2), fadeTo(seconds / 2, 125)}}),
        call([next] { GameRoot::getInstance()->passGame(next); }),
    });
}
