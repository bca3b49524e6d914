/*
 * Prints the benchmark's table, with columns wide enough to line up under the heading.
 */
#pragma once
#include <cstdio>

inline void printHeading(const char* what) { std::printf("%-58s %8s %8s\n", what, "measured", "bound"); }

/* A value equal to its bound passes, so a bound of 0 can demand none at all. OVER is a mark for
   the reader and changes no exit status. */
inline void print(const char* what, double value, double bound, const char* unit)
{
    std::printf("%-58s %8.3f %8.3f %-3s %s\n", what, value, bound, unit, value <= bound ? "" : "OVER");
}
