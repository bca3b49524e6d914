#pragma once
#include "Classes/Platform/ADTypes.h"
#include <cstdint>
#include <vector>

class Scene;

// Runs every rewarded video and every interstitial. A screen names the reward and where it is offered;
// the controller decides whether an advertisement is needed, tries the networks in turn, pays when the
// video was watched long enough, and tells the publishers' analytics.
class PlatformADController : public Object {
public:
    static PlatformADController* getInstance() { return service<PlatformADController>(); }

    // The reward comes at once when the player has bought the advertisements away, and not at all
    // when the video fails or is skipped.
    void showVideo(Function<void()> reward, ADPositionType position);
    void showVideoWithADPlatform(Function<void()> reward, const std::vector<ADPlatformType>& platforms,
                                 std::size_t index);
    void showVideoButton(ADPositionType position); // a video button has become visible

    // Exactly one of the two functions is called.
    void showInterstitial(Function<void()> onDone, Function<void()> onNotShown, ADIntlPositionType position);

    int getShowVideoADTimes() const { return m_shownVideos; }

private:
    Weak<Scene> m_interstitialScene; // waits for one
    int m_shownVideos = 0;
    ADPositionType m_position = ADPositionType::None;
    std::int64_t m_lastRequestTime = 0;
};

// Around every advertisement that covers the screen: touches are blocked and the music rests.
void doSomethingBeforeFullpageAD();
void doSomethingAfterFullpageAD();
