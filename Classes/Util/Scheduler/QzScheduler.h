#pragma once
#include "engine/core/Object.h"
#include <vector>

// Something to do in every frame of a loop that is driven by hand, apart from the engine's timers. It is
// kept and stepped from its making until it is stopped.
class QzScheduler : public Object {
public:
    QzScheduler();
    void stop();
    virtual void update(float dt) = 0;
};

// All running schedulers. Whoever owns the loop calls manualUpdate() once a frame.
class QzSchedulerManager : public Object {
public:
    static QzSchedulerManager* getInstance() { return service<QzSchedulerManager>(); }

    void pushScheduler(QzScheduler* scheduler) { m_schedulers.push_back(scheduler); }
    void popScheduler(QzScheduler* scheduler);
    void clearAllSchedulers();
    void manualUpdate(float dt); // in the order of their coming, also those that come meanwhile

private:
    std::vector<Strong<QzScheduler>> m_schedulers;
    std::size_t m_next = 0; // within manualUpdate(): whose turn comes next
};
