/*
 * Owns the managers of a run and leads it from start to settlement. A start method prepares or
 * restores the saved record, then startGame() copies its room into CommonData, resets the managers
 * and opens the game scene. After each room passGame() may show an advertisement first, and
 * gotoNextGuankia() then fills in the next room for the current mode and opens the scene again.
 * The current room lives in CommonData and is changed in place, while the room list comes from the
 * mode and is set when a normal or endless run starts.
 */
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/Analytics/VelmoraRecord.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Common/IAPResultFunctions.h"
#include "Classes/Common/RewardDiamondForInterstitialAD.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/DayChallengeGuankiaManager.h"
#include "Classes/Game/Main/Draw/ArtifactSelector.h"
#include "Classes/Game/Main/Draw/DrawArtifactMgr.h"
#include "Classes/Game/Main/Draw/SkillSelectionLibrary.h"
#include "Classes/Game/Main/Draw/SkillSelector.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Game/Main/MissionSystem/MissionSystem.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerRankManager.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Main/SceneManager.h"
#include "Classes/Main/SceneResLoader.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Test/TestRunData.h"
#include "Classes/Util/LogUtil.h"
#include "engine/data/Store.h"
#include <algorithm>

namespace {

// Negative, so it cannot be mistaken for the room index that a resumed run passes in the same
// place, which starts at 0.
constexpr int notResumed = -100;
constexpr int lastGuidedRoom = 4;
constexpr int advertisementPeriod = 15; // rooms
// Compared with a remainder, so it has to stay below advertisementPeriod or no ordinary room would
// match.
constexpr int advertisementRoom = 6;    // within each period

void refreshDataOnGameStart(bool recover)
{
    NegativeArtifactSystem::getInstance()->clearDataOnNewGame(recover, current::mode()->isNegaArtiActive());
    MissionSystem::getInstance()->onGameBattleStart();
    GemstoneSystem::getInstance()->refreshDataOnNewGame(current::mode()->isGemstoneActive());
}

// What every run that is not resumed begins with.
void prepareNewRun()
{
    // Also clears the statistics, so a lap number has to be read or set after this call.
    GameRoot::getInstance()->getGameProgressDataManager()->clearGameProgress();
    refreshDataOnGameStart(false);
    CommonData::getInstance()->setRecoverGuankiaOnStartGame(false, notResumed);
}

MusicType musicOf(GuankiaType type, const PlayerGuankiaData& room)
{
    // Relies on the tracks of a series standing next to each other in MusicType. Numbers count
    // from 1: map 3 gives the track two after normal1, and map 9 stays at normal7.
    const auto counted = [](MusicType first, int number, MusicType last) {
        return MusicType(std::min(int(first) + number - 1, int(last)));
    };
    switch (type) {
    case GuankiaType::normal:
        return counted(MusicType::normal1, room.mapId, MusicType::normal7);
    case GuankiaType::elite:
        return MusicType::elite;
    case GuankiaType::boss:
        // Asked before the chapter, so the queen keeps her own music in late chapters too.
        if (room.isQueenBoss())
            return MusicType::queenBoss;
        return room.chapter > 3 ? MusicType::endlessBoss : counted(MusicType::boss1, room.chapter, MusicType::boss3);
    case GuankiaType::bar:
        return MusicType::bar;
    case GuankiaType::lobby:
        return MusicType::lobby;
    default:
        return MusicType::none;
    }
}

} // namespace

bool willShowInterstitialAD(ADIntlPositionType position)
{
    const CommonData* game = CommonData::getInstance();
    if (!GameDefineData::isBrastow() || game->isChallengeGame() ||
        LocalDataSer::getInstance()->getValue(LocalDataType::firstRun) ||
        GlobalData::getInstance()->checkVideoShownOnGuankia() ||
        !PlatformHelper::getInstance()->isInterstitialActive(position) || IAPResultFunctions::isADRemoved() ||
        TestData::s_noAD)
        return false;
    // Boss rooms qualify in endless runs as well; the others only outside them, at index 6, 21, 36
    // and so on.
    return game->getGuankiaType() == GuankiaType::boss ||
           (!game->isEndlessMode() && game->getGuankiaIndex() % advertisementPeriod == advertisementRoom);
}

