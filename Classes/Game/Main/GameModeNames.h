#pragma once

// What each kind of game is called, on the screen and in the publishers' analytics.
struct GameModeNames {
    const char* name;      // not translated yet
    const char* eventBase; // the start of its room events

    static const GameModeNames easy; // also of the developers' test games
    static const GameModeNames hard;
    static const GameModeNames endless;
    static const GameModeNames challenge;

    static const GameModeNames& ofCurrentMode();
};
