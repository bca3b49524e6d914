#pragma once

// How far the player has come over all runs.
struct ExpRankInfo {
    int rank = 0;
    int percent = 0; // of the way through the next rank, 0 to 99
};

// Rules that several parts of the game share.
struct CommonHelper {
    static ExpRankInfo getExpRankInfo(int experience);
};
