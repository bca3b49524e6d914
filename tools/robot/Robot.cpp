/*
 * Plays a run by looking at the game's state before each frame. act() first keeps the accounts
 * (complaints, trouble, a new room, lost health) and then gives the frame either to answer(), for
 * a board, or to playRoom(), which fights, strolls or quits. The outcome is held in m_outcome
 * until the home scene is reached, and only then ends the run. Entering a room, hurting an enemy
 * and reaching the results move m_lastProgress forward; if it lags too far behind, the run ends as
 * stuck.
 */
#include "tools/robot/Robot.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Settlement/SettlementLayer.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Main/SceneManager.h"
#include "Classes/Util/QzStringUtil.h"
#include "tools/robot/Phone.h"
#include <algorithm>

namespace robot {
namespace {

using End = RunReport::End;

constexpr int second = 60;             // frames
constexpr int patience = 120 * second; // without a new room or a hurt enemy
// Beyond this, hurting enemies no longer counts as progress, so an endless fight runs out of
// patience 120 seconds later.
constexpr int longestFight = 30 * 60 * second;
constexpr int framesBetweenTouches = 40; // of a board
constexpr int fightPictureFrame = 3 * second;
constexpr int killFrame = 1 * second;
constexpr int framesBetweenPauses = 300 * second; // of fighting, on average

SceneType sceneType() { return SceneManager::getInstance()->getSceneType(); }
int health() { return PlayerBaseData::getCurrentHPCount() + current::player()->getCurrentArmor(); }

} // namespace

// A phone can serve several runs and its count goes on, so the complaints from before this run are
// remembered and taken off. The orders are kept by reference and must outlive the robot.
Robot::Robot(Phone& phone, const Orders& orders, int seed)
    : m_phone(phone), m_orders(orders), m_seed(seed), m_earlierComplaints(phone.countComplaints()), m_whim(seed)
{
}

bool Robot::act()
{
    // A complaint made during frame N is seen here at the next call, while the frame count is
    // still N, so noteTrouble() records the right frame.
    m_report.complaints = m_phone.countComplaints() - m_earlierComplaints;
    const bool stuck = m_report.frames - m_lastProgress > patience;
    if (stuck || m_report.complaints > 0)
        noteTrouble();
    // The run begins at home too. There m_outcome is still stuck, which stands for "not known
    // yet", so nothing ends.
    if (m_outcome != End::stuck && sceneType() == SceneType::home)
        m_report.end = m_outcome;
    if (stuck || m_report.end != End::stuck)
        return false;
    // Counts the frame that the caller is about to play; a call that returns false adds none.
    ++m_report.frames;

    GameLayerBattleBase* room = sceneType() == SceneType::game ? current::mageRoom() : nullptr;
    // Must come before noteHP() and playRoom(), which write to the last room report that enter()
    // adds.
    if (room && room != m_room.get())
        enter(room);
    if (room)
        noteHP();

    // Outside a room a board is always looked for, in a room only while a dialog is open.
    const bool mayBeCovered = !room || GlobalData::getInstance()->getDialogCount() > 0;
    if (const Board board = mayBeCovered ? findTopBoard() : Board(); board.node) {
        // Without a heading the mage stands while the board is answered.
        m_hands.steer({});
        answer(board);
    } else if (room && room->isReady() && room->isAwake()) {
        // The next board gets its full wait before the first touch.
        m_boardFrames = 0;
        playRoom();
    }
    return true;
}

void Robot::answer(const Board& board)
{
    // Touches come on frames 40, 80, 120 and so on.
    if (++m_boardFrames % framesBetweenTouches != 0)
        return;
    // A named board is noted and pictured once per room, though it may be touched many times;
    // enter() empties the list.
    if (std::ranges::find(m_seenBoards, board.node, &Weak<Node>::get) == m_seenBoards.end() && board.name) {
        m_seenBoards.emplace_back(board.node);
        noteResults(board.node);
        takePicture(board.name);
    }
    // At home, an offer of diamonds means that the run could not be paid for. The next act() ends
    // it.
    if (sceneType() == SceneType::home && offersDiamonds(board.node))
        m_outcome = End::broke;
    board.answer(board.node, {m_hands, m_whim, m_orders.mode, m_quitting});
}

void Robot::enter(GameLayerBattleBase* room)
{
    m_room = room;
    m_fighter.reset();
    // A fresh stroller has no spots or exit from the last room, and plans on its first frame.
    m_stroller = {};
    m_seenBoards.clear();
    m_health = health();
    m_lastProgress = m_report.frames;

    // With two laps ordered, the robot quits on entering the first room where the game's turn is
    // 2. That room gets no report, which is why noteHP() does nothing while quitting.
    if (m_orders.mode == Mode::endless && m_orders.laps > 0 && current::statistics().getGameTurn() >= m_orders.laps) {
        m_quitting = true;
        m_outcome = End::won;
        return;
    }
    const CommonData* game = CommonData::getInstance();
    // The game's index starts at 0, so index 0 is room 1.
    RoomReport& report = m_report.rooms.emplace_back(RoomReport{
        .number = current::record().isLobby() ? 0 : game->getTurnGuankiaIndex() + 1,
        .id = current::record().id,
        .kind = game->getGuankiaType(),
        .kilobytes = measureKilobytes(),
    });
    for (const BaseEnemy* enemy : room->getLiveEnemyies())
        if (enemy->getEnemyConfig()->isBoss())
            report.boss = enemy->getEnemyConfig()->name;
}

void Robot::playRoom()
{
    if (m_quitting)
        m_hands.pressBack();
    else if (current::battle() && current::battle()->isBattling())
        fight();
    else
        m_hands.steer(m_stroller.decide(m_whim));
}

void Robot::fight()
{
    RoomReport& room = m_report.rooms.back();
    if (++room.fightFrames == fightPictureFrame)
        takePicture("fight");
    // exchange() is reached only when room and frame fit, so the kill happens once in a run. The
    // restart takes the old game's objects with it, so the fight must be left at once.
    if (room.number == m_orders.killedInRoom && room.fightFrames == killFrame && !std::exchange(m_killed, true))
        return m_phone.killAndRestart();
    // A chance of 1 in 18000 on each fighting frame.
    if (m_whim.oneIn(framesBetweenPauses))
        return m_hands.pressBack();

    if (!m_fighter)
        m_fighter.emplace(m_orders.dodges);
    m_hands.steer(m_fighter->decide());
    if (m_fighter->hasJustHurt() && room.fightFrames < longestFight)
        m_lastProgress = m_report.frames;
}

void Robot::noteHP()
{
    if (m_quitting)
        return;
    RoomReport& room = m_report.rooms.back();
    room.hpLeft = PlayerBaseData::getCurrentHPCount();
    // Old minus new: from 10 to 7 is one hit that cost 3. Healing gives a negative number and is
    // passed over, as are losses before the first fighting frame. Several blows within a frame
    // count as one hit.
    if (const int lost = std::exchange(m_health, health()) - health(); lost > 0 && room.fightFrames > 0) {
        ++room.hits;
        room.hpLost += lost;
    }
}

void Robot::noteResults(Node* page)
{
    // Both casts are tried: the base class gives the score, and only a SettlementLayer has a grade
    // and diamonds as well. Other boards change nothing.
    if (const auto* results = dynamic_cast<SettlementLayerBase*>(page)) {
        m_outcome = CommonData::getInstance()->getPassAllGuankia() ? End::won : End::lost;
        m_report.score = results->getSumScore();
        m_lastProgress = m_report.frames;
    }
    if (const auto* results = dynamic_cast<SettlementLayer*>(page)) {
        m_report.grade = results->getScoreLevel();
        m_report.diamonds = results->getDiamondCount();
    }
}

void Robot::noteTrouble()
{
    // Only the first trouble is kept, with the room's report as it stood then.
    if (m_report.troubleFrame > 0)
        return;
    m_report.troubleFrame = m_report.frames;
    m_report.troubleRoom = m_report.rooms.empty() ? "before the first room" : m_report.rooms.back().describe();
}

void Robot::takePicture(const char* subject)
{
    // Needs a phone with graphics whenever a folder is set. A name ends like
    // "-7-003-room12-fight.png": seed, picture, room and subject.
    if (!m_orders.pictureFolder.empty())
        m_phone.savePicture(m_orders.pictureFolder +
                            QzStringUtil::format("/%s-%d-%03d-room%d-%s.png", nameOf(m_orders.mode), m_seed,
                                                 ++m_pictures,
                                                 m_report.rooms.empty() ? 0 : m_report.rooms.back().number, subject));
}

} // namespace robot
