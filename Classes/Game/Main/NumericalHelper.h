#pragma once

// The game's balance as formulas. Skills and artifacts have a price for their strength, and the curves here turn it
// into what the mage gets; effects and descriptions ask the same curve, so they agree.
class NumericalHelper {
public:
    // How much stronger than their table the enemies of a room are. In endless runs the index counts over all laps.
    static float getNormalEnemyHPMultiple(int roomIndex);
    static float getHardEnemyHPMultiple(int roomIndex);
    static float getEndlessEnemyHPMultiple(int roomIndex);
    static float getDayChallengeEnemyHPMultiple(int roomIndex);
    static float getNormalEnemyHurtMultiple(int roomIndex);
    static float getHardEnemyHurtMultiple(int roomIndex) { return getNormalEnemyHurtMultiple(roomIndex); }
    static float getEndlessEnemyHurtMultiple(int roomIndex);
    static float getDayChallengeEnemyHurtMultiple(int roomIndex);

    static float getCurrentDiamondMultiple(); // grows with the experience rank
    static int getDiamondWithSettleScore(int score);
    static int getDrawGemstoneDiamond(int earlierDraws);

    static int getHPWithPrice(float price);
    static int getArmorWithPrice(float price);
    static int getMainBarrageUpValue(float price); // attack
    static int getReduceTCTime(float price);       // seconds off a timed skill

    // Ratios: 0.1 is ten percent more.
    static float getFinalHurtUpRatio(float price);
    static float getCommonStrategyUpRatio(float price);
    static float getBarrageSpeedUpRatio(float price);
    static float getViceBarrageUpRatio(float price);
    static float getCritChanceUpRatio(float price);
    static float getCirtTimeUpRatio(float price); // of a critical hit's damage
    static int getCritTimePrice(float ratio);     // and the way back
    static float getFrozenChanceUpRatio(float price);
};

// How many layers a poison skill lays on, so that it is worth its price. Never fewer than 2.
struct GameNumberalHelper {
    static int calPoisonLayerWithPrice(float secondPrice, float seconds);
    static int calPoisonLayerWithDPS(int dps) { return calPoisonLayerWithPrice(float(dps) / 6, 1); }
};

// The next multiple of the step at or above the value, in single precision.
int adjustIntWithMinimum(int value, int step);
float adjustFloatWithMinimum(float value, float step);
