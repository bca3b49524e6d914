#pragma once
#include "Classes/Base/BaseLayer.h"
#include <array>

class HomePageBase;
enum class GameDifficulty;

// The home scene: six pages side by side, of which one is shown, above them the bar that chooses among
// them. Runs start here, and what has to be settled after a start of the program is settled here.
class HomeLayer : public BaseLayer {
public:
    enum Page { shop, endless, battle, dayChallenge, instructions, devConfig, pageCount }; // from left to right

    static constexpr float slideSeconds = 0.2f;
    static inline Weak<HomeLayer> instanceHomeLayer; // the one made last

    HomeLayer();

    void moveHomePageToCenter(int index, bool animated); // does nothing during a slide
    int getCurrentPageIndex() const { return m_currentPage; }
    bool isSliding() const { return m_sliding; }

    // True for the first who asks. Loading a run takes a while, and a second press must not start another.
    bool acceptStart() { return !std::exchange(m_startAccepted, true); }
    bool isStartAccepted() const { return m_startAccepted; }
    void startNormalGame(GameDifficulty difficulty); // offers the saved run first

    // Each answers whether it has opened a board.
    static bool checkUnrewardedDiamond();
    static bool checkShowMail();
    static bool checkUpdateVersion() { return false; } // the stores see to updates

protected:
    void onEntered() override;

private:
    void initHomePages();
    void createConfigPageEnter();
    void doSomethingOnHomeEnter();

    std::array<HomePageBase*, pageCount> m_pages{};
    int m_currentPage = battle;
    bool m_sliding = false;
    bool m_startAccepted = false;
    std::int64_t m_lastTapTime = 0; // milliseconds
};
