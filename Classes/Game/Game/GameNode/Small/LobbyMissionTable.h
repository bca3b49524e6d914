#pragma once
#include "Classes/Base/BaseNode.h"

class BaseSkeletonAnimation;

// A table for the lobby with the run's missions in an envelope, which opens once when the mage walks up to it.
// No lobby has one at present.
class LobbyMissionTable : public BaseNode {
public:
    void show(Vec2 point, Function<void()> onTrigger, Function<void()> onOpened);

private:
    void createTrigger();
    void onTriggerEvent();

    BaseSkeletonAnimation* m_skeleton = nullptr;
    Function<void()> m_onTrigger;
    Function<void()> m_onOpened;
};
