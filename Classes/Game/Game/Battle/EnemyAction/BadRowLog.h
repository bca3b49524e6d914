#pragma once

// Tells of a mistake in the enemy tables, in printf style. A loop comes back to its bad row again and again, at worst
// in every frame, so each line is written only the first time.
__attribute__((format(printf, 1, 2))) void logBadRow(const char* format, ...);
