#pragma once
#include <string_view>

// Dates are texts like "2020-07-29"; any marks may stand between the numbers.
bool IsLeap(int year);
int DaysInMonth(int year, int month);
int DayInYear(int year, int month, int day); // 1 for January 1
bool StringToDate(std::string_view text, int& year, int& month, int& day);
int DaysBetween2Date(std::string_view date1, std::string_view date2); // in either order; -1 for a bad date

// The daily challenge numbers its days with this.
struct DateDistance {
    static int get(std::string_view date1, std::string_view date2) { return DaysBetween2Date(date1, date2); }
};
