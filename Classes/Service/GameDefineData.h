#pragma once

// What this edition of the game was built as. Nothing changes it while the game runs; only tests do.
struct GameDefineData {
    // The publishers that the game is built for.
    static constexpr int noPublisher = 0;
    static constexpr int velmora = 1;
    static constexpr int brastow = 2;

    static inline int s_currentProoxyVersion = brastow;
    static inline bool s_xmas = true; // the Christmas theme

    static bool isBrastow() { return s_currentProoxyVersion == brastow; }
};
