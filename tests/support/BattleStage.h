#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/Tables/GuankiaInfo.h"
#include "tests/support/RoomHands.h"
#include "tests/support/RunStage.h"
#include <array>
#include <functional>
#include <memory>

struct OffScreenGraphics;
enum class ArtifactType : int;

// A room for a test, in place of a row of the level table. Write only what matters.
struct TestRoom {
    GuankiaType type = GuankiaType::normal;
    int rows = 13;
    int columns = 11;
    int map = 1;
    int chapter = 1;
    int index = 2; // within the run. Rooms from 2 on are saved when passed, and from 5 on a revive is offered
    std::vector<GuankiaEntry> obstacles = {}; // {row, column, kind, variant}
    std::vector<GuankiaEntry> enemies = {};   // {row, column, kind, id}; kind 0 is taken from the enemy's table row
    std::vector<GuankiaType> doors = {};      // none: those that the run has next
};

// Holds the display of a stage that draws, which must be there before the stage.
struct OptionalGraphics {
    explicit OptionalGraphics(Size pixels);
    ~OptionalGraphics();
    std::unique_ptr<OffScreenGraphics> offScreen;
};

// The real rooms of a real run, with the shipped tables and pictures, played by frames and fingers. Setting it up
// costs more than entering a room: a sweep enters one after another on the same stage. RoomHands has the fingers.
//   BattleStage test;
//   test.hold({{SkillType::..., 2}});
//   test.enter({.obstacles = {{4, 5, 0, 1}}});
//   BaseEnemy* jelly = test.spawn(10, {8, 5});
//   EXPECT_TRUE(test.until([&] { return jelly->isDead(); }, 10));
class BattleStage : private OptionalGraphics, public RunStage, public RoomHands {
public:
    struct Setup {
        unsigned seed = 1;
        GameDifficulty difficulty = GameDifficulty::easy;
        Size picture = {}; // in pixels, such as {540, 960}: it draws for real, in a window of that shape
        Size window = {};  // only the shape, without drawing; none: 9 to 16
        TextMap<std::string> settings = {}; // such as {"dev.disablePlayerBarrage", "1"}
        std::string assetFolder = {};       // none: the shipped one
    };

    // A run has begun, and no room is shown yet. What hold() and grant() give counts from the next room on.
    BattleStage() : BattleStage(Setup{}) {}
    explicit BattleStage(Setup setup);
    void newRun(unsigned seed = 1); // forgets skills, artifacts, coins and wounds
    void grant(std::initializer_list<ArtifactType> artifacts);

    // The room is ready when these return: the banner is over and the enemies have started, and the mage, in the
    // middle of row 0, has full HP. A TestRoom without enemies waits for spawn(), and is not passed until clearRoom().
    void enter(const TestRoom& layout = {});
    void enter(int roomId, int chapter = 1); // of the level table
    void build(int roomId, int chapter = 1); // only its first frame

    BaseEnemy* spawn(int enemyId, MapPos cell);                             // starts its loop in the next frame
    BaseEnemy* spawnDummy(MapPos cell, int hp = 1000000, int enemyId = 10); // can be hit, and does nothing
    void holdFire();                                    // the mage stands without shooting, in this and later rooms
    void makeMageTough();                               // a million HP and no armour, so that hurtTaken() tells all
    int hurtTaken() const;                              // HP and armour that are missing
    std::array<std::function<void()>, 3> waysToPause(); // the button, the back key, a phone call

    // Of a stage that draws: the next frame. Frames are drawn only for this, so that the others cost nothing.
    void savePicture(const std::string& file);

private:
    void show(const GuankiaLayout& layout, int chapter, int index, const std::vector<GuankiaType>& doors);

    GameDifficulty m_difficulty;
    bool m_tough = false;
};
