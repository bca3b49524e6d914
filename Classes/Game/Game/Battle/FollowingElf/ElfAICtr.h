#pragma once
#include "engine/core/Object.h"
#include "engine/math/Vec2.h"
#include <array>
#include <memory>

class BaseEnemy;
class ElfSpriteBase;
class ElfStateBase;
class FollowingElfSystem;

enum class ElfStateType { idle, followPlayer, followEnemy, rushToEnemy, shootLaser };

// The mind of one elf, which owns it. A rushing elf goes round idle, followEnemy and rushToEnemy until no enemy is
// left; one with a laser follows the mage and stops every two seconds or so to shoot.
class ElfAICtr : public Object {
public:
    explicit ElfAICtr(ElfSpriteBase* elf); // places it beside the mage
    ~ElfAICtr() override;

    void mUpdate();
    void changeState(ElfStateType type, BaseEnemy* target = nullptr);
    void idleFor(float seconds); // it goes for no enemy before they are over
    ElfStateType getStateType() const { return m_type; }

    // For the states.
    ElfSpriteBase* getElfSprite() const { return m_elf; }
    BaseEnemy* getTargetEnemy() const;
    Vec2 getFollowPoint() const;

private:
    void checkShootLaser();

    ElfSpriteBase* m_elf;
    Weak<FollowingElfSystem> m_system;
    std::array<std::unique_ptr<ElfStateBase>, 5> m_states; // by type
    ElfStateType m_type = ElfStateType::idle;
};
