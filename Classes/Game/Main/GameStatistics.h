#pragma once
#include <cstdint>
#include <string>

enum class EnemyType : int;

// The counters of one run. Rooms and boards add to them; the results screen and the missions read them.
// They are saved with the run.
class GameStatistics {
public:
    void onGuankiaBattleStart();
    void leaveOutPause(std::int64_t milliseconds); // of the battle's time
    void onPassGuankia();
    void addKillEnemyTime(EnemyType type);

    void clearData(); // all but what belongs to the present battle
    void saveData() const;
    void loadData(); // zeros when nothing usable is stored

    int getTotalBattleTime() const { return m_values.battleSeconds; } // seconds
    void addTotalBattleTime(int amount) { m_values.battleSeconds += amount; }
    void setTotalBattleTime(int value) { m_values.battleSeconds = value; }
    int getNotInjuredPassGuankiaCount() const { return m_values.unhurtRooms; }
    void addNotInjuredPassGuankiaCount(int amount) { m_values.unhurtRooms += amount; }
    void setNotInjuredPassGuankiaCount(int value) { m_values.unhurtRooms = value; }
    int getInjuredPassGuankiaCount() const { return m_values.hurtRooms; }
    void addInjuredPassGuankiaCount(int amount) { m_values.hurtRooms += amount; }
    void setInjuredPassGuankiaCount(int value) { m_values.hurtRooms = value; }
    int getPassGuankiaCount() const { return m_values.rooms; }
    void addPassGuankiaCount(int amount) { m_values.rooms += amount; }
    void setPassGuankiaCount(int value) { m_values.rooms = value; }
    int getTotalCoinCollectCount() const { return m_values.coins; }
    void addTotalCoinCollectCount(int amount) { m_values.coins += amount; }
    void setTotalCoinCollectCount(int value) { m_values.coins = value; }
    int getFullHPPassGuankiaCount() const { return m_values.fullHPRooms; }
    void addFullHPPassGuankiaCount(int amount) { m_values.fullHPRooms += amount; }
    void setFullHPPassGuankiaCount(int value) { m_values.fullHPRooms = value; }
    int getGuankiaKillEliteEnemyCount() const { return m_values.eliteKills; } // in this room
    void addGuankiaKillEliteEnemyCount(int amount) { m_values.eliteKills += amount; }
    void setGuankiaKillEliteEnemyCount(int value) { m_values.eliteKills = value; }
    int getRefreshArtifactTimes() const { return m_values.artifactRefreshes; }
    void addRefreshArtifactTimes(int amount) { m_values.artifactRefreshes += amount; }
    void setRefreshArtifactTimes(int value) { m_values.artifactRefreshes = value; }
    int getGameTurn() const { return m_values.lap; } // the endless lap, from 0
    void addGameTurn(int amount) { m_values.lap += amount; }
    void setGameTurn(int value);
    int getBarBaseHpUpValue() const { return m_values.barHP; } // maximum HP gained in bars
    void addBarBaseHpUpValue(int amount) { m_values.barHP += amount; }
    void setBarBaseHpUpValue(int value) { m_values.barHP = value; }
    int getReliveTimes() const { return m_values.revives; } // used so far
    void setReliveTimes(int value) { m_values.revives = value; }

    // What four artifacts have gathered, so that a resumed run gets it back.
    float getDilunAttackingAdditionPrice() const { return m_values.dilunPrice; }
    void setDilunAttackingAdditionPrice(float value) { m_values.dilunPrice = value; }
    float getNiluAttackingAdditionPrice() const { return m_values.niluPrice; }
    void setNiluAttackingAdditionPrice(float value) { m_values.niluPrice = value; }
    int getAilunArmorPlusCount() const { return m_values.ailunArmor; }
    void setAilunArmorPlusCount(int value) { m_values.ailunArmor = value; }
    int getLunaPlusCount() const { return m_values.lunaHP; }
    void setLunaPlusCount(int value) { m_values.lunaHP = value; }

private:
    // The stored record: order and sizes are part of the saved data.
    struct Values {
        std::int64_t unusedHead = 0;
        std::int32_t battleSeconds = 0;
        std::int32_t unhurtRooms = 0;
        std::int32_t hurtRooms = 0;
        std::int32_t rooms = 0;
        std::int32_t coins = 0;
        std::int32_t fullHPRooms = 0;
        std::int32_t eliteKills = 0;
        std::int32_t artifactRefreshes = 0;
        std::int32_t lap = 0;
        std::int32_t barHP = 0;
        float dilunPrice = 0;
        float niluPrice = 0;
        std::int32_t ailunArmor = 0;
        std::int32_t lunaHP = 0;
        std::int32_t revives = 0;
        std::int32_t unusedFill = 0;
        std::int64_t battleStart = 0; // milliseconds of the wall clock
    } m_values;
    static_assert(sizeof(Values) == 80);
};

std::string getGameStatisticsKey(); // of the current difficulty
