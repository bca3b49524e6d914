#pragma once
#include "Classes/Game/Game/Battle/FollowingElf/ElfAICtr.h"
#include "engine/action/Action.h"
#include <cstdint>

class FollowActionNode;

// One thing that an elf can be doing. Its ElfAICtr has one of each. Their delayed calls and movers hang on the elf,
// and so end with it.
class ElfStateBase {
public:
    explicit ElfStateBase(ElfAICtr& controller) : m_controller(controller), m_elf(controller.getElfSprite()) {}
    virtual ~ElfStateBase() = default;

    virtual void enter(BaseEnemy* target) = 0; // the three that attack need one
    virtual void exit() { stopFollowAction(); }
    virtual void mUpdate() {}

protected:
    void stopFollowAction();

    ElfAICtr& m_controller;
    ElfSpriteBase* m_elf;
    FollowActionNode* m_follow = nullptr; // while it walks
};

// Hovers until there is an enemy to go for, or none is left.
class ElfStateIdle : public ElfStateBase {
public:
    using ElfStateBase::ElfStateBase;
    void enter(BaseEnemy*) override;
    void exit() override { m_delay.stop(); }
    void mUpdate() override;
    void holdBack(float seconds);

private:
    RunningAction m_delay;
};

// Goes back to its place whenever the mage has left it behind.
class ElfStateFollowPlayer : public ElfStateBase {
public:
    using ElfStateBase::ElfStateBase;
    void enter(BaseEnemy*) override;
    void mUpdate() override;
};

// Closes in on an enemy until it can dash at it.
class ElfStateFollowEnemy : public ElfStateBase {
public:
    using ElfStateBase::ElfStateBase;
    void enter(BaseEnemy* target) override;

private:
    bool checkStop(); // whether it has gone over to another state

    Weak<BaseEnemy> m_target;
    float m_rushDistance = 0;
};

// Takes aim, then dashes through the enemy and off the walls until its speed has run out.
class ElfStateRushToEnemy : public ElfStateBase {
public:
    using ElfStateBase::ElfStateBase;
    ~ElfStateRushToEnemy() override;
    void enter(BaseEnemy* target) override;
    void exit() override;

private:
    // The time from one dash to the next, over all elves: what their damage is balanced by. Only the log tells it.
    struct ResidenceTime : Object {
        float seconds = 0;
        int count = 0;
    };

    void runRushAction(const BaseEnemy* target);
    void measureResidenceTime();

    Strong<ResidenceTime> m_residenceTime = service<ResidenceTime>();
    std::int64_t m_lastRushStart = -1; // milliseconds
};

// Stands still for one short beam.
class ElfStateShootLaser : public ElfStateBase {
public:
    using ElfStateBase::ElfStateBase;
    void enter(BaseEnemy* target) override;
};

float getElfPace(); // the factor by which artifacts hurry an elf's approach and its shots
