#pragma once
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "engine/core/Function.h"

class ArtifactSelector;
class CommonData;
class DayChallengeGuankiaManager;
class DrawArtifactMgr;
class GameProgressDataManager;
class GameStatistics;
class GuankiaProgressManager;
class PlayerArtifactManager;
class PlayerData;
class SkillSelectionLibrary;
class SkillSelector;
class TestArtifactData;
class TestGuankiaData;
class TestSkillData;
enum class ADIntlPositionType;
enum class SceneType;

// What a run needs of the screens. They are the real ones, unless a test of the rules wants to do without.
struct RunSceneLinks {
    Function<void(SceneType)> gotoScene;
    Function<bool()> isGameScene;
};

// The hub of a run: it owns all that lasts from room to room, starts and resumes runs, and leads them through their
// rooms. The home pages start a run here, and each room says here how it was left.
class GameRoot : public Object {
public:
    static GameRoot* getInstance() { return service<GameRoot>(); }
    GameRoot();
    void init(); // once the tables are loaded
    void setSceneLinks(RunSceneLinks links) { m_scenes = std::move(links); }

    // Mage, artifacts, statistics and the room's record are reached through CurrentRun.h.
    PlayerData* getPlayerData() const;
    CommonData* getCommonData() const;
    PlayerArtifactManager* getPlayerArtifactManager() const;
    DrawArtifactMgr* getDrawArtifactMgr() const;
    SkillSelector* getSkillSelector() const;
    ArtifactSelector* getAritfactSelector() const;
    SkillSelectionLibrary* getSkillSelectionLibrary() const;
    GameProgressDataManager* getGameProgressDataManager() const;
    GameStatistics& getGameStatistics() const;
    DayChallengeGuankiaManager* getDayChallengeGuankiaManager() const;
    GuankiaProgressManager* getGuankiaProgressManager() const; // null before the first normal run
    TestSkillData* getTestSkillData() const;
    TestArtifactData* getTestArtifactData() const;
    TestGuankiaData* getTestGuankiaData() const;
    PlayerGuankiaData& getCurrentPlayerGuankiaData() const;
    void setCurrentPlayerGuankiaData(const PlayerGuankiaData& room) { getCurrentPlayerGuankiaData() = room; }

    // The caller has set game type and difficulty, and for a resume has loaded the saved run. One that turns out to
    // be unusable is dropped, and a new run starts instead.
    void startGameForNormal(bool recover);
    void startGameForDayChallenge();
    void startGameForTest();

    void gotoGame();                        // enters the room of the current record
    void passGame(GuankiaType next);        // the mage has walked through that door; an advertisement may come first
    void gotoNextGuankia(GuankiaType next); // the same at once
    void passFinalGame();
    void failGame();

    void playMusic();
    void playMusicWithGuankiaType(GuankiaType type);

    bool isQueenBossGuankia() const { return getCurrentPlayerGuankiaData().isQueenBoss(); }
    bool isNewChapter(int roomIndex) const;
    int countRoomsOfPastLaps() const;
    bool isGaming() const { return m_scenes.isGameScene(); } // a room is on the screen
    bool isBattleGaming() const;                             // and it is one with enemies

private:
    void gotoScene(SceneType scene) { m_scenes.gotoScene(scene); }
    bool loadRoomsOfSavedRun();
    void startGame();
    void startNewTurnForEndless();
    void dealNextGuankiaDataForNormalType(GuankiaType next);
    void dealNextGuankiaDataForDayChallengeType();
    void dealNextGuankiaDataForTestType();

    Strong<PlayerData> m_playerData;
    Strong<PlayerArtifactManager> m_artifacts;
    Strong<DrawArtifactMgr> m_artifactDraw;
    Strong<SkillSelector> m_skillSelector;
    Strong<ArtifactSelector> m_artifactSelector;
    Strong<SkillSelectionLibrary> m_skillPool;
    Strong<GameProgressDataManager> m_savedRun;
    Strong<DayChallengeGuankiaManager> m_dayRooms;
    Strong<GuankiaProgressManager> m_rooms;
    Strong<TestSkillData> m_testSkills;
    Strong<TestArtifactData> m_testArtifacts;
    Strong<TestGuankiaData> m_testRooms;
    RunSceneLinks m_scenes;
    bool m_awaitsInterstitial = false;
};

bool willShowInterstitialAD(ADIntlPositionType position); // on leaving the current room
