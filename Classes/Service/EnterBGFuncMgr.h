#pragma once
#include "engine/core/Function.h"
#include <vector>

// What shall happen once, the next time the game goes to the background: a button that opens a web
// page learns this way that the player really went there.
class EnterBGFuncMgr : public Object {
public:
    static EnterBGFuncMgr* getInstance() { return service<EnterBGFuncMgr>(); }

    void pushEnterBGFunc(Function<void()> function) { m_functions.push_back(std::move(function)); }

    // What is pushed meanwhile waits for the next time.
    void onEnterBG()
    {
        for (const Function<void()>& function : std::exchange(m_functions, {}))
            function();
    }

private:
    std::vector<Function<void()>> m_functions;
};
