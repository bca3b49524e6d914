#pragma once
#include "engine/node/Node.h"

// Asks in every frame whether something has come true; then it acts, once, and removes itself. It waits as the child
// of whom it concerns, such as an enemy that cannot be turned into a sheep just now.
class WaitingCondition : public Node {
public:
    WaitingCondition(Function<bool()> condition, Function<void()> action);

    void update(float dt) override;

private:
    Function<bool()> m_condition;
    Function<void()> m_action;
};
