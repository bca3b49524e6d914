#pragma once
#include "engine/core/Object.h"
#include <cstdint>

// The length of the present run and its kills, which the results screen reports to VelmoraEventMgr.
class VelmoraRecord : public Object {
public:
    static VelmoraRecord* getInstance() { return service<VelmoraRecord>(); }

    void recordOnGameStart();
    std::int64_t getDurationMilliSecondOnGameStop() const;

    int getKillEnemyCount() const { return m_kills; }
    void addKillEnemyCount(int count) { m_kills += count; }
    void setKillEnemyCount(int count) { m_kills = count; }

private:
    std::int64_t m_startPlayTime = 0;
    int m_kills = 0;
};
