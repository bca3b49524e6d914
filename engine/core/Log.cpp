#include "engine/core/Log.h"
#include <algorithm>
#include <cstdarg>
#include <cstdio>
#include <mutex>

namespace {

std::mutex s_mutex; // the host's threads write too
std::string* s_copy = nullptr;

void writeLine(std::string_view line)
{
    const std::lock_guard lock(s_mutex);
    std::fprintf(stderr, "%.*s\n", int(line.size()), line.data());
    if (s_copy)
        s_copy->append(line).push_back('\n');
}

} // namespace

void writeLog(const char* format, ...)
{
    char line[2048];
    va_list arguments;
    va_start(arguments, format);
    const int length = std::vsnprintf(line, sizeof line, format, arguments);
    va_end(arguments);
    if (length >= 0)
        writeLine(line);
}

void reportAssertion(const char* file, const char* function, int line)
{
    writeLog("Assertion failed: %s, %s, line %d", file, function, line);
}

void writePhoneLog(int, const char* tag, std::string_view text)
{
    // A phone's log names the tag on each line.
    for (std::size_t end = 0; !text.empty(); text.remove_prefix(end)) {
        end = std::min(text.find('\n'), text.size());
        writeLine(std::string(tag).append(": ").append(text.substr(0, end)));
        end = std::min(end + 1, text.size());
    }
}

// No host opens a console for clients to connect to.
void sendToConsole(std::string_view) {}

void copyLogTo(std::string* lines)
{
    const std::lock_guard lock(s_mutex);
    s_copy = lines;
}
