/*
 * Stores the run's modifiers as plain values, each with a getter and a setter and no checks. The
 * curse effects write whole percents, counts, flags and ids into it, and ratios as fractions of
 * one. A setter replaces what was there instead of adding to it, so the effects can be applied
 * again after each new rank. A single modifier has no undo; a new run resets them together.
 */
#pragma once

// What the held curses do to this run. Their effects write it; the rules of battle and of coins read it.
// Without curses everything is 0.
class NegaArtiPlayerData {
public:
    // Assigns a default Values, so the initializers below decide the starting state and a new
    // field is reset without a change here.
    void setDataOnNewGame() { m_values = {}; }
    void printData() const;

    // A whole percent: a curse value of 15 is stored as 15, whereas the ratios below would hold
    // 0.15.
    int getFantandanAppearPercent() const { return m_values.fantandanAppearPercent; }
    void setFantandanAppearPercent(int value) { m_values.fantandanAppearPercent = value; }
    int getKongbaodanAppearPercent() const { return m_values.kongbaodanAppearPercent; }
    void setKongbaodanAppearPercent(int value) { m_values.kongbaodanAppearPercent = value; }
    int getFenliedanAppearPercent() const { return m_values.fenliedanAppearPercent; }
    void setFenliedanAppearPercent(int value) { m_values.fenliedanAppearPercent = value; }
    float getEnemyBulletSizeChangeRatio() const { return m_values.enemyBulletSizeChangeRatio; }
    void setEnemyBulletSizeChangeRatio(float value) { m_values.enemyBulletSizeChangeRatio = value; }
    float getEnemyBulletSpeedUpRatio() const { return m_values.enemyBulletSpeedUpRatio; }
    void setEnemyBulletSpeedUpRatio(float value) { m_values.enemyBulletSpeedUpRatio = value; }
    int getEliteGuankiaCountPlusValue() const { return m_values.eliteGuankiaCountPlusValue; }
    void setEliteGuankiaCountPlusValue(int value) { m_values.eliteGuankiaCountPlusValue = value; }
    // The effect behind it sets true at whatever rank, and it stays so until setDataOnNewGame().
    bool getPlayerCanNotGetCoinForever() const { return m_values.playerCanNotGetCoinForever; }
    void setPlayerCanNotGetCoinForever(bool value) { m_values.playerCanNotGetCoinForever = value; }
    float getEnemyMoveSpeedUpRatio() const { return m_values.enemyMoveSpeedUpRatio; }
    void setEnemyMoveSpeedUpRatio(float value) { m_values.enemyMoveSpeedUpRatio = value; }
    bool getShootLaserOnEnemyDead() const { return m_values.shootLaserOnEnemyDead; }
    void setShootLaserOnEnemyDead(bool value) { m_values.shootLaserOnEnemyDead = value; }
    // Holds an id, not an amount, so it has to be compared with 0 before use.
    int getBlastBarrageIDOnEnemyDead() const { return m_values.blastBarrageIDOnEnemyDead; }
    void setBlastBarrageIDOnEnemyDead(int value) { m_values.blastBarrageIDOnEnemyDead = value; }
    float getEnemyLoopFrequenceUpRatio() const { return m_values.enemyLoopFrequenceUpRatio; }
    void setEnemyLoopFrequenceUpRatio(float value) { m_values.enemyLoopFrequenceUpRatio = value; }
    int getEnemyParabolaBulletPlusValue() const { return m_values.enemyParabolaBulletPlusValue; }
    void setEnemyParabolaBulletPlusValue(int value) { m_values.enemyParabolaBulletPlusValue = value; }

private:
    struct Values {
        int fantandanAppearPercent = 0;  // enemy bullets that rebound
        int kongbaodanAppearPercent = 0; // that burst in the air
        int fenliedanAppearPercent = 0;  // that split
        float enemyBulletSizeChangeRatio = 0;
        float enemyBulletSpeedUpRatio = 0;
        int eliteGuankiaCountPlusValue = 0; // no rule reads it
        bool playerCanNotGetCoinForever = false;
        float enemyMoveSpeedUpRatio = 0;
        bool shootLaserOnEnemyDead = false; // no curse sets it
        int blastBarrageIDOnEnemyDead = 0;  // 0: none
        float enemyLoopFrequenceUpRatio = 0;
        int enemyParabolaBulletPlusValue = 0; // more lobbed bullets
    } m_values;
};
