#pragma once

// The game's balance as formulas. Skills and artifacts have a price for their strength, and the curves here turn it
// into what the mage gets; effects and descriptions ask the same curve, so they agree.
class NumericalHelper {
public:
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
    static float getCritTimePrice(float ratio);   // and the way back
    static float getFrozenChanceUpRatio(float price);
};

// The next multiple of the step at or above the value, in single precision.
int adjustIntWithMinimum(int value, int step);
float adjustFloatWithMinimum(float value, float step);