// None of the members may ask for the root while it is being made.
GameRoot::GameRoot()
    : m_playerData(make<PlayerData>()), m_artifacts(make<PlayerArtifactManager>()),
      m_artifactDraw(make<DrawArtifactMgr>()), m_skillSelector(make<SkillSelector>()),
      m_artifactSelector(make<ArtifactSelector>()), m_skillPool(make<SkillSelectionLibrary>()),
      m_savedRun(make<GameProgressDataManager>()), m_dayRooms(make<DayChallengeGuankiaManager>()),
      m_testSkills(make<TestSkillData>()), m_testArtifacts(make<TestArtifactData>()),
      m_testRooms(make<TestGuankiaData>())
{
    // The instances are looked up when a callback runs, so building the root touches neither
    // AppRoot nor SceneManager.
    m_scenes.gotoScene = [](SceneType scene) { AppRoot::getInstance()->gotoScene(scene); };
    m_scenes.isGameScene = [] { return SceneManager::isGameSceneType(SceneManager::getInstance()->getSceneType()); };
}

void GameRoot::init() { getCommonData()->init(); }

CommonData* GameRoot::getCommonData() const { return CommonData::getInstance(); }
// A reference to the live room: the methods that deal the next room write through it, and
// CommonData sees the change at once.
PlayerGuankiaData& GameRoot::getCurrentPlayerGuankiaData() const { return getCommonData()->getRoom(); }
PlayerData* GameRoot::getPlayerData() const { return m_playerData; }
PlayerArtifactManager* GameRoot::getPlayerArtifactManager() const { return m_artifacts; }
DrawArtifactMgr* GameRoot::getDrawArtifactMgr() const { return m_artifactDraw; }
SkillSelector* GameRoot::getSkillSelector() const { return m_skillSelector; }
ArtifactSelector* GameRoot::getAritfactSelector() const { return m_artifactSelector; }
SkillSelectionLibrary* GameRoot::getSkillSelectionLibrary() const { return m_skillPool; }
GameProgressDataManager* GameRoot::getGameProgressDataManager() const { return m_savedRun; }
// Shared with the saved run, so clearing that run also empties the statistics of the current one.
GameStatistics& GameRoot::getGameStatistics() const { return m_savedRun->getGameStatistics(); }
DayChallengeGuankiaManager* GameRoot::getDayChallengeGuankiaManager() const { return m_dayRooms; }
GuankiaProgressManager* GameRoot::getGuankiaProgressManager() const { return m_rooms; }
TestSkillData* GameRoot::getTestSkillData() const { return m_testSkills; }
TestArtifactData* GameRoot::getTestArtifactData() const { return m_testArtifacts; }
TestGuankiaData* GameRoot::getTestGuankiaData() const { return m_testRooms; }

// With recover set, the record and statistics must have been loaded already; nothing in this
// method loads them.
void GameRoot::startGameForNormal(bool recover)
{
    GameProgressData& record = m_savedRun->getGameProgressData();
    GameStatistics& statistics = getGameStatistics();
    // Has to be set before loadRoomsOfSavedRun(), which measures the record against this list.
    m_rooms = current::mode()->getGuankiaProgressManager();

    // A record that fails the check does not stop the start: the player gets a new run instead.
    if (recover && loadRoomsOfSavedRun()) {
        refreshDataOnGameStart(true);
        getCommonData()->setRecoverGuankiaOnStartGame(true, countRoomsOfPastLaps() + record.index);
    } else {
        // Order matters here: the old statistics are cleared, a test lap may then be set, and the
        // list is created for that lap.
        const store::Transaction together; // the old run goes as the new list comes
        prepareNewRun();
        if (getCommonData()->isEndlessMode() && TestData::s_startTurnForEndless > 0)
            statistics.setGameTurn(TestData::s_startTurnForEndless);
        current::mode()->createGuankiaProgressData(statistics.getGameTurn(), false);
    }
    // prepareNewRun() has emptied the record, so the map is filled in now, before startGame()
    // copies the room out of it.
    if (!getCommonData()->isRecoverGame())
        record.mapId = m_rooms->getGuankiaProgressData(0).mapId; // the lobby looks like the first chapter
    startGame();
}

// Answers whether record and list make a run that can go on.
bool GameRoot::loadRoomsOfSavedRun()
{
    current::mode()->createGuankiaProgressData(getGameStatistics().getGameTurn(), true);
    const GameProgressData& record = m_savedRun->getGameProgressData();
    // The index is checked before it is used to read the list: of 30 rooms, 0 to 29 pass. Zero HP
    // is what an absent record shows.
    if (record.hp <= 0 || record.index < 0 || record.index >= m_rooms->getTotalGuankiaCount() ||
        !isKnownRoom(record.type, record.id, record.mapId))
        return false;
    if (record.index + 1 == m_rooms->getTotalGuankiaCount()) // its door leads to no room of this list
        return true;
    // From the lobby the doors lead to the entry at the index itself, from any other room to the
    // one after it: index 0 in the lobby compares with entry 0, room 5 with entry 6. Dealing the
    // next room follows the same rule.
    const std::vector<GuankiaType> offered =
        m_rooms->getGuankiaProgressData(record.isLobby() ? record.index : record.index + 1).getGuankiaTypes();
    // Each saved door has to be among those offered; their order does not matter, nor do further
    // offers.
    return std::ranges::all_of(record.getNextGuankiaTypes(),
                               [&](GuankiaType door) { return std::ranges::count(offered, door) > 0; });
}

