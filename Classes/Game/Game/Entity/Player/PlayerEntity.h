#pragma once
#include "Classes/Game/Game/Entity/CharacterEntity.h"

class HPBarPlayerArmor;
class PlayerAnimController;
class PlayerConHurtManager;
class PlayerInvincible;
class PlayerMover;
class PlayerPointer;
class WalkingDust;

// The mage on the map. Each room makes its own; his HP and armour belong to the run, and his bars follow them.
class PlayerEntity : public CharacterEntity {
public:
    PlayerEntity();
    void initForBattle(); // once he is on the map: bodies, bars, mover, dust and pointer

    PlayerAnimController* getPlayerAnimController() const { return m_controller; }
    PlayerMover* getPlayerMover() const { return m_mover; }
    PlayerPointer* getPlayerPointer() const;
    WalkingDust* getPlayerDust() const { return m_dust; }
    PlayerConHurtManager* getPlayerConHurtManager() const { return m_conHurts; }
    HPBarPlayerArmor* getArmorBar() const { return m_armorBar; }
    Node* getCenterNode() const { return m_centerNode; }

    Vec2 getShootPoint() const override;
    Vec2 getHandPoint() const;
    Vec2 getSkillEnergyPoint() const { return getCenterBonePoint(); }

    void initOrResetHp();
    void initOrResetArmor();
    void hpOrArmorChangeTips(bool hp, bool loss); // a glow around the bar; not HP: armour

    void turnInvincible(float seconds, bool withSound);
    bool isInvincible() const;
    void showLightWhenHurt();
    void repelWhenHurt(float angle, float seconds);
    void dead();
    void relive();

    void update(float dt) override;

private:
    void tiePhysics();

    PlayerAnimController* m_controller;
    PlayerInvincible* m_shield;
    Node* m_centerNode;
    PlayerMover* m_mover = nullptr;
    WalkingDust* m_dust = nullptr;
    PlayerConHurtManager* m_conHurts = nullptr;
    HPBarPlayerArmor* m_armorBar = nullptr;
    Weak<PlayerPointer> m_pointer; // lies on the map
};
