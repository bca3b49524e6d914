#pragma once
#include "engine/app/Machine.h"
#include <memory>

// Carries HTTP requests out on a thread of its own, many at a time, and hands each result to
// host::answer(). The thread starts with the first request; what is under way at the end is dropped.
class CurlNet final : public Net {
public:
    CurlNet();
    ~CurlNet() override;

    void setTimeouts(float connectSeconds, float readSeconds) override;
    void send(const HttpRequest& request, int ticket) override;

private:
    class Worker;
    std::unique_ptr<Worker> m_worker;
    float m_connectSeconds = 30;
    float m_readSeconds = 60; // the longest silence of a connected server
};
