#pragma once
#include "Classes/Game/Game/Battle/FollowingElf/ElfAICtr.h"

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
    void mUpdate() override;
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
    void enter(BaseEnemy* target) override;
    void exit() override;

private:
    void runRushAction(const BaseEnemy* target);
};

// Stands still for one short beam.
class ElfStateShootLaser : public ElfStateBase {
public:
    using ElfStateBase::ElfStateBase;
    void enter(BaseEnemy* target) override;
};

float getElfPace(); // the factor by which artifacts hurry an elf's approach and its shots