void GameRoot::startGameForDayChallenge()
{
    // Comes first, because clearing the record would wipe the map set below.
    prepareNewRun();
    PlatformHelper::getInstance()->event("通用_开始游戏-挑战模式");
    m_savedRun->getGameProgressData().mapId = m_dayRooms->getDayChallengeGuankiaData(0).mapId;
    startGame();
}

void GameRoot::startGameForTest()
{
    prepareNewRun();
    startGame();
}

void GameRoot::startGame()
{
    CommonData* game = getCommonData();
    // Only the room part of the record moves to CommonData; coins, HP, skills and the rest stay in
    // the record.
    setCurrentPlayerGuankiaData(m_savedRun->getGameProgressData());
    m_artifacts->clear();
    m_playerData->resetDataOnNewGame();
    m_skillPool->resetDataOnNewGame();
    game->setPassAllGuankia(false);
    PlayerRankManager::getInstance()->clearDataOnNewGame();
    // The index counts from 0 and the reported room from 1, so a start at index 0 is reported as
    // room 1.
    VelmoraEventMgr::getInstance()->eventStartPlay(game->getTurnGuankiaIndex() + 1, game->getRecoverGuankia());
    VelmoraRecord::getInstance()->recordOnGameStart();
    gotoGame();
}

void GameRoot::gotoGame()
{
    m_awaitsInterstitial = false; // its report may have gone with an earlier scene
    GlobalData::getInstance()->recordShowVideoTimesOnGuankiaBegin();
    gotoScene(SceneType::game);
    playMusic();
}

void GameRoot::passGame(GuankiaType next)
{
    // A second call while an advertisement is pending would otherwise lead on by two rooms.
    if (m_awaitsInterstitial)
        return;
    ADIntlPositionType position = ADIntlPositionType::Room;
    if (getCurrentPlayerGuankiaData().isBoss())
        position = getCommonData()->isEndlessMode() ? ADIntlPositionType::EndlessBoss : ADIntlPositionType::Boss;
    if (!willShowInterstitialAD(position)) {
        gotoNextGuankia(next);
        return;
    }

    // Only the first report counts: a network that reports twice would skip a room.
    m_awaitsInterstitial = true;
    // Captures the door by value, since the report can come after passGame() has returned. The
    // flag is a member, so both callbacks below share it.
    const auto onReport = [this, next](bool shown) {
        // Reads and clears the flag in one step: if "finish" is followed by "fail", the first
        // finds true and goes on, the second finds false and returns.
        if (!std::exchange(m_awaitsInterstitial, false))
            return;
        LogUtil::log("showInterstitial %s", shown ? "finish" : "fail");
        // After a shown advertisement the next room waits for the reward's callback; after a
        // failed one it opens directly.
        if (shown)
            make<RewardDiamondForInterstitialAD>()->show({this, [this, next] { gotoNextGuankia(next); }});
        else
            gotoNextGuankia(next);
    };
    GlobalHelper::showBlackBackground();
    PlatformADController::getInstance()->showInterstitial({this, [onReport] { onReport(true); }},
                                                          {this, [onReport] { onReport(false); }}, position);
}

void GameRoot::gotoNextGuankia(GuankiaType next)
{
    // Has to be asked before the room changes. startNewTurnForEndless() resets the room and calls
    // this method again, and that second call deals the first room of the new lap.
    if (CommonHelper::isEndlessTurnFinalGuankia()) {
        startNewTurnForEndless();
        return;
    }
    CommonData* game = getCommonData();
    if (game->isChallengeGame())
        dealNextGuankiaDataForDayChallengeType();
    else if (game->isTestingGame())
        dealNextGuankiaDataForTestType();
    else
        dealNextGuankiaDataForNormalType(next);
    m_playerData->resetDataOnNewGuankia();
    // A run counts as recovered just for the scene it resumes in, so the flag is dropped before
    // the next one opens.
    game->setRecoverGuankia(false);
    gotoGame();
    BwEventMgr::getInstance()->eventGuankiaEnter();
}

