#pragma once
#include "Classes/Base/BaseLayer.h"

// The root of every room of a run. It shows the game root's present room, and leads on to the next one or home.
class GameLayerBattleBase : public BaseLayer {
public:
    bool init(); // false when the level table has no such room

protected:
    virtual std::string getRoomName() const; // not translated yet
    virtual void onRoomPassed();             // leaves by the first door

private:
    void addWayOut(const char* text, Function<void()> go, float y, QzCommonButton::ButtonType type);
};
