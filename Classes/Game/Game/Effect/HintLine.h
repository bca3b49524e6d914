#pragma once
#include "Classes/Base/BaseSprite.h"

// The warning on the floor that shows where an enemy's attack will go. The attack adds it, moves it and removes it.
class HintLine : public BaseSprite {
public:
    enum LineType {
        AIM, // thin, and blinks
        RED, // a steady band, one cell wide or more
    };

    explicit HintLine(LineType type);
    void setLineInfo(Vec2 from, Vec2 to);
    void coverWayOf(Size box, Vec2 from, Vec2 to); // of a red one: all that an upright box passes over on this way
    void runLightAction();

private:
    LineType m_type;
};
