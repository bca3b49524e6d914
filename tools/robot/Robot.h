#pragma once
#include "tools/robot/Boards.h"
#include "tools/robot/Fighter.h"
#include "tools/robot/Hands.h"
#include "tools/robot/Report.h"
#include "tools/robot/Stroller.h"
#include "tools/robot/Whim.h"

class GameLayerBattleBase;

namespace robot {

class Phone;

// Plays one run on a phone, from the home page through the results and back home. Before each frame it looks at the
// screen and touches it: it answers the board that is up, or else steers the mage.
//   Robot robot(phone, orders, seed);
//   while (robot.act()) phone.frame();
class Robot {
public:
    Robot(Phone& phone, const Orders& orders, int seed);

    bool act(); // false once the run is over, or has stood still for too long
    const RunReport& getReport() const { return m_report; }

private:
    void answer(const Board& board);
    void enter(GameLayerBattleBase* room);
    void playRoom();
    void fight();
    void noteHP();
    void noteResults(Node* page);
    void noteTrouble();
    void takePicture(const char* subject);

    Phone& m_phone;
    const Orders& m_orders;
    const int m_seed;
    const int m_earlierComplaints;
    Hands m_hands;
    Whim m_whim;
    RunReport m_report;
    RunReport::End m_outcome = RunReport::End::stuck; // as soon as it is known; home is still to be reached
    bool m_quitting = false;
    bool m_killed = false;
    int m_lastProgress = 0; // the frame
    int m_pictures = 0;

    Weak<GameLayerBattleBase> m_room;
    std::optional<Fighter> m_fighter;
    Stroller m_stroller;
    int m_health = 0; // HP and armour

    std::vector<Weak<Node>> m_seenBoards;
    int m_boardFrames = 0;
};

} // namespace robot
