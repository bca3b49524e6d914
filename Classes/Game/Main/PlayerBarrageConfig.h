#pragma once
#include "engine/math/Vec2.h"

// The numbers of the mage's automatic fire: how many streams, how hard, how often. They are worked out at the start
// of each room from the prices of the skills in the bag and of the run's artifacts; the shooting only reads them.
class PlayerBarrageConfig {
public:
    static constexpr int MIN_VICE_BARRAGE_HURT = 12; // of a side shot, and what a bounce starts from

    void resetDataOnNewGame() { m_prices = {}; }
    void resetDataOnNewGuankia();
    void computeAttackData();
    void clearBarrageData(); // one shot of one stream, without damage

    int getConShootCount() const { return m_streams.consecutive; } // shots of one volley
    int getScatterCount() const { return m_streams.scatter; }      // streams that fan out
    float getScatterAngle() const { return pi / 8; }               // radians between them
    int getForwardCount() const { return m_streams.forward; }      // parallel streams
    int getBackwardCount() const { return 0; }                     // no skill grants one
    int getReboundCount() const { return m_streams.rebounds; }     // off walls
    int getEjectionCount() const { return m_streams.ejections; }   // enemies that one bullet hits
    bool getBarrageInOne() const { return m_inOne; }               // all streams are one heavy shot

    int getMainBarrageHurt() const { return m_streams.mainHurt; }
    int getBarrageHurt() const { return m_streams.sideHurt; } // 0 without side streams
    int getEjectionHurt() const { return m_ejectionHurt; }
    float getCritChance() const { return m_critChance; }
    float getCritTime() const { return m_critTime; } // the multiple of the damage
    int getTotalBarrageDPS() const { return m_streams.total; }
    float getBarrageRatio() const { return m_fillRate; } // how much of all stream skills is held, 0 to 1
    float getMainBarrageUpgradeRatio() const;

    float getShootSpeedRatio() const { return m_shootSpeedRatio; }
    float getShootInterval() const { return 0.5f / m_shootSpeedRatio; }
    float getTempShootSpeed() const { return m_tempShootSpeed; } // a factor until the room ends
    void setTempShootSpeed(float factor) { m_tempShootSpeed = factor; }
    float getMoveVelocity() const { return 2500 * m_tempShootSpeed; }
    float getConShootDelay() const { return 0.07f / m_tempShootSpeed; }

    // What artifacts have bought for the run. It counts from the next computation on.
    float getPersistentAttackingCost() const { return m_prices.attack; }
    void addPersistentAttackingCost(float price) { m_prices.attack += price; }
    void setPersistentAttackingCost(float price) { m_prices.attack = price; }
    int getPersistentBarrageCost() const { return m_prices.sideStreams; }
    void addPersistentBarrageCost(int price) { m_prices.sideStreams += price; }
    void setPersistentBarrageCost(int price) { m_prices.sideStreams = price; }
    int getPersistentAttackSpeedCost() const { return m_prices.speed; }
    void addPersistentAttackSpeedCost(int price) { m_prices.speed += price; }
    void setPersistentAttackSpeedCost(int price) { m_prices.speed = price; }
    int getPersistentCritChanceCost() const { return m_prices.critChance; }
    void addPersistentCritChanceCost(int price) { m_prices.critChance += price; }
    void setPersistentCritChanceCost(int price) { m_prices.critChance = price; }
    int getPersistentCritTimeCost() const { return m_prices.critTime; }
    void addPersistentCritTimeCost(int price) { m_prices.critTime += price; }
    void setPersistentCritTimeCost(int price) { m_prices.critTime = price; }
    // Two artifacts gather attack from kills, each up to its cap.
    void addDilunATKCost(float price);
    void addNiluATKCost(float price);
    void clearNiluATKCost();

private:
    class Bag;
    void refreshBarrageData(const Bag& bag);
    void computeMainBarrageData(const Bag& bag);
    void computeViceBarrageData(const Bag& bag);
    void checkOtherBarrageAddition();
    void checkBarrageInOne();
    void computeCritData(const Bag& bag);
    void computeAttackSpeedData(const Bag& bag);

    struct Streams {
        int consecutive = 1;
        int scatter = 1;
        int forward = 1;
        int rebounds = 0;
        int ejections = 1;
        int mainHurt = 0;
        int sideHurt = 0;
        int total = 0;
    } m_streams;
    struct Prices {
        float attack = 0;
        int sideStreams = 0;
        int speed = 0;
        int critChance = 0;
        int critTime = 0;
        float dilun = 0;
        float nilu = 0;
    } m_prices;
    int m_ejectionHurt = 0;
    float m_critChance = 0;
    float m_critTime = 0;
    float m_shootSpeedRatio = 1;
    float m_tempShootSpeed = 1;
    float m_fillRate = 0;
    bool m_inOne = false;
};

float getMainAndViceBarrageUpRatio(); // what the mage's orbs add to all streams
