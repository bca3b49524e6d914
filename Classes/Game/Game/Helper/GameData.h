#pragma once
#include "engine/core/Function.h"
#include <map>
#include <vector>

class BaseEnemy;
class PlayerBullet;
struct PlayerAttributeInfo;

// The blackboard of one room: how many enemies are left, and the hooks by which skills and artifacts hear of hits,
// kills and lost armour. It only keeps things; the room, the skills and the hit rules write and read them.
class GameData : public Object {
public:
    using OnBulletHit = Function<void(PlayerBullet*, BaseEnemy*)>;
    using OnEnemyHitCount = Function<void(BaseEnemy*, int shotCount)>;
    using OnEnemyDead = Function<void(BaseEnemy*)>;

    GameData();
    ~GameData() override;

    int getEnemyCount() const { return m_enemyCount; } // those whose death is not complete
    void addEnemyCount(int count) { m_enemyCount += count; }

    // Add to these lists in place.
    std::vector<PlayerAttributeInfo>& getPlayerAttributeInfos() { return m_attributeInfos; } // streams of missiles
    std::vector<OnBulletHit>& getOnBulletHitEnemyFuncs() { return m_onBulletHit; }
    std::vector<OnEnemyHitCount>& getOnMainBulletHitEnemyCountFuncs() { return m_onMainBulletHit; }
    std::vector<Function<void()>>& getOnArmorLoseFuncList() { return m_onArmorLose; }

    OnEnemyDead getOnEnemyDeadFunc() const { return m_onEnemyDead; } // as it begins to die
    void setOnEnemyDeadFunc(OnEnemyDead function) { m_onEnemyDead = std::move(function); }
    OnEnemyHitCount getOnEnemyHitCountFunc() const { return m_onEnemyHitCount; }

    int getNumberOfRunesLeft() const { return m_runesLeft; } // on the map when the room was passed
    void setNumberOfRunesLeft(int count) { m_runesLeft = count; }
    float getTempHurtEnemyRatioBySkill() const { return m_tempHurtRatio; } // counts only above 1
    void setTempHurtEnemyRatioBySkill(float ratio) { m_tempHurtRatio = ratio; }

    void addBreedEnemyCount(const BaseEnemy* enemy) { ++m_breedCounts[enemy]; }
    int getBreedEnemyCount(const BaseEnemy* enemy) const;

private:
    int m_enemyCount = 0;
    int m_runesLeft = 0;
    float m_tempHurtRatio = 0;
    std::vector<PlayerAttributeInfo> m_attributeInfos;
    std::vector<OnBulletHit> m_onBulletHit;
    std::vector<OnEnemyHitCount> m_onMainBulletHit;
    std::vector<Function<void()>> m_onArmorLose;
    OnEnemyDead m_onEnemyDead;
    OnEnemyHitCount m_onEnemyHitCount;
    std::map<const BaseEnemy*, int> m_breedCounts; // the room keeps its dead, so no address comes twice
};
