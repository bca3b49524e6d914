/*
 * Turns clock readings into time parts and texts. Durations pass through getTimeInfo() and
 * turnToTimeFormat(), and the time of day takes the same path as milliseconds since midnight.
 * Dates are read from the local calendar and written by toText().
 */
#include "Classes/Util/QzTimeUtil.h"
#include "Classes/Util/DateDistance.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/core/Clock.h"
#include <algorithm>

namespace {

constexpr std::int64_t second = 1000;
constexpr std::int64_t minute = 60 * second;
constexpr std::int64_t hour = 60 * minute;

std::int64_t sinceMidnight()
{
    // One reading for all three parts, so that they belong to the same moment.
    const wallclock::Date now = wallclock::localDate();
    return now.hour * hour + now.minute * minute + now.second * second;
}

std::string toText(const wallclock::Date& date)
{
    return QzStringUtil::format("%04d-%02d-%02d", date.year, date.month, date.day);
}

} // namespace

std::int64_t QzTimeUtil::getCurrentMilliSecond() { return wallclock::milliseconds(); }
std::int64_t getCurrentMicroSecond() { return wallclock::microseconds(); }

TimeInfo QzTimeUtil::getTimeInfo(std::int64_t milliseconds)
{
    // 3723450 gives 1, 2, 3 and 45. From 100 hours on, the hours stay at 99 while the smaller
    // parts run on.
    return {int(std::min<std::int64_t>(milliseconds / hour, 99)), int(milliseconds / minute % 60),
            int(milliseconds / second % 60), int(milliseconds % second / 10)};
}

std::string QzTimeUtil::turnToTimeFormat(std::int64_t milliseconds)
{
    const TimeInfo time = getTimeInfo(milliseconds);
    return QzStringUtil::format("%02d:%02d:%02d", time.hours, time.minutes, time.seconds);
}

std::string QzTimeUtil::getCurrentTimeString() { return turnToTimeFormat(sinceMidnight()); }
// Exactly at midnight this is "24:00:00".
std::string QzTimeUtil::getTodayLeftTimeString() { return turnToTimeFormat(24 * hour - sinceMidnight()); }
std::string QzTimeUtil::getTodayString() { return toText(wallclock::localDate()); }

std::string QzTimeUtil::getYesterdayString()
{
    // By the calendar, because not every day has 24 hours.
    wallclock::Date date = wallclock::localDate();
    // On 2020-01-01 both day and month reach 0, which gives 2019-12-31.
    if (--date.day == 0) {
        if (--date.month == 0) {
            date.month = 12;
            --date.year;
        }
        date.day = DaysInMonth(date.year, date.month);
    }
    return toText(date);
}
