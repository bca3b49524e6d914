#pragma once
#include <cstdint>
#include <map>
#include <string>

struct TimeRecordInfo {
    int frames = 0; // in which the probe measured time
    std::int64_t timeInFrame = 0;
};

// Timing probes around loading steps and battle functions. They are switched off: they record nothing
// and cost nothing.
class QzTimeRecord {
public:
    static void start(std::string_view /*key*/) {}
    static void end(std::string_view /*key*/) {}
    static void start(std::string_view /*file*/, std::string_view /*function*/) {}
    static void end(std::string_view /*file*/, std::string_view /*function*/) {}
    static void refreshFrameRecordInfo(); // closes the frame for every probe
    static void printAllTimeRecordInfo() {}

    static inline std::map<std::string, std::int64_t> s_dicRecordTime;
    static inline std::map<std::string, TimeRecordInfo> s_dicTimeRecordInfo;
};

std::string createKeyWithFile(std::string_view file, std::string_view function); // "Bullet.cpp_fly()"
