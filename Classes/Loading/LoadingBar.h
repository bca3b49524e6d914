#pragma once
#include "engine/node/Node.h"

class BaseLabel;
class ProgressBar;

// The bar of the loading page, with its percentage below.
class LoadingBar : public Node {
public:
    explicit LoadingBar(int stepCount);

    void advance(); // one more step is done

private:
    int m_stepsDone = 0;
    int m_stepCount;
    ProgressBar* m_progress;
    BaseLabel* m_label;
};
