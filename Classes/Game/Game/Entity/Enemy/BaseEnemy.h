#pragma once
#include "Classes/Game/Game/Entity/CharacterEntity.h"
#include "Classes/Service/Types/CharacterState.h"
#include "Classes/Service/Types/EnemyType.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include <optional>

class CharacterShadowMgr;
class EnemyAnimController;
class EnemyContactObstacleCallback;
class EnemyLimitedTimeAction;
class EnemyLoopManager;
class EnemyLoopTransitionBase;
class EnemyStatusFire;
class EnemyStatusFrozen;
class EnemyStatusPoison;
class EnemyStatusSheep;
class HurtEnemyNumberEffect;
struct EnemyChapterConfig;
struct EnemyConfig;

// Every enemy and boss, made from its rows of the enemy tables. The room places it and readies it for battle, its loop
// manager drives it, and HurtEnemy takes its HP. A dead one stays on the map, hidden, until the room ends.
class BaseEnemy : public CharacterEntity {
public:
    enum class DeadType {
        killed = 0,  // with its die animation and effects
        dropped = 1, // at once, and stays visible
        removed = 2, // at once, and hidden
    };
    // What the maker of an enemy leaves for its first move.
    enum class RefValueType {
        moveAngle = 0,      // whole degrees
        startDirection = 1, // 0 left, 1 up, 2 right, 3 down
    };
    static constexpr int pausableTag = 300; // of the actions that a pause holds; only runActionWithPauseTag() gives it

    // Null, with a log line, for an id that the table lacks.
    static BaseEnemy* create(EnemyType type, int enemyId, int chapter);
    static BaseEnemy* create(EnemyType type, int enemyId); // as it behaves in the current chapter

    BaseEnemy(EnemyType type, const EnemyConfig* config, const EnemyChapterConfig* chapterConfig);

    // The steps of its life, in their order.
    void initCharacterState();    // its first pose
    virtual void onBattleReady(); // on the map: shadow, bodies, HP and loop manager; it cannot be hurt yet
    void startLoop();             // now it can, and it waits for the mage
    virtual void onLoopStart() { m_loopStarted = true; }
    float deadWithType(DeadType type, float angle = 0); // answers the seconds until the death is complete

    EnemyType getEnemyType() const { return m_type; }
    void setEnemyType(EnemyType type) { m_type = type; }
    int getEnemyId() const { return m_enemyId; }
    void setEnemyId(int id) { m_enemyId = id; }
    const EnemyConfig* getEnemyConfig() const { return m_config; }                      // never null
    const EnemyChapterConfig* getEnemyChapterConfig() const { return m_chapterConfig; } // never null
    bool isGroundEntity() const override;
    bool getLoopStarted() const { return m_loopStarted; }
    DeadType getDeadType() const { return m_deadType; }

    EnemyAnimController* getEnemyAnimController() const { return m_controller; }
    EnemyContactObstacleCallback* getContactObstacleCallback() const;
    EnemyLimitedTimeAction* getEnemyLimitedTimeAction() const;
    // Null until it is ready for battle; the loop manager also after its death.
    CharacterShadowMgr* getCharacterShadowMgr() const;
    EnemyLoopManager* getEnemyLoopManager() const { return m_loopManager; }
    EnemyLoopTransitionBase* getEnemyLoopTransition() const;
    HurtEnemyNumberEffect* getHurtEnemyNumberEffect() const;

    // Where it is.
    Vec2 getShootPoint() const override;
    Vec2 getShadowPoint() const override;
    Vec2 getHeadPoint() const;
    Vec2 getAimedPoint() const;       // what the mage shoots at
    Vec2 getCreateEnemyPoint() const; // where its young come out
    float getGunMuzzleDistance() const;
    Vec2 getGunMuzzleShootPoint() const { return getGunMuzzleShootPointWithAngle(m_gunAngle); }
    Vec2 getGunMuzzleShootPointWithAngle(float angle) const;
    Vec2 prejudgeMovePointWithTime(float seconds) const override;
    Vec2 getSourcePoint() const { return m_sourcePoint; } // where the room placed it
    void setSourcePoint(Vec2 point) { m_sourcePoint = point; }

    // Where it looks.
    void setFlippedX(bool lookLeft) override; // only if its row allows it, or that is forced
    float getTowardAngle() const { return m_towardAngle; }
    void setTowardAngle(float angle); // turns its picture too, if its row says so
    void setTowardToPlayer();
    float getGunAngle() const { return m_gunAngle; }
    void setGunAngle(float angle) { m_gunAngle = angle; }

    // Pauses are counted: a knock-back that ends does not end the freeze that it came in. They hold the pausable
    // actions and the recorded move. Death pauses it for good.
    void pauseAll(bool pauseAnimation);
    void resumeAll();
    bool isPaused() const { return m_pauseCount > 0; }
    bool isHeld() const { return isPaused() && !isDead(); } // frozen, a sheep or pushed back: it begins nothing new
    RunningAction runActionWithPauseTag(Action action, float speed = 1);
    RunningAction runDelayFuncWithPauseTag(float delay, Function<void()> function);
    void setCharacterStateWithCompleteFunc(CharacterState state, Function<void()> onComplete, bool pausable);

