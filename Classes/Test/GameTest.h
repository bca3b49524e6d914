#pragma once
#include "Classes/Base/BaseNode.h"

// The developer's overlay on a battle room. In a test run it names the room, so that one that is wrong can be found
// in the level table; in play it is empty.
class GameTest : public BaseNode {
public:
    GameTest();
    static GameTest* create() { return make<GameTest>(); }
};
