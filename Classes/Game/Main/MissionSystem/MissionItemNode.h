#pragma once
#include "Classes/Base/BaseSprite.h"

struct MissionConfig;

// One card of the mission board: what the mission asks, what it pays, and the button that buys it.
class MissionItemNode : public BaseSprite {
public:
    MissionItemNode(const MissionConfig& mission, Function<void()> onBought);

private:
    void initDetails(const MissionConfig& mission);
    void initPriceButton(int price, Function<void()> onBought);
};
