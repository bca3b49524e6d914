#include "Classes/Game/Main/NumericalHelper.h"
#include <cmath>

// The tables were balanced against these very roundings: keep each expression in floats and in its order.

float adjustFloatWithMinimum(float value, float step) { return step * std::ceil(value / step); }

int adjustIntWithMinimum(int value, int step) { return int(adjustFloatWithMinimum(float(value), float(step))); }

int NumericalHelper::getHPWithPrice(float price) { return adjustIntWithMinimum(int(std::ceil(price) * 10), 20); }

int NumericalHelper::getArmorWithPrice(float price) { return getHPWithPrice(price * 0.6f); }

int NumericalHelper::getMainBarrageUpValue(float price)
{
    const int attack = int(std::lround(price * 6));
    return attack > 9 ? adjustIntWithMinimum(attack, 5) : attack;
}

int NumericalHelper::getReduceTCTime(float price) { return int(std::ceil(getFinalHurtUpRatio(price) * 15)); }

float NumericalHelper::getFinalHurtUpRatio(float price) { return price / 288 * 1.2f; }

float NumericalHelper::getCommonStrategyUpRatio(float price) { return price / 180; }

float NumericalHelper::getBarrageSpeedUpRatio(float price) { return price / 15 * 0.1f; }

float NumericalHelper::getViceBarrageUpRatio(float price) { return adjustFloatWithMinimum(price / 216, 0.02f); }

float NumericalHelper::getCritChanceUpRatio(float price) { return adjustFloatWithMinimum(price / 18 * 0.1f, 0.02f); }

float NumericalHelper::getCirtTimeUpRatio(float price) { return adjustFloatWithMinimum(price / 36, 0.1f); }

float NumericalHelper::getCritTimePrice(float ratio) { return std::trunc(ratio * 36); }

float NumericalHelper::getFrozenChanceUpRatio(float price) { return adjustFloatWithMinimum(price * 0.01f, 0.1f); }
