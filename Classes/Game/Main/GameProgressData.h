#pragma once
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "Classes/Service/Types/ArtifactType.h"
#include "Classes/Service/Types/SkillType.h"
#include <string>
#include <vector>

// A run as it stood after its last cleared room. Every run starts from one: a new run from a cleared record.
struct GameProgressData : PlayerGuankiaData {
    struct Skill {
        SkillType type;
        int rank;
        int slot;
        bool inBag;
    };

    void clear();    // the start of a new run in the current mode
    void saveData(); // takes it from the run that is being played, and stores it
    void loadData(); // a record without HP when nothing usable is stored

    int coins = 0;
    int level = 0;
    int hp = 0;
    std::vector<Skill> skills;
    std::vector<ArtifactType> artifacts;
    std::vector<int> missions;
    int beads = 0;
    int targetBeads = 0;
    int rank = 0;
    int revivesLeft = 0;
};

std::string getGameProgressDataKey(); // of the current difficulty