// The lap starts as a run does, from the lobby, which is not shown again.
void GameRoot::startNewTurnForEndless()
{
    // A default room is the lobby at index 0, so dealing the next room does not advance the index
    // and lands on entry 0.
    setCurrentPlayerGuankiaData({});
    GameStatistics& statistics = getGameStatistics();
    // Raised before the list is created, which is made for the new lap number.
    statistics.addGameTurn(1);
    current::mode()->createGuankiaProgressData(statistics.getGameTurn(), false);
    // There is no door to choose here, so the first type of entry 0 is taken.
    gotoNextGuankia(m_rooms->getGuankiaProgressData(0).doors.types[0]);
}

void GameRoot::dealNextGuankiaDataForNormalType(GuankiaType next)
{
    // Compared before the index moves: the value is cleared on leaving the room with index 4, not
    // on entering it.
    if (getCommonData()->getTurnGuankiaIndex() == lastGuidedRoom)
        LocalDataSer::getInstance()->setValue(LocalDataType::firstRoomGuide, 0);

    PlayerGuankiaData& room = getCurrentPlayerGuankiaData();
    // Leaving the lobby keeps index 0, which is the first real room; leaving room 3 leads to 4.
    if (room.isLobby())
        SceneResLoader::getInstance()->removeLobbyRes();
    else
        ++room.index;
    const GuankiaProgressData entry = m_rooms->getGuankiaProgressData(room.index);
    room.type = next;
    room.id = entry.getGuankiaIDWithGKType(next);
    room.mapId = entry.mapId;
    room.chapter = m_rooms->getChapterWithGuankiaIndex(room.index);
    // Comes after the assignments above, as it asks about the new room. The last room of a lap has
    // no entry at index + 1 to read, and its door type goes unused, because gotoNextGuankia()
    // starts the next lap without looking at it.
    if (room.isQueenBoss() || CommonHelper::isEndlessTurnFinalGuankia(room.index))
        room.setNextGuankiaTypes({GuankiaType::normal});
    else
        room.setNextGuankiaTypes(m_rooms->getGuankiaProgressData(room.index + 1).getGuankiaTypes());
}

void GameRoot::dealNextGuankiaDataForDayChallengeType()
{
    PlayerGuankiaData& room = getCurrentPlayerGuankiaData();
    // As in a normal run, the lobby shares index 0 with the first room, so only later rooms
    // advance.
    if (!room.isLobby())
        ++room.index;
    const DayChallengeGuankiaData entry = m_dayRooms->getDayChallengeGuankiaData(room.index);
    room.type = GuankiaType::boss;
    room.id = entry.guankiaId;
    room.mapId = entry.mapId;
    room.chapter = entry.chapter;
    if (!room.isQueenBoss())
        room.setNextGuankiaTypes({GuankiaType::boss});
}

void GameRoot::dealNextGuankiaDataForTestType() { m_testRooms->dealNextGuankiaData(getCurrentPlayerGuankiaData()); }

void GameRoot::passFinalGame() { gotoScene(SceneType::settlement); }

// Ends in the same scene as a won run, and nothing passed here tells the two apart.
void GameRoot::failGame() { gotoScene(SceneType::settlement); }

void GameRoot::playMusic() { playMusicWithGuankiaType(getCommonData()->getGuankiaType()); }

void GameRoot::playMusicWithGuankiaType(GuankiaType type)
{
    // A type without music leaves the current track playing.
    if (const MusicType music = musicOf(type, getCurrentPlayerGuankiaData()); music != MusicType::none)
        BGMController::getInstance()->playBGM(music);
}

bool GameRoot::isNewChapter(int roomIndex) const
{
    // The mode is asked first, because a list from an earlier normal run may still be set during a
    // challenge. Before any such run there is none.
    return getCommonData()->isNormalGame() && m_rooms && m_rooms->isNewChapter(roomIndex);
}

// Depends on the order of GuankiaType: types placed before bar count as battle rooms, so a new
// type has to go on the right side of it.
bool GameRoot::isBattleGaming() const { return getCommonData()->getGuankiaType() < GuankiaType::bar && isGaming(); }

int GameRoot::countRoomsOfPastLaps() const
{
    // The lap number counts from 0: with 30 rooms, lap 0 gives 0 and lap 2 gives 60, so index 4 of
    // lap 2 is room 64 overall. The product takes earlier laps to be as long as the current list.
    return m_rooms ? m_rooms->getTotalGuankiaCount() * getGameStatistics().getGameTurn() : 0;
}
