#pragma once
#include "engine/core/Object.h"
#include <cstdint>
#include <optional>

// Measures how long the game has been played since the loading scene. In Brastow's edition time in the
// background does not count, and each whole minute is reported.
class BwRecordGameTime : public Object {
public:
    static BwRecordGameTime* getInstance() { return service<BwRecordGameTime>(); }
    BwRecordGameTime();

    std::int64_t getCurrentDurationMilliSecond() const;
    void addIngoreEnterBackgroundTag() { ++m_ignoreBackgroundCount; } // only counted; the timing stays as it is

private:
    void reportMinutes();
    void onBackground();
    void onForeground();

    std::int64_t m_startTime; // moves forward by every stay in the background
    int m_reportedMinutes = 0;
    int m_ignoreBackgroundCount = 0;
    std::optional<std::int64_t> m_inBackgroundSince;
};
