#pragma once
#include <cstdint>
#include <string>

struct TimeInfo {
    int hours; // 99 at most
    int minutes;
    int seconds;
    int hundredths;
};

// The wall clock and the local date, as numbers and as the texts that pages show and saved data compares.
class QzTimeUtil {
public:
    static std::int64_t getCurrentMilliSecond();
    static TimeInfo getTimeInfo(std::int64_t milliseconds);

    // "01:02:03"
    static std::string turnToTimeFormat(std::int64_t milliseconds);
    static std::string getCurrentTimeString();
    static std::string getTodayLeftTimeString();

    // "2020-07-29"
    static std::string getTodayString();
    static std::string getYesterdayString();
};

std::int64_t getCurrentMicroSecond();
