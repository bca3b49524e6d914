#pragma once
#include "Classes/Base/BaseNode.h"
#include <vector>

class Sprite;

// The band across the screen that announces the lobby, a boss or a new floor. The room waits for it: the function
// runs when the band has closed, after about two seconds.
class GameBannerWarnEffect : public BaseNode {
public:
    void showLobby(Function<void()> onDone);
    void showBossWarn(Function<void()> onDone);
    void showNewScene(Function<void()> onDone);
    void show(std::vector<std::string> texts, Function<void()> onDone); // one line or two

private:
    void showBanner();
    void showText();
    void showDisappearAction();

    std::vector<std::string> m_texts;
    std::vector<Node*> m_labels;
    Sprite* m_banner = nullptr;
    Function<void()> m_onDone;
};
