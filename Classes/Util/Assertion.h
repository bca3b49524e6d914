#pragma once
#include "engine/core/Log.h"

// Notes a broken assumption in the log, with the caller's file, function and line, and goes on.
// It answers the condition, so that a guard reads: if (!expect(body)) return;
inline bool expect(bool holds, const char* file = __builtin_FILE(), const char* function = __builtin_FUNCTION(),
                   int line = __builtin_LINE())
{
    if (!holds)
        reportAssertion(file, function, line);
    return holds;
}
