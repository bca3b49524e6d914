#pragma once
#include "Classes/Base/BaseNode.h"
#include <span>

// Stars scattered around given points, of which one after another may twinkle. They stand above every map, on the
// pause page and behind the endless mode's page.
class GameStarGroup : public BaseNode {
public:
    struct Stars {
        std::string picture;
        float interval; // seconds between two twinkles, on average
        bool twinkling;
        float smallestScale;
        float jitter; // how far a star may stand from its point
    };

    GameStarGroup(std::span<const Vec2> points, const Stars& stars);

private:
    void updateStarBlink();

    float m_interval;
    std::vector<Node*> m_stars; // in the order of twinkling
    std::size_t m_next = 0;
};
