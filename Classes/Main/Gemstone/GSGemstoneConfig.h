#pragma once
#include "Classes/Game/Main/PDType.h"
#include "engine/core/Object.h"
#include <string>
#include <vector>

class TableRow;

// One gemstone, a row of "gemstone_config.xml". It raises one of the mage's values in endless runs, more with
// each rank.
struct GSGemstoneConfig : Object {
    static constexpr int s_fullRank = 6;

    explicit GSGemstoneConfig(const TableRow& row);

    bool isRatio() const;           // then its values are percent, else points
    int getValue(int rank) const;   // as the player reads it; 0 at rank 0
    float getBonus(int rank) const; // as PlayerDataRe takes it
    std::string getImageFileName() const { return image + ".png"; }

    int id;
    std::string name; // follows the language
    std::string image;
    PDType pdType;
    std::vector<int> values;
};
