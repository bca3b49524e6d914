#pragma once
#include <map>

// The lines of a run's score, in the order in which the results list them.
enum class SettleScoreType { floors = 0, coins = 1, artifacts = 2, fullHP = 3, notInjured = 4, curses = 5 };

struct SettleScoreInfo {
    int count = 0;
    int score = 0;

    bool operator==(const SettleScoreInfo&) const = default;
};

struct SettleScoreSummary {
    int total = 0;
    std::map<SettleScoreType, SettleScoreInfo> lines;
};

// Scores the run in progress, for its results page and for the diamonds that it is worth so far.
struct SettleScoreHelper {
    static SettleScoreSummary createSettleScoreInfos(); // empty in a daily challenge, which scores in its own way
};

struct ComFormula {
    static int roundMult(int number, float factor); // halves go away from zero
};
