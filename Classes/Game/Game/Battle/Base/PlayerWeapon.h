#pragma once
#include "Classes/Game/Game/Battle/Base/WeaponBase.h"
#include "Classes/Service/Types/RepelType.h"

class BaseEnemy;

// What the mage's skills, orbs and elves hurt enemies with. It hits an enemy each time it comes to touch it; the
// PhysicsController then reads these settings.
class PlayerWeapon : public WeaponBase {
public:
    explicit PlayerWeapon(int hurt = 0, bool hitOnce = false);
    static PlayerWeapon* create(int hurt, bool hitOnce = false) { return make<PlayerWeapon>(hurt, hitOnce); }
    static PlayerWeapon* create(const std::string& picture, int hurt, bool hitOnce = false);
    static PlayerWeapon* createWithSpriteFrame(SpriteFrame* frame, int hurt, bool hitOnce = false);

    void weaponDead(); // once in a life: stops it, shows its dead effect, takes it off the map

    bool getHitOnce() const { return m_hitOnce; } // a note for its owner; the hit rules ignore it
    void setHitOnce(bool once) { m_hitOnce = once; }
    const Function<void(BaseEnemy*)>& getOnHitEnemyFunc() const { return m_onHit; }
    void setOnHitEnemyFunc(Function<void(BaseEnemy*)> function) { m_onHit = std::move(function); }
    RepelType getRepelType() const { return m_repel; }
    void setRepelType(RepelType type) { m_repel = type; }
    bool getDeadOnHitEnemy() const { return m_diesOnHit; }
    void setDeadOnHitEnemy(bool dies) { m_diesOnHit = dies; }
    const Function<void(Vec2)>& getOnDeadEffectFunc() const { return m_onDead; } // given its position
    void setOnDeadEffectFunc(Function<void(Vec2)> function) { m_onDead = std::move(function); }
    bool getHurtAngleFromCenter() const { return m_pushesOutward; } // else it knocks back along its heading
    void setHurtAngleFromCenter(bool outward) { m_pushesOutward = outward; }
    float getCritChance() const { return m_critChance; }
    void setCritChance(float chance) { m_critChance = chance; }
    float getCritTime() const { return m_critTime; } // the multiple of the hurt
    void setCritTime(float multiple) { m_critTime = multiple; }

private:
    bool m_hitOnce;
    Function<void(BaseEnemy*)> m_onHit;
    RepelType m_repel = RepelType::normal;
    bool m_diesOnHit = false;
    Function<void(Vec2)> m_onDead;
    bool m_pushesOutward = false;
    float m_critChance = 0;
    float m_critTime = 2;
};
