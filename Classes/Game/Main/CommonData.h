#pragma once
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "engine/core/Object.h"
#include <cstdint>
#include <vector>

class PlayerSkillBookInfo;
class PlayerSkinInfo;

enum class GameType { normal = 0, dayChallenge = 1, test = 2 };
enum class GameDifficulty { easy = 0, hard = 1, endless = 2 };

// What describes the present game beyond the player's run data: its mode, its room, and the cloak, book,
// rank and diamonds that outlive it. Nearly everything asks it; the game root and the home pages write it.
class CommonData : public Object {
public:
    static CommonData* getInstance() { return service<CommonData>(); }
    static constexpr int endlessModeRank = 10; // the experience rank that opens that mode without a won run

    void init(); // reads the saved values; needs the tables

    GameType getGameType() const { return m_gameType; }
    void setGameType(GameType type) { m_gameType = type; }
    GameDifficulty getGameDifficulty() const { return m_difficulty; } // means something in a normal game only
    void setGameDifficulty(GameDifficulty difficulty) { m_difficulty = difficulty; }
    bool isNormalGame() const { return m_gameType == GameType::normal; }
    bool isChallengeGame() const { return m_gameType == GameType::dayChallenge; }
    bool isTestingGame() const { return m_gameType == GameType::test; }
    bool isEndlessMode() const { return isNormalGame() && m_difficulty == GameDifficulty::endless; }
    bool getDayChallenging() const { return m_dayChallenging; }
    void setDayChallenging(bool on) { m_dayChallenging = on; }
    bool getPassAllGuankia() const { return m_passAll; } // the run has been won
    void setPassAllGuankia(bool won) { m_passAll = won; }

    ExpRankInfo getCurrentExpRankInfo() const { return m_expRank; }
    void setCurrentExpRankInfo(ExpRankInfo info) { m_expRank = info; }

    int getCurrentPlayerIndex() const { return m_skinIndex; }
    void setCurrentPlayerIndex(int index, bool save);
    PlayerSkinInfo* getCurrentPlayerSkinInfo() const;
    int getCurrentSkillBookIndex() const { return m_bookIndex; }
    void setCurrentSkillBookIndex(int index, bool save);
    PlayerSkillBookInfo* getCurrentSkillBookInfo() const;

    // The diamonds that are shown and spent; never below 0.
    int getDiamondValue() const { return m_diamonds; }
    void setDiamondValue(int diamonds, bool save);
    void addDiamondValue(int diamonds, bool save);
    void minusDiamondValue(int diamonds, bool save);
    bool isDiamondEnough(int price) const { return m_diamonds >= price; }
    void addDiamondOnlyForLocalData(int diamonds); // safe at once, while they are still flying to the counter

    // Those that are still flying there are saved with it, whatever is bought meanwhile.
    void addFlyingDiamonds(int diamonds) { m_flyingDiamonds += diamonds; }
    int getFinalDiamondValue() const; // when all have landed

    void setRecoverGuankiaOnStartGame(bool recover, int index);
    bool getRecoverGuankia() const { return m_inResumedRoom; } // the room that the run was resumed in
    void setRecoverGuankia(bool recover) { m_inResumedRoom = recover; }
    int getRecoverGuankiaIndex() const { return m_resumedIndex; }
    void setRecoverGuankiaIndex(int index) { m_resumedIndex = index; }
    bool isRecoverGame() const { return m_resumedIndex > 0; }

    // The present room. The game root fills the record.
    PlayerGuankiaData& getRoom() { return m_room; }
    GuankiaType getGuankiaType() const { return m_room.type; }
    int getGuankiaIndex() const { return m_room.index; }
    int getTurnGuankiaIndex() const; // counted over all laps
    int getCurrentChapter() const { return m_room.chapter; }
    int getEnemyLoopChapter() const; // enemies learn nothing new after the third
    int getMapID() const { return m_room.mapId; }
    std::vector<GuankiaType> getNextGuankiaTypes() const { return m_room.getNextGuankiaTypes(); }

    // Developer switches.
    bool getDrawToGetTestingArtifact() const { return m_drawTestingArtifact; }
    void setDrawToGetTestingArtifact(bool on) { m_drawTestingArtifact = on; }
    bool getTestBlend() const { return m_testBlend; }
    void setTestBlend(bool on) { m_testBlend = on; }

private:
    GameType m_gameType = GameType::normal;
    GameDifficulty m_difficulty = GameDifficulty::easy;
    bool m_dayChallenging = false;
    bool m_passAll = false;
    ExpRankInfo m_expRank;
    int m_skinIndex = 0;
    int m_bookIndex = 0;
    int m_diamonds = 0;
    std::int64_t m_flyingDiamonds = 0;
    bool m_inResumedRoom = false;
    int m_resumedIndex = 0;
    PlayerGuankiaData m_room;
    bool m_drawTestingArtifact = false;
    bool m_testBlend = false;
};
