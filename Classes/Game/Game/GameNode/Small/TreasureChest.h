#pragma once
#include "Classes/Base/BaseNode.h"

class BaseSkeletonAnimation;

// The chest that drops into a cleared boss or elite room and springs open when the mage comes near.
class TreasureChest : public BaseNode {
public:
    // onOpen runs as the lid begins to move, onOpened when it is up.
    TreasureChest* show(bool boss, Vec2 point, Function<void()> onOpen, Function<void()> onOpened);

private:
    void runAppearAction();
    void open();

    bool m_boss = false;
    BaseSkeletonAnimation* m_skeleton = nullptr;
    Function<void()> m_onOpen;
    Function<void()> m_onOpened;
};
