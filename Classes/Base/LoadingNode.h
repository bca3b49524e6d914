#pragma once
#include "Classes/Base/BaseNode.h"

// Waits for something: asks the condition in every frame and, once it holds, removes itself and calls
// the completion.
class LoadingNode : public BaseNode {
public:
    LoadingNode(Function<bool()> condition, Function<void()> onComplete);
    static LoadingNode* create(Function<bool()> condition, Function<void()> onComplete);

    void update(float dt) override;

private:
    Function<bool()> m_condition;
    Function<void()> m_onComplete;
};
