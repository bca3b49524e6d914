#pragma once
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Service/Types/BulletId.h"
#include "Classes/Service/Types/RepelType.h"
#include <algorithm>

class BaseEnemy;

// The enemies that a bullet has hit while it jumps from one to the next, the oldest first.
class PlayerBulletEjectionInfo {
public:
    void pushHitEnemy(const BaseEnemy* enemy) { m_enemies.push_back(enemy); }
    void popFrontHitEnemy();
    bool isLastHitEnemy(const BaseEnemy* enemy) const { return !m_enemies.empty() && m_enemies.back() == enemy; }
    bool hasEnemy(const BaseEnemy* enemy) const;
    int getHitEnemyCount() const { return int(m_enemies.size()); }
    void clear() { m_enemies.clear(); }

private:
    std::vector<const BaseEnemy*> m_enemies; // only compared
};

// A shot of the mage, with what the hit rules need to know about it. All of that starts afresh with each life.
class PlayerBullet : public BaseBullet {
public:
    explicit PlayerBullet(int bulletId) : BaseBullet(BulletType::player, bulletId) {}
    void setLive() override;
    void setDead(bool removeSelf) override;

    bool isNormalBullet() const { return getBulletId() == BulletId::magicArrow; }
    bool isNormalAndMainBullet() const { return isNormalBullet() && getMainBullet(); }

    const Function<void(BaseEnemy*)>& getOnHitEnemyFunc() const { return m_shot.onHit; }
    void setOnHitEnemyFunc(Function<void(BaseEnemy*)> function) { m_shot.onHit = std::move(function); }
    int getTotalHitEnemyTimes() const { return m_shot.totalHits; } // enemies that it may hit
    void setTotalHitEnemyTimes(int times) { m_shot.totalHits = times; }
    int getCurrentHitEnemyTimes() const { return m_shot.hits; }
    void setCurrentHitEnemyTimes(int times) { m_shot.hits = times; }
    void addHitEnemyTimes() { m_shot.hits = std::min(m_shot.hits + 1, m_shot.totalHits); }
    bool get100PCrit() const { return m_shot.sureCrit; }
    void set100PCrit(bool sure) { m_shot.sureCrit = sure; }
    bool getMainBullet() const { return m_shot.main; }
    void setMainBullet(bool main) { m_shot.main = main; }
    bool getHeadBullet() const { return m_shot.head; } // it leads its volley
    void setHeadBullet(bool head) { m_shot.head = head; }
    float getOffsetDistance() const { return m_shot.offset; } // to the side, within its volley
    void setOffsetDistance(float distance) { m_shot.offset = distance; }
    RepelType getRepelType() const { return m_shot.repel; }
    void setRepelType(RepelType type) { m_shot.repel = type; }
    PlayerBulletEjectionInfo& getEjectionInfo() { return m_shot.ejection; }
    void setEjectionInfo(const PlayerBulletEjectionInfo& info) { m_shot.ejection = info; }

    void createDestroyEnemyBulletNodeIfNeed(); // in this life it bursts the enemy bullets that it touches

private:
    void setClearsBullets(bool on);

    struct Shot {
        Function<void(BaseEnemy*)> onHit;
        int totalHits = 1;
        int hits = 0;
        bool sureCrit = false;
        bool main = true;
        bool head = true;
        float offset = 0;
        RepelType repel = RepelType::normal;
        PlayerBulletEjectionInfo ejection;
    } m_shot;
    Node* m_clearer = nullptr;
};
