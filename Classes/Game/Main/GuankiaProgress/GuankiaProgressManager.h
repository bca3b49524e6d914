#pragma once
#include "Classes/Game/Main/GuankiaProgress/GuankiaTypeManager.h"
#include "engine/core/Object.h"
#include <array>
#include <string>

// One position of a run: its doors, the room behind each, and the map that they are drawn on.
struct GuankiaProgressData {
    GuankiaTypeChoice doors;
    int guankiaIds[2] = {};
    int mapId = 0;

    int getGuankiaIDWithGKType(GuankiaType type) const; // -1 for a door that it does not have
    std::vector<GuankiaType> getGuankiaTypes() const;
    bool operator==(const GuankiaProgressData&) const = default;
};

// The order in which the laps of an endless run go through the maps and the bosses.
struct EndLessModeMapBossData {
    EndLessModeMapBossData();

    std::array<int, 7> maps;
    std::array<int, 10> bossEnemyIds;
};

// All rooms of a run, or of one endless lap, laid out before it starts and stored for a resume.
// Each normal mode has one, and the game root walks it.
class GuankiaProgressManager : public Object {
public:
    static constexpr int s_mostRooms = 85;
    static constexpr int s_queenMapID = 100;

    explicit GuankiaProgressManager(bool endless) : m_endless(endless) {}
    // With `recover` it reads the stored list instead, which is empty when nothing usable is stored.
    void createDataForNewGame(const NormalGameGuankiaConfig& config, int turn, bool recover);
    void recordDataToCache() const; // with every save of the run

    int getTotalGuankiaCount() const { return int(m_rooms.size()); }
    GuankiaProgressData getGuankiaProgressData(int index) const; // the nearest one when there is none
    int getChapterWithGuankiaIndex(int index) const;
    int getDifficultyWithGuankiaIndex(int index) const;
    bool isFinalBossWithGuankiaIndex(int index) const;
    bool isSpecialGuankia(int index) const;
    bool isNewChapter(int index) const;

private:
    void drawMapOrder();
    void drawBosses();
    void createAllGuankiaProgressData();
    int getMapIDWithGuankiaIndex(int index) const;
    int getBossGuankiaIDWithChapter(int chapter) const;
    void loadFromCache();

    const bool m_endless;
    NormalGameGuankiaConfig m_config;
    int m_turn = 0;
    std::vector<GuankiaProgressData> m_rooms;
    std::array<int, 7> m_mapOrder{}; // by chapter, like the next; not in endless runs
    std::vector<int> m_bossRooms;
    EndLessModeMapBossData m_lapOrder;
};

bool isKnownRoom(GuankiaType type, int id, int mapId); // a stored one may be damaged, or gone with an update
std::string getGuankiaProgressManagerKey();            // of the current difficulty
