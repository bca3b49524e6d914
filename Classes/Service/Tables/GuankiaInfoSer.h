#pragma once
#include "Classes/Service/Tables/GuankiaInfo.h"
#include <map>

// All rooms of the game, read from the level table at the end of loading.
// Runs draw their rooms from it. The asset pipeline makes the table from assets/rooms.
class GuankiaInfoSer : public Object {
public:
    static GuankiaInfoSer* getInstance() { return service<GuankiaInfoSer>(); }
    GuankiaInfoSer();

    // Replaces every record. A file that is missing or cut off leaves the rooms of the last load as they are.
    void load();
    const std::string& getGuankiaInfoPath() const { return m_path; }
    void setGuankiaInfoPath(std::string path) { m_path = std::move(path); }
    // Keeps the server's answer in the writable folder for load() to read, if it is a whole table that this build
    // can play. Otherwise it answers false and changes nothing.
    bool acceptDownloadedTable(std::string_view text);

    GuankiaInfo* getGuankiaInfo(int id) const; // null when there is none
    int getGuankiaWithIndex(int index) const;  // the id
    int getGuankiaCount() const { return static_cast<int>(m_rooms.size()); }
    int getRandGuankiaIDWithBossID(int bossEnemyId) const;
    // The ids of the ordinary rooms, those with enemies, that a run may draw for these terms.
    std::vector<int> getGunkiaInnfosWithCondition(int mapId, int difficultyId, GuankiaType type, bool noviceOnly) const;

    // For a tool that changes rooms in the running game. The game itself calls none of these.
    void recoverGuankiaInfo(int id); // as it was loaded
    bool save() const;
    static bool saveFile(std::string_view text, const std::string& fileName);
    void outputTestData() const;

private:
    void initBossGuankiaIDs();

    std::string m_path;
    std::vector<Strong<GuankiaInfo>> m_rooms; // by id - 1
    std::vector<GuankiaLayout> m_asLoaded;
    std::map<int, std::vector<int>> m_roomIdsByBoss;
};
