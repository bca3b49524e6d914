#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Main/SceneType.h"
#include "engine/core/Object.h"
#include "engine/math/Vec2.h"
#include <functional>

class UiStage;

// Plays the room that is on a stage's screen. A BattleStage has these hands; a test of the whole game makes its own.
// What cannot be done in any reasonable time throws.
class RoomHands {
public:
    explicit RoomHands(UiStage& stage) : m_stage(stage) {}

    // Frame by frame; answers whether the condition came true in time.
    bool until(const std::function<bool()>& condition, float seconds);
    void waitUntilReady(); // the banner is over, and the enemies have started

    // By a finger on the stick. Points are the map's.
    void steer(float heading, float strength = 1); // presses, or drags on; no frame passes
    void letGo();
    bool walkTo(Vec2 point, float seconds = 10); // straight on, and lets go there; false when it was not reached
    bool walkTo(MapPos cell);                    // around the obstacles
    void place(MapPos cell);                     // without walking

    void clearRoom(); // kills all enemies and what they leave behind, until the room is passed
    void takeDrops(); // until the doors open: of all that is offered, only a chest's first artifact is taken
    // Out of any room, with all of the above. Then the next room is ready, or the results show.
    void leaveByDoor(int door = 0);

    static GameLayerBattle* battle() { return current::battle(); }
    static PlayerEntity* mage() { return current::mage(); }
    static Vec2 pointOf(MapPos cell);
    static SceneType sceneType();

protected:
    void holdRoomOpen(); // it is not passed until clearRoom(), whoever dies

private:
    void require(const std::function<bool()>& condition, float seconds, const char* what);
    bool answerBoard();

    UiStage& m_stage;
    bool m_steering = false;
    Weak<GameLayerBattle> m_heldOpen;
};
