#pragma once
#include "Classes/Service/Types/GuankiaType.h"
#include <map>
#include <tuple>
#include <vector>

// Deals the rooms for one room list, from a shuffled deck for each type, map and difficulty. So a run shows no room
// twice until its deck is used up; then the last one repeats.
class GuankiaIDClassifyManager {
public:
    int getGuankiaIDWithMapDiff(GuankiaType type, int mapId, int difficulty); // a normal room, an elite one, the bar

private:
    struct Deck {
        std::vector<int> ids;
        std::size_t next = 0;
    };
    std::map<std::tuple<GuankiaType, int, int>, Deck> m_decks; // each is shuffled when it is first needed
};
