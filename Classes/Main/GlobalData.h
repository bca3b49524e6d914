#pragma once
#include "engine/core/Object.h"

// Flags and counters that last as long as the process and are never saved.
class GlobalData : public Object {
public:
    static GlobalData* getInstance() { return service<GlobalData>(); }

    bool getFirstOpenGame() const { return m_firstOpenGame; } // the first launch of this installation
    void setFirstOpenGame(bool first) { m_firstOpenGame = first; }
    bool getFirstLoginToday() const { return m_firstLoginToday; }
    void setFirstLoginToday(bool first) { m_firstLoginToday = first; }

    int getBuySkinOrBookTimes() const { return m_buySkinOrBookTimes; } // since the home scene was built
    void setBuySkinOrBookTimes(int times) { m_buySkinOrBookTimes = times; }

    int getDialogCount() const { return m_dialogCount; } // of those that are open
    void setDialogCount(int count) { m_dialogCount = count; }
    void addDialogCount(int count) { m_dialogCount += count; }

    // Who has watched a rewarded video in a room is spared the advertisement after it.
    int recordShowVideoTimesOnGuankiaBegin();
    bool checkVideoShownOnGuankia() const;
    int getShowVideoTimesOnGuankiaBegin() const { return m_videosAtRoomBegin; }
    void setShowVideoTimesOnGuankiaBegin(int times) { m_videosAtRoomBegin = times; }

private:
    bool m_firstOpenGame = false;
    bool m_firstLoginToday = false;
    int m_buySkinOrBookTimes = 0;
    int m_dialogCount = 0;
    int m_videosAtRoomBegin = 0;
};