    void playNormalAttackSound() const;
    static bool hasUniqueAttack(const EnemyConfig& config, int type);
    virtual void uniqueAttack(int type, Function<void()> onComplete); // one that it lacks is over at once

    int getFullHP() const { return m_fullHp; }
    int getCurrentHP() const { return m_hp; }
    int getTotalHPLost() const { return m_fullHp - m_hp; }
    void initOrResetFullHP(int hp);
    void setCurrentHp(int hp);
    int subHp(int hurt);           // answers what is left; in a jump it keeps 1, and is to die on landing
    bool enableHurtPlayer() const; // by touching him

    // The element's extra of a hit: ice takes chance and time, poison, fire and thunder the hurt.
    void onAttriAdditionalHurt(SkillAttribute element, int hurt, float chance, float time, bool playSound);
    void checkTurnFrozen(float chance, float seconds);
    void onPoisoned(int hurt);
    void onFired(int hurt);
    void onLighting(int hurt);
    void doublePoisonLayer();
    void turnSheep(float seconds); // as soon as it can be hurt and stands on the ground
    bool isFrozen() const;
    bool isPoisoned() const;
    bool isFired() const;
    bool isSheep() const;
    EnemyStatusSheep* getEnemyStatusSheep() const { return m_sheep; }    // null until it first was one
    EnemyStatusPoison* getEnemyStatusPoison() const { return m_poison; } // likewise

    // Notes that its behaviour, the knock-back and the room leave for each other.
    std::optional<int> getRefValue(RefValueType type) const { return m_refValues[int(type)]; }
    void setRefValue(RefValueType type, int value) { m_refValues[int(type)] = value; }
    bool getEnableRepelInLoop() const { return m_enableRepelInLoop; }
    void setEnableRepelInLoop(bool enable) { m_enableRepelInLoop = enable; }
    bool getJumping() const { return m_jumping; }
    void setJumping(bool jumping) { m_jumping = jumping; }
    bool getWillDieAfterJumping() const { return m_willDieAfterJumping; }
    void setWillDieAfterJumping(bool dies) { m_willDieAfterJumping = dies; }
    bool getLaserRepeling() const { return m_laserRepeling; }
    void setLaserRepeling(bool repelled) { m_laserRepeling = repelled; }
    bool getInBarrageLoop() const { return m_inBarrageLoop; }
    void setInBarrageLoop(bool firing) { m_inBarrageLoop = firing; }
    bool getCreatedOnBattle() const { return m_createdOnBattle; }
    void setCreatedOnBattle(bool created) { m_createdOnBattle = created; }
    bool getEnablePause() const { return m_enablePause; } // off: neither frozen nor picked for a sheep
    void setEnablePause(bool enable) { m_enablePause = enable; }
    bool getUseBodyToTestContactPlayer() const { return m_touchesWithBody; }
    void setUseBodyToTestContactPlayer(bool use) { m_touchesWithBody = use; }
    bool getForcedFlipAble() const { return m_forcedFlipAble; }
    void setForcedFlipAble(bool forced) { m_forcedFlipAble = forced; }

protected:
    virtual void enemyDead(float shadowDelay);
    void onMoveBlocked(Vec2 velocity, float reflectedAngle) override;

private:
    void adjustTexture();
    void createCharacterShadowMgr();
    void tiePhysics();
    float playDeath();
    void deadComplete();
    template <class T>
    T* getOrAdd(T*& status);

    EnemyType m_type;
    int m_enemyId;
    const EnemyConfig* m_config;
    const EnemyChapterConfig* m_chapterConfig;

    Node* m_rotationNode;
    EnemyAnimController* m_controller;
    Weak<CharacterShadowMgr> m_shadow; // lies on the map
    EnemyLoopManager* m_loopManager = nullptr;
    Strong<EnemyLoopTransitionBase> m_loopTransition;
    Strong<EnemyContactObstacleCallback> m_obstacleCallback;
    Strong<EnemyLimitedTimeAction> m_limitedActions;
    Weak<HurtEnemyNumberEffect> m_hurtNumbers;
    EnemyStatusSheep* m_sheep = nullptr;
    EnemyStatusFrozen* m_frozen = nullptr;
    EnemyStatusPoison* m_poison = nullptr;
    EnemyStatusFire* m_fire = nullptr;

    int m_fullHp = 0;
    int m_hp = 0;
    int m_pauseCount = 0;
    float m_towardAngle = pi / 2;
    float m_gunAngle = pi / 2;
    Vec2 m_sourcePoint;
    std::optional<int> m_refValues[2];
    DeadType m_deadType = DeadType::killed;
    bool m_dying = false;
    bool m_loopStarted = false;
    bool m_enableRepelInLoop = true;
    bool m_jumping = false;
    bool m_willDieAfterJumping = false;
    bool m_laserRepeling = false;
    bool m_inBarrageLoop = false;
    bool m_createdOnBattle = false;
    bool m_enablePause = true;
    bool m_touchesWithBody = false;
    bool m_forcedFlipAble = false;
};
