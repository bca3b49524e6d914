#pragma once

// Converts what older versions of the game have stored. Each conversion leaves a mark and never runs again.
struct AdjustLocalDataForOldVersion {
    // Ranks have become dearer, and later there were more: the player keeps the rank and begins it anew. Runs while the
    // game loads.
    static void adjustExpScoreForNewVersion();

    // Cloaks and books have six ranks instead of three. This version does not convert them.
    static void checkAdjustSkinAndBookRank();
};
