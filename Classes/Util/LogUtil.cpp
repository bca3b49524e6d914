/*
 * Formats a line once and sends it to both the phone's log and the console. Each level is a
 * function stamped out by one macro, which runs in a fixed order: report a fault, test the switch,
 * format. So the fault listener is independent of the switch, while the cost of formatting arises
 * only when it is on. The listener gets the bare format, without its arguments filled in.
 */
#include "Classes/Util/LogUtil.h"
#include "Classes/Test/TestData.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <cstdarg>
#include <cstdio>

namespace {

// Characters of text without the line break; what goes beyond is cut off.
constexpr int longestLine = 16380;
constexpr int debugPriority = 3;

void _qzlog(const char* format, va_list arguments)
{
    char line[longestLine + 1];
    int length = std::vsnprintf(line, sizeof line, format, arguments);
    // A negative length means that formatting failed, and the line is dropped.
    if (length < 0)
        return;
    // vsnprintf gives the length the whole text would have had, which may exceed the buffer.
    length = std::min(length, longestLine);
    // The line break takes the place of the closing zero, so from here on the text is only valid
    // together with its length.
    line[length++] = '\n';
    writePhoneLog(debugPriority, LogUtil::tag, std::string_view(line, length));
    sendToConsole(std::string_view(line, length));
}

} // namespace

// Only a macro can take hold of a function's "...".
#define DEFINE_LEVEL(name, isFault)                                                                                    \
    void LogUtil::name(const char* format, ...)                                                                        \
    {                                                                                                                  \
        if (isFault && s_onFault)                                                                                      \
            s_onFault(format);                                                                                         \
        if (!TestData::s_logEnable)                                                                                    \
            return;                                                                                                    \
        va_list arguments;                                                                                             \
        va_start(arguments, format);                                                                                   \
        _qzlog(format, arguments);                                                                                     \
        va_end(arguments);                                                                                             \
    }

DEFINE_LEVEL(log, false)
DEFINE_LEVEL(logSpec, false)
DEFINE_LEVEL(logError, true)
DEFINE_LEVEL(logWarn, true)
