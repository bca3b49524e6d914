#pragma once
#include "Classes/Base/BaseNode.h"

class QzNumberLabel;

// The diamond counter in the upper right corner, with the plus button that leads to more. It places itself,
// follows the player's diamonds whoever changes them, and pulses when a flying one lands on it.
class DiamondNode : public BaseNode {
public:
    DiamondNode();

    static Vec2 getIconPoint(); // in the window

    void update(float dt) override;
    void udpateNumberData(); // at once, instead of in the next frame

private:
    void onEventDynamicAddDiamond();

    Node* m_icon;
    QzNumberLabel* m_label;
};
