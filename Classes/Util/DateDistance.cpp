/*
 * Counts the days between two date texts. StringToDate parses and checks each one, readDay reduces
 * it to a year and a day number in that year, and DaysBetween2Date adds up the stretches between
 * them.
 */
#include "Classes/Util/DateDistance.h"
#include "Classes/Util/LogUtil.h"
#include <cstdio>
#include <cstdlib>
#include <string>

namespace {

struct Day {
    int year = 0;
    int number = 0; // in that year
};

int daysInYear(int year) { return IsLeap(year) ? 366 : 365; }

bool readDay(std::string_view text, Day& result)
{
    int month = 0;
    int day = 0;
    if (!StringToDate(text, result.year, month, day))
        return false;
    result.number = DayInYear(result.year, month, day);
    return true;
}

} // namespace

bool IsLeap(int year) { return year % 400 == 0 || (year % 4 == 0 && year % 100 != 0); }

int DaysInMonth(int year, int month)
{
    constexpr int lengths[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
    return month == 2 && IsLeap(year) ? 29 : lengths[month - 1];
}

int DayInYear(int year, int month, int day)
{
    for (int earlier = 1; earlier < month; ++earlier)
        day += DaysInMonth(year, earlier);
    return day;
}

bool StringToDate(std::string_view text, int& year, int& month, int& day)
{
    // The day starts at offset 8, so nine characters are the least that hold one: "2020-07-9"
    // passes, "2020-7-9" does not.
    if (text.size() < 9)
        return false;
    const auto numberAt = [text](int at, int digits) {
        return std::atoi(std::string(text.substr(at, digits)).c_str());
    };
    year = numberAt(0, 4);
    month = numberAt(5, 2);
    day = numberAt(8, 2);
    // The month is checked before DaysInMonth is called, whose table has only twelve entries.
    return year >= 0 && month >= 1 && month <= 12 && day >= 1 && day <= DaysInMonth(year, month);
}

int DaysBetween2Date(std::string_view date1, std::string_view date2)
{
    Day first;
    Day last;
    if (!readDay(date1, first) || !readDay(date2, last)) {
        std::fputs("输入的日期格式不正确", stdout);
        return -1;
    }
    if (first.year == last.year)
        return std::abs(last.number - first.number);

    if (first.year > last.year)
        std::swap(first, last);
    // From 2019-12-30 to 2021-01-02 this gives 365 - 364 = 1, the loop adds 366 for 2020, and the
    // last day number 2 makes it 369.
    int days = daysInYear(first.year) - first.number;
    LogUtil::log("d1:%d, d2:%d", days, last.number);
    for (int year = first.year + 1; year < last.year; ++year)
        days += daysInYear(year);
    return days + last.number;
}
