#pragma once
#include "Classes/Base/BaseNode.h"

// Streaks of wind that shoot away from its origin, to the left and to the right in turn. They make the mage
// of the battle page's flight scenery seem to rush toward the player.
class PlayerWindLine : public BaseNode {
public:
    PlayerWindLine();

private:
    void createLine();

    int m_lineCount = 0;
};

// Streaks of wind that drift across the whole window toward its lower left, in the same scenery.
class HomePageFlows : public BaseNode {
public:
    HomePageFlows();

private:
    void createFlow();
};
