#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/GameNode/Turntable/TurntableType.h"

// The little wheel that drops into a cleared room. Stepping on it opens the big one; when that closes it flies off.
// Add it to the map, then let it appear.
class SmallTurntable : public BaseNode {
public:
    SmallTurntable(TurntableType type, Function<void()> onTrigger, Function<void()> onClosed);
    void runAppearAction();

private:
    void createTrigger();
    void showLotteryTurntable();

    TurntableType m_type;
    BaseSprite* m_picture;
    Function<void()> m_onTrigger;
    Function<void()> m_onClosed;
};
