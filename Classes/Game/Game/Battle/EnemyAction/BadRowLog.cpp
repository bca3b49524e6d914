/*
 * Formats a line and writes it to the log, unless the very same text was written before.
 */
#include "Classes/Game/Game/Battle/EnemyAction/BadRowLog.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include <cstdarg>
#include <cstdio>
#include <set>
#include <string>

namespace {

struct WrittenLines : Object {
    std::set<std::string, std::less<>> lines;
};

} // namespace

void logBadRow(const char* format, ...)
{
    // Longer text is cut to 159 characters, so lines that differ only beyond that count as one.
    char line[160];
    va_list arguments;
    va_start(arguments, format);
    std::vsnprintf(line, sizeof line, format, arguments);
    va_end(arguments);

    auto& written = service<WrittenLines>()->lines;
    if (written.contains(line))
        return;
    written.emplace(line);
    writeLog("%s", line);
}
