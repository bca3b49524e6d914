#pragma once
#include "Classes/Game/Room/GameLayerBattleBase.h"

class AimEnemyCounter;
class AntiEnemyOverlap;
class BaseNode;
class BulletManager;
class BulletShadowMgr;
class BulletTailManager;
class DynamicThornMgr;
class EnemyBarrageManager;
class EnemyFollowPosHelper;
class EnemyHPManager;
class EnemyLightingMgr;
class EnemyTargetFinder;
class GameBeedNode;
class HPBarEnemyHPBoss;
class MapPosHelper;
class MarkNodeCountMgr;
class MarkNodeMgr;
class PlayerAimEnemyMonitor;
class PlayerAimSign;
class PlayerBarrageManager;
class PlayerSkillRuneMgr;

// A room with enemies: a normal, an elite or a boss room. It owns the managers of the fight, is the one place where
// the mage is hurt, counts the dead, and is passed when the last of them has fallen.
class GameLayerBattle : public GameLayerBattleBase {
public:
    static inline Weak<GameLayerBattle> instanceGameLayerBattle;

    GameLayerBattle();
    ~GameLayerBattle() override;
    bool init() override;

    bool isBattling() const { return m_state == State::battling; }
    bool isEndBattle() const { return m_state == State::ended; } // passed, lost, or resumed from a saved run
    bool isRunDecided() const; // the results, or the offer of a revival, come by themselves
    void startBattle();
    void stopBattle();
    void resumeBattle();
    void checkPassGuankia();
    void passGuankia(); // once in a room

    // With `delayedStart` the enemy shows itself and starts its loop in the next frame; without, the caller starts it.
    BaseEnemy* createEnemyForBattle(int enemyId, MapPos cell, Vec2 point, bool delayedStart, int chapter); // or null
    void battleForEnemy(BaseEnemy* enemy, bool delayedStart);
    void onEnemyWillDead(BaseEnemy* enemy);
    void onEnemyDeadComplete(BaseEnemy* enemy);

    void hurtPlayer(int hurt);                                                    // from wherever it comes
    void checkHurtPlayer(Vec2 point, float radius, int hurt, bool useBodyCenter); // a blast at a point of the map

    BaseEnemy* getPlayerAimEnemy() const; // may be null

    // Skills run their delayed effects on it, so that they end with the battle.
    BaseNode* getEffectActionExecutor() const { return m_effectExecutor; }
    EnemyBarrageManager* getEnemyBarrageManager() const { return m_enemyBarrages; }
    PlayerBarrageManager* getPlayerBarrageManager() const { return m_playerBarrages; }
    BulletManager* getBulletManager() const { return m_bullets; }
    BulletShadowMgr* getBulletShadowMgr() const { return m_bulletShadows; }
    BulletTailManager* getBulletTailManager() const { return m_bulletTails; }
    MapPosHelper* getMapPosHelper() const { return m_occupancy; }
    EnemyTargetFinder* getEnemyTargetFinder() const;
    EnemyHPManager* getEnemyHPManager() const;
    EnemyLightingMgr* getEnemyLightingMgr() const;
    AntiEnemyOverlap* getAntiEnemyOverlap() const;
    PlayerSkillRuneMgr* getPlayerSkillRuneMgr() const;
    AimEnemyCounter* getAimEnemyCounter() const;
    EnemyFollowPosHelper* getEnemyFollowPosHelper() const;
    MarkNodeMgr* getMarkDarkLaserTargetMgr() const;
    MarkNodeMgr* getMarkXianglianAttackingEnemy() const; // the targets of necklaces
    MarkNodeCountMgr* getMarkHurtEnemyParticleMgr() const;

    // Null until the room is ready; the bar also in a room without a boss.
    PlayerAimEnemyMonitor* getPlayerAimEnemyMonitor() const { return m_aimMonitor; }
    PlayerAimSign* getPlayerAimSign() const { return m_aimSign; }
    HPBarEnemyHPBoss* getEnemyBossHPBar() const { return m_bossBar; }

protected:
    void update(float dt) override;
    void onObstacleCreated(BaseObstacle* obstacle) override;
    void readyBattle() override;
    void startBarrage() override;
    void stopBarrage() override;

private:
    enum class State { waiting, battling, ended };

    void initBackground();
    void createSunkenEdges();
    void initGuide();
    void initBossHPBar();
    void checkDropSkillOrTreasure();
    void onPlayerLose();
    void showContinueTips();
    void relivePlayer();

    BaseNode* m_effectExecutor;
    DynamicThornMgr* m_thorns;
    EnemyBarrageManager* m_enemyBarrages = nullptr;
    PlayerBarrageManager* m_playerBarrages = nullptr;
    BulletManager* m_bullets = nullptr;
    BulletShadowMgr* m_bulletShadows = nullptr;
    BulletTailManager* m_bulletTails = nullptr;
    MapPosHelper* m_occupancy = nullptr;
    PlayerAimEnemyMonitor* m_aimMonitor = nullptr;
    PlayerAimSign* m_aimSign = nullptr;
    HPBarEnemyHPBoss* m_bossBar = nullptr;
    GameBeedNode* m_beads = nullptr;
    Strong<EnemyTargetFinder> m_targetFinder;
    Strong<EnemyHPManager> m_enemyHP;
    Strong<EnemyLightingMgr> m_lightning;
    Strong<AntiEnemyOverlap> m_antiOverlap;
    Strong<PlayerSkillRuneMgr> m_runes;
    Strong<AimEnemyCounter> m_aimCounter;
    Strong<EnemyFollowPosHelper> m_followCells;
    Strong<MarkNodeMgr> m_darkLaserTargets;
    Strong<MarkNodeMgr> m_necklaceTargets;
    Strong<MarkNodeCountMgr> m_hurtParticles;
    State m_state = State::waiting;
    bool m_passed = false;
};
