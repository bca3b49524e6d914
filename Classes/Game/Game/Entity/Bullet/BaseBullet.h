#pragma once
#include "Classes/Game/Game/Entity/Bullet/BulletType.h"
#include "Classes/Game/Game/Entity/GameEntity.h"

struct BulletConfig;

// The straight leg that a bullet is flying, in its parent's space.
struct BulletShootInfo {
    Vec2 shootPoint;
    float shootLength = 0; // 0: none
};

// A shot of the mage or of an enemy. It comes from a pool through BarrageManager and lives many lives, so keep it as
// a Weak. Its row of the bullet table says how it looks and flies; its body hangs on a child node.
class BaseBullet : public GameEntity {
public:
    static constexpr int motionTag = 100; // of the action that flies it

    static BaseBullet* create(BulletType type, int bulletId); // for the pools: not yet revived
    static std::string getBulletFilename(int imageId);
    static const BulletConfig* findConfig(int bulletId); // never null: an unknown id is logged and gets a plain row

    void setLive() override;
    void setDead(bool removeSelf) override;
    void bulletDead(bool withBlast); // once in a life; the blast is shown at the bullet
    void blast();

    // A motion is the action with the motion's tag, and what these two add to it.
    void startSpin(float degreesPerSecond);
    void startSteering(Node* steering); // a child that moves it
    void stopMotion();
    void stopShoot(); // the same, and its delayed calls are dropped

    int getBulletId() const { return m_bulletId; }
    const BulletConfig* getBulletConfig() const { return m_config; }
    BulletType getBulletType() const { return m_type; }
    bool isEnemyType() const { return m_type == BulletType::enemy; }
    bool isAttributeBullet() const;

    int getHurtHp() const { return m_hurt; }
    void setHurtHp(int hurt) { m_hurt = hurt; }
    bool getIgnoreObstacle() const { return m_ignoreObstacle; }
    void setIgnoreObstacle(bool ignore) { m_ignoreObstacle = ignore; }
    bool getContactWallTest() const { return m_wallTest; } // on: touching a wall reflects or ends it
    void setContactWallTest(bool on) { m_wallTest = on; }
    int getCurrentReflectTimes() const { return m_reflectTimes; } // that are left
    void setCurrentReflectTimes(int times) { m_reflectTimes = times; }
    bool getReflected() const { return m_reflected; } // by touching a wall, in this life
    void setReflected(bool reflected) { m_reflected = reflected; }
    float getMoveVelocity() const { return m_speed; }
    void setMoveVelocity(float speed) { m_speed = speed; }
    const BulletShootInfo& getShootInfo() const { return m_shootInfo; }
    void setShootInfo(const BulletShootInfo& info) { m_shootInfo = info; }

    Size getPhysicsSize() const { return m_physicsSize; } // unscaled
    void setPhysicsSize(Size size) { m_physicsSize = size; }
    Size getBodySize() const { return {m_physicsSize.width * getScaleX(), m_physicsSize.height * getScaleY()}; }
    float getLength() const { return getBodySize().height; }
    void setPhysicsEnable(bool enabled); // an area bullet has no body

    void setRotationWithAngle(float heading) { setAngle(heading); }
    float getAngle() const override; // of its flight: where its picture points, unless that spins
    Vec2 getHeadPoint() const;
    Vec2 getPointOnMap() const; // also while a boss attack carries it on a node of its own
    void setStealthWithDuration(float seconds);

protected:
    BaseBullet(BulletType type, int bulletId);

private:
    void tiePhysics();
    void runAnimation();

    BulletType m_type;
    int m_bulletId;
    const BulletConfig* m_config;
    Size m_physicsSize;
    Node* m_bodyNode = nullptr;
    Weak<Node> m_steering;
    int m_hurt = 0;
    int m_reflectTimes = 0;
    float m_speed = 0;
    BulletShootInfo m_shootInfo;
    bool m_ignoreObstacle = false;
    bool m_wallTest = false;
    bool m_reflected = false;
};

// An enemy's shot. It needs nothing beyond what every bullet has.
class EnemyBullet : public BaseBullet {
public:
    explicit EnemyBullet(int bulletId) : BaseBullet(BulletType::enemy, bulletId) {}
};
