#pragma once
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "Classes/Service/Types/GuankiaType.h"

// The room that the run is in; at first the lobby. Saved runs begin with these very bytes.
struct PlayerGuankiaData {
    int index = 0; // within the run, or within the lap of an endless one
    GuankiaType type = GuankiaType::lobby;
    int id = CommonGuankiaID::s_lobbyGuankiaID;
    int mapId = 1;
    int chapter = 1;
    int nextTypeCount = 1; // its doors: one or two
    GuankiaType nextTypes[2] = {GuankiaType::normal, GuankiaType::normal};

    bool isNormal() const { return type == GuankiaType::normal; }
    bool isElie() const { return type == GuankiaType::elite; }
    bool isBoss() const { return type == GuankiaType::boss; }
    bool isBonfire() const { return type == GuankiaType::bar; }
    bool isLobby() const { return type == GuankiaType::lobby; }
    bool isQueenBoss() const { return id == CommonGuankiaID::s_finalBossGuankiaID; }

    std::vector<GuankiaType> getNextGuankiaTypes() const;
    void setNextGuankiaTypes(const std::vector<GuankiaType>& types); // the first two

    bool operator==(const PlayerGuankiaData&) const = default;
};
static_assert(sizeof(PlayerGuankiaData) == 32);
