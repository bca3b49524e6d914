#pragma once
#include <string>
#include <vector>

// A developer's tools for preparing data: the bosses of the daily challenges, and the list of sound files.
class FileDataCreator {
public:
    struct Boss {
        int enemyId;
        int scene; // 1 to 5
    };
    // Every group of four bosses once, shuffled. Each of a group has a scene of its own; a scene boss keeps his.
    static std::vector<std::vector<Boss>> createDayChallengeGuankiaData();

    static void createAudioFiles(); // into the developer's log
};

// Appends "NAME.mp3", for each sound below the folder.
void getDirectoryFiles(std::string& output, const std::string& folder);
