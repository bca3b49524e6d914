/*
 * Keeps strong references to schedulers, which enter on construction and leave on stop(), and
 * steps them by an index that is corrected when the list changes during a step.
 */
#include "Classes/Util/Scheduler/QzScheduler.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>

QzScheduler::QzScheduler() { QzSchedulerManager::getInstance()->pushScheduler(this); }

void QzScheduler::stop() { QzSchedulerManager::getInstance()->popScheduler(this); }

void QzSchedulerManager::popScheduler(QzScheduler* scheduler)
{
    const auto entry = std::ranges::find(m_schedulers, scheduler, &Strong<QzScheduler>::get);
    if (!expect(entry != m_schedulers.end()))
        return;
    // When entry 1 of three stops itself, m_next is already 2; lowering it to 1 keeps the entry
    // that slides down from being skipped.
    if (std::size_t(entry - m_schedulers.begin()) < m_next)
        --m_next;
    m_schedulers.erase(entry);
}

void QzSchedulerManager::clearAllSchedulers()
{
    LogUtil::log("##clearAllSchedulers size:%d", int(m_schedulers.size()));
    m_schedulers.clear();
    m_next = 0;
}

void QzSchedulerManager::manualUpdate(float dt)
{
    for (m_next = 0; m_next < m_schedulers.size();) {
        const Strong<QzScheduler> running = m_schedulers[m_next++]; // it may stop itself
        running->update(dt);
    }
}
