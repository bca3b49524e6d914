#pragma once
#include <span>

// The growth fund: bought once, it holds diamonds for the player at every fifth experience rank, also at those reached
// before. GrowthFuncBoard shows it.
struct GrowthFund {
    struct Step {
        int rank;
        int diamonds;
    };
    enum class State { locked, due, claimed };

    static std::span<const Step> getSteps();
    static int getTotalDiamonds();

    static bool isBought();
    static void markBought();

    static State getState(const Step& step);
    static void claim(const Step& step); // pays it, if it is due
};
