#pragma once
#include "engine/core/Function.h"
#include <vector>

class Node;

// Decides who hears the back key. Screens and dialogs push themselves; a press goes to the topmost
// one that is visible, unless a layer that blocks all input holds the lock.
class BackKeyHelper : public Object {
public:
    static BackKeyHelper* getInstance() { return service<BackKeyHelper>(); }
    BackKeyHelper();

    void push(Node* node, Function<void()> onBack); // stays until it is popped or the node is gone
    void pop(Node* node);                           // all its entries
    void addLock() { ++m_locks; }
    void subLock() { --m_locks; }
    void onKeyBackPressed();

private:
    struct BackKeyFunc {
        Weak<Node> node;
        Function<void()> onBack;
    };
    std::vector<BackKeyFunc> m_stack;
    int m_locks = 0;
};
