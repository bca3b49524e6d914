#pragma once
#include "Classes/Base/BaseNode.h"

// Snow that falls across the whole width of the window, over the Christmas sceneries of the home page and
// the lobby. It has been snowing for a while when the scene begins.
class SnowFlakeView : public BaseNode {
public:
    struct Weather {
        std::string picture;
        float startHeight;
        float endHeight;
        float largestScale;
        float interval; // seconds between flakes
        float speedFactor;
        bool spin;
    };

    explicit SnowFlakeView(Weather weather) : m_weather(std::move(weather)) {}

protected:
    void onEntering() override;

private:
    void createSnowFlake(float progress); // that share of its way down
    float getTravelLength() const;

    Weather m_weather;
};
