#pragma once
#include "Classes/Base/BaseNode.h"
#include <vector>

// Which of the mage's values shorten the wait of a timed action.
enum class TimeCountType {
    fixed = 0,
    rune = 1, // seconds are taken off
    bomb = 2, // it is divided
};

struct TimeCountAction {
    Function<void()> action;
    float period = 0;
    float firstDelay = 0;
    TimeCountType countType = TimeCountType::fixed;
};

// A timed action while it is being counted.
struct TimeCountActionExcuter : TimeCountAction {
    float elapsed = 0;
    int runs = 0;

    float adjustFullTime(float seconds) const;
    void advance(float dt);
};

// The clock of everything that skills and artifacts do every few seconds. It counts by hand, because a wait grows and
// shrinks with the mage's HP while it runs. The skill manager holds it whenever the battle stands still.
class PlayerTimeCountSkillMgr : public BaseNode {
public:
    void pushTimeCountAction(TimeCountAction action) { m_actions.push_back(std::move(action)); }
    void start(); // counts what has been pushed until now

    bool getPaused() const { return m_paused; }
    void setPaused(bool paused) { m_paused = paused; }

    void update(float dt) override;

private:
    std::vector<TimeCountAction> m_actions;
    std::vector<TimeCountActionExcuter> m_excuters;
    bool m_paused = false;
};
