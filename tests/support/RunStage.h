#pragma once
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Main/SceneType.h"
#include "tests/support/UiStage.h"

// A stage for the rules of a run: the shipped tables, a player whose first run is over, and instead of screens a
// list of those that were asked for.
//   RunStage test;
//   test.start(GameDifficulty::endless);
//   test.walk(3);
class RunStage : public UiStage {
public:
    RunStage() : RunStage(Options{}) {}
    explicit RunStage(Options options);

    void beNovice(bool guided); // the first run is still to come
    void start(GameDifficulty difficulty = GameDifficulty::easy);
    bool resume(GameDifficulty difficulty = GameDifficulty::easy);     // as the home scene does; false: none to offer
    void walk(int doors = 1);                                          // through the last door of each room
    void hold(std::initializer_list<std::pair<SkillType, int>> ranks); // the bag, from the start of the room on
    void setOnline(TextMap<std::string> values); // a Java side that knows them, and has every advertisement ready

    GameRoot* const root = GameRoot::getInstance();
    CommonData* const game = root->getCommonData();
    PlayerData* const player = root->getPlayerData();
    GameProgressDataManager* const savedRun = root->getGameProgressDataManager();
    GameStatistics& statistics = savedRun->getGameStatistics();
    PlayerGuankiaData& room = root->getCurrentPlayerGuankiaData();
    std::vector<SceneType> scenes;
};
