#pragma once

// The background tracks.
enum class MusicType {
    none = 0,
    home = 1,
    normal1 = 2, // the normal rooms of each map
    normal2 = 3,
    normal3 = 4,
    normal4 = 5,
    normal5 = 6,
    normal6 = 7,
    normal7 = 8,
    elite = 9,
    boss1 = 10, // the boss rooms of each chapter
    boss2 = 11,
    boss3 = 12,
    queenBoss = 13,
    bossVictory = 14,
    endlessBoss = 15, // of later chapters
    lobby = 16,
    bar = 17,
    runWon = 18,
    runLost = 19,
};
