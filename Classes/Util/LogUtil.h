#pragma once

// Lines for the developer, in printf style. They cost one test of a flag and write nothing unless
// TestData::s_logEnable is on. The levels tell the reader of the code what a line is; the output is the same.
class LogUtil {
public:
    __attribute__((format(printf, 1, 2))) static void log(const char* format, ...);
    __attribute__((format(printf, 1, 2))) static void logSpec(const char* format, ...); // life cycle and game flow
    __attribute__((format(printf, 1, 2))) static void logError(const char* format, ...);
    __attribute__((format(printf, 1, 2))) static void logWarn(const char* format, ...);
    __attribute__((format(printf, 1, 2))) static void logWhile(const char*, ...) {} // a line that is switched off

    static constexpr const char* tag = "game kpr_log ";

    // Hears each error and warning, by its format, even while the switch is off. The robot counts them so.
    static inline void (*s_onFault)(const char* format) = nullptr;
};
