#pragma once

struct MissionConfig;

struct MissionCompleteStatus {
    bool completed = false;
    int current = 0;
    int target = 0;

    bool operator==(const MissionCompleteStatus&) const = default;
};

// Knows the condition of each kind of mission, and holds it against the run as it stands.
// The mission system asks it for the pause page and for the results.
struct MissionCheckFunctions {
    static MissionCompleteStatus getMissionCompleteStatus(const MissionConfig& mission); // zeros for an unknown kind
    static bool check(const MissionConfig& mission);                                     // it holds, and the run is won
};
