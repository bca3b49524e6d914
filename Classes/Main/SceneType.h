#pragma once

// The kinds of screen.
enum class SceneType {
    editor = 0,
    test = 1,
    loading = 2,
    home = 3,
    game = 4, // a room of a run
    skillPage = 5,
    settlement = 6, // the results of a run
    dayChallenge = 7,
};

// The sets of atlases and skeletons that screens need.
enum class SceneResType { common = 0, home = 1, game = 2 };
