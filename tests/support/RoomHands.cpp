/*
 * Plays a room for a test: it walks the mage with the thumb stick, ends enemies, answers boards,
 * takes drops and leaves by a door. until() plays frames of the given stage while it waits for a
 * condition. leaveByDoor() joins the rest: it lifts the thumb, clears a battle, takes the drops,
 * moves the mage to the exit and waits for what follows. m_steering remembers whether the thumb is
 * down, and m_heldOpen which battle has an extra enemy in its count.
 */
#include "tests/support/RoomHands.h"
#include "Classes/Game/Game/Artifact/ArtifactItemSprite.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardChest.h"
#include "Classes/Game/Game/Common/Battle/AStarSearch.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/PassDoor.h"
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Game/Game/GameNode/Small/SmallTurntable.h"
#include "Classes/Game/Game/GameNode/Small/TreasureChest.h"
#include "Classes/Game/Game/GameNode/Turntable/LotteryTurntable.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Game/Game/SkillPage/DayChallengeSkillLayer.h"
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Room/GameLayerBar.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Game/Room/GameLayerLobby.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Main/SceneManager.h"
#include "engine/app/Loop.h"
#include "tests/support/UiStage.h"
#include <stdexcept>

namespace {

constexpr int thumb = 7;         // so that the test's own taps are another finger's
constexpr float fullDrag = 200;  // beyond the rim of the stick
constexpr float nearEnough = 12; // a little more than one step

Vec2 stickPoint() { return {stage::size().width / 2, stage::size().height / 2 - 804}; }

bool isDrop(Node* node)
{
    return dynamic_cast<GamePassSkillCard*>(node) || dynamic_cast<TreasureChest*>(node) ||
           dynamic_cast<SmallTurntable*>(node);
}

} // namespace

Vec2 RoomHands::pointOf(MapPos cell) { return current::map()->getBrickPosition(cell); }
SceneType RoomHands::sceneType() { return SceneManager::getInstance()->getSceneType(); }

bool RoomHands::until(const std::function<bool()>& condition, float seconds)
{
    // A time of n frames gives n + 1 looks, the first before time moves; 0 seconds mean one look
    // and no frame.
    for (int left = int(seconds / frameInterval + 0.5f); !condition(); --left) {
        if (left <= 0)
            return false;
        m_stage.frames(1);
    }
    return true;
}

void RoomHands::require(const std::function<bool()>& condition, float seconds, const char* what)
{
    if (!until(condition, seconds))
        throw std::runtime_error(std::string(what) + " in room " +
                                 std::to_string(CommonData::getInstance()->getRoom().id) + "\n" + m_stage.log());
}

void RoomHands::waitUntilReady()
{
    require([] { return current::mageRoom() && current::mageRoom()->isAwake() && current::mageRoom()->isReady(); }, 5,
            "Nothing gets ready");
    m_stage.frames(3);
}

void RoomHands::steer(float heading, float strength)
{
    if (!std::exchange(m_steering, true))
        m_stage.press(stickPoint(), thumb);
    // With pictures 200 and 80 wide, reach is 60, and strength 0.5 drags 30 from the centre.
    // Strength 0 keeps the thumb down without a direction.
    const float reach = (make<Sprite>("rocker_bg.png")->getWidth() - make<Sprite>("rocker_ball.png")->getWidth()) / 2;
    m_stage.drag(stickPoint() + Vec2::polar(heading, strength < 1 ? strength * reach : fullDrag), thumb);
}

void RoomHands::letGo()
{
    if (std::exchange(m_steering, false))
        m_stage.lift(thumb);
}

bool RoomHands::walkTo(Vec2 point, float seconds)
{
    // Weak, because the mage can go away while frames play; the walk then ends without arriving.
    const Weak<PlayerEntity> walker = mage();
    bool arrived = false;
    until(
        [&] {
            if (!walker || GlobalData::getInstance()->getDialogCount() > 0) // the thumb would tap on the board
                return true;
            const Vec2 way = point - walker.get()->getPosition();
            arrived = way.length() <= nearEnough;
            // letGo() clears m_steering, so that steer() below presses anew instead of dragging a
            // touch that no longer counts.
            if (!current::mageRoom()->getPlayerMoving())
                letGo(); // something else has taken that touch
            if (!arrived)
                steer(way.heading());
            return arrived;
        },
        seconds);
    letGo();
    return arrived;
}

