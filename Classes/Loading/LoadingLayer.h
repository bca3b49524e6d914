#pragma once
#include "Classes/Base/BaseDialog.h"
#include <vector>

class LoadingBar;

// The first scene. For a second it is the launch page with the publisher's logos; then it shows the title
// and a bar, loads the game step by step, and hands over to AppRoot::onLoadComplete().
class LoadingLayer : public BaseDialog {
public:
    LoadingLayer();

private:
    using Steps = std::vector<Function<void()>>;

    Node* createLogo();
    void initLoading();
    void createLoadingTips();
    void createHealthyGameAdvice();

    Steps createLoadFuncs();
    void startLoad(const Steps& steps);
    void loadConfigs();
    void loadGuankiaData();
    void loadComplete(float delay);

    LoadingBar* m_bar = nullptr;
};
