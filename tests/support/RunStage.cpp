/*
 * Starts runs with the first run already marked as over, and logs requested scenes in a list
 * instead of showing them. The constructor stores the flags and loads the table before it
 * initialises the root. After that, start() or resume() begins a run, and walk() and hold() change
 * it.
 */
#include "tests/support/RunStage.h"
#include "Classes/Game/Main/PlayerSkillComboMgr.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "engine/test/SilentMachine.h"

RunStage::RunStage(Options options) : UiStage(std::move(options))
{
    LocalDataSer::getInstance()->setValue(LocalDataType::firstRun, 0);
    LocalDataSer::getInstance()->setValue(LocalDataType::firstRoomGuide, 0);
    GuankiaInfoSer::getInstance()->load();
    root->init();
    // The scene asked for last counts as the current one, so before any request this is no game
    // scene.
    root->setSceneLinks({.gotoScene = [this](SceneType scene) { scenes.push_back(scene); },
                         .isGameScene = [this] { return !scenes.empty() && scenes.back() == SceneType::game; }});
}

void RunStage::beNovice(bool guided)
{
    LocalDataSer::getInstance()->setValue(LocalDataType::firstRun, 1);
    LocalDataSer::getInstance()->setValue(LocalDataType::firstRoomGuide, guided);
}

void RunStage::start(GameDifficulty difficulty)
{
    game->setGameType(GameType::normal);
    game->setGameDifficulty(difficulty);
    root->startGameForNormal(false);
}

// Without usable progress it answers false before loading or starting anything, but the type and
// difficulty stay set.
bool RunStage::resume(GameDifficulty difficulty)
{
    game->setGameType(GameType::normal);
    game->setGameDifficulty(difficulty);
    if (!savedRun->enableUseGameProgressData())
        return false;
    savedRun->loadGameProgress();
    root->startGameForNormal(true);
    return true;
}

void RunStage::walk(int doors)
{
    while (doors-- > 0)
        root->passGame(room.getNextGuankiaTypes().back());
}

void RunStage::hold(std::initializer_list<std::pair<SkillType, int>> ranks)
{
    for (HoldingSkillInfo* skill : player->getHoldingSkillInfos())
        player->removeSkill(skill);
    for (const auto& [type, rank] : ranks)
        player->insertSkill(type, rank);
    PlayerSkillComboMgr::getInstance()->refreshOnSkillChanged();
    player->resetDataOnNewGuankia();
}

void RunStage::setOnline(TextMap<std::string> values)
{
    // The lambda copies the values, as it is called after setOnline() has returned. An unknown key
    // gets the call's second argument as its answer.
    silent().java.onCall = [values](const SilentJava::Call& call, java::Argument* answer) {
        if (call.method == "getOnlineValue") {
            const auto known = values.find(std::get<std::string>(call.arguments[0]));
            *answer = known == values.end() ? call.arguments[1] : known->second;
        } else if (answer) {
            *answer = call.method.ends_with("Active");
        }
        return true;
    };
}