bool RoomHands::walkTo(MapPos cell)
{
    const std::vector<MapPos> path = AStarSearch::startSearch(
        current::mageRoom()->getMapBlockObstaclePos(), mage()->getMapPos(), cell, AStarSearch::DirOrderType::fixed);
    // Each cell of the path gets 2 seconds of its own. An empty path answers false.
    for (const MapPos step : path)
        if (!walkTo(pointOf(step), 2))
            return false;
    return !path.empty();
}

void RoomHands::place(MapPos cell) { current::room()->setEntityPosition(mage(), cell); }

void RoomHands::holdRoomOpen()
{
    // One enemy that does not exist is added to the count. clearRoom() takes it away again, but
    // only if this battle is still the current one.
    m_heldOpen = battle();
    current::roomData()->addEnemyCount(1);
}

void RoomHands::clearRoom()
{
    const auto killAll = [] {
        for (BaseEnemy* enemy : GameHelper::getLiveEnemies())
            enemy->deadWithType(BaseEnemy::DeadType::killed);
    };
    // The exchange forgets the hold, so that a second call does not lower the count again. There
    // may be no enemy whose death would lead to the check for a passed room, so it is called here.
    if (std::exchange(m_heldOpen, {}).get() == battle()) {
        current::roomData()->addEnemyCount(-1);
        battle()->checkPassGuankia();
    }
    // Repeated at each look, so that enemies which appear during the wait die as well.
    require(
        [&] {
            killAll();
            return battle()->isEndBattle();
        },
        20, "The enemies do not end");
}

// Answers whether there was one.
bool RoomHands::answerBoard()
{
    if (GlobalData::getInstance()->getDialogCount() == 0)
        return false;
    // A call gives at most one answer, so callers come back until no board is left. A chest
    // without items is left for a later call, and a board that has no case here gets the back key.
    if (SkillLayer* page = m_stage.find<SkillLayer>()) {
        page->finishConfig();
    } else if (auto* choice = m_stage.find<DayChallengeSkillLayer>()) {
        choice->getOnSkillConfigCompleteFunc()();
        choice->runLeave();
    } else if (auto* chest = m_stage.find<ArtifactSelectBoardChest>()) {
        if (!chest->getArtifactItems().empty())
            m_stage.tap(chest->getArtifactItems()[0]->getWorldPosition());
    } else if (auto* wheel = m_stage.find<LotteryTurntable>()) {
        wheel->runLeave();
    } else {
        m_stage.pressBack();
    }
    return true;
}

void RoomHands::takeDrops()
{
    const GameDropItemHelper* drops = current::mageRoom()->getDropItemHelper();
    for (int round = 0; round < 60 && drops->getDropsLeft() > 0; ++round) {
        m_stage.wait(0.5f);
        if (answerBoard())
            continue;
        // A touch without direction probes whether the mage may move, and is lifted before he is
        // placed.
        steer(0, 0);
        const bool mayWalk = current::mageRoom()->getPlayerMoving(); // not while a drop is opening
        letGo();
        // Each drop found replaces the position, so the mage ends up below the last one in the
        // list, and the others wait for later rounds.
        for (Node* node : current::mapParent()->getChildren())
            if (mayWalk && isDrop(node))
                mage()->setPosition(node->getPosition() - Vec2(0, 40));
    }
    require([&] { return drops->getDropsLeft() == 0 && GlobalData::getInstance()->getDialogCount() == 0; }, 3,
            "A drop cannot be taken");
}

void RoomHands::leaveByDoor(int door)
{
    letGo();
    // Weak, so that it turns null when the room is gone, which is what ends the wait below.
    const Weak<GameLayerBattleBase> room = current::mageRoom();
    if (battle())
        clearRoom();
    // When the whole run is passed, drops and doors are left out, and only the end of the room is
    // awaited.
    if (!CommonData::getInstance()->getPassAllGuankia()) {
        takeDrops();
        if (const auto* bar = dynamic_cast<GameLayerBar*>(room.get())) {
            mage()->setPosition(bar->getTopGroundPoint(0.25f, 5));
            m_stage.frames(2);
        }
        const auto* lobby = dynamic_cast<GameLayerLobby*>(room.get());
        const Rect exit =
            lobby ? lobby->getExitArea() : room.get()->getPassDoorGroup()->getDoors().at(door)->getTriggerArea();
        mage()->setPosition({exit.midX(), exit.minY() + 5});
    }
    require(
        [&] {
            answerBoard(); // the gift after an advertisement
            return !room;
        },
        15, "There is no way out");
    // After the end of a run another scene is up, and there is no next room to wait for.
    if (sceneType() == SceneType::game)
        waitUntilReady();
}
