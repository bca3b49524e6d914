/*
 * Turns room numbers, scores and prices into multipliers and amounts. Enemy health is read from
 * tables by room, and endless runs add two linear stretches to the normal table; enemy damage
 * comes from plain formulas. Several price curves round up to a step, so a small price can already
 * buy a whole step. Diamond amounts are further adjusted by ProxyDataMgr.
 */
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/DifficultyHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>
#include <cmath>
#include <span>

namespace {

// By room.
constexpr float normalHP[] = {1.0f,  1.18f,  1.3f,   1.42f,  1.54f,  1.66f, 1.78f,  1.9f,   2.02f,  2.14f,
                              2.26f, 2.26f,  2.38f,  2.5f,   2.5f,   2.98f, 3.46f,  3.94f,  4.42f,  4.9f,
                              5.38f, 5.86f,  6.34f,  6.82f,  7.3f,   7.78f, 8.26f,  8.0f,   9.4f,   10.0f,
                              9.4f,  10.18f, 10.96f, 11.74f, 12.52f, 13.3f, 14.08f, 14.86f, 15.64f, 16.42f,
                              17.2f, 17.98f, 18.76f, 19.54f, 20.8f,  19.0f, 19.0f,  19.0f,  20.8f};
constexpr float hardHP[] = {
    1.0f,   1.0f,   1.0f,   1.18f,  1.36f,  1.54f,  1.72f,  1.9f,   2.08f,  2.26f,  2.44f,  2.62f,  2.8f,   2.92f,
    3.46f,  4.0f,   4.54f,  5.08f,  5.62f,  6.16f,  6.7f,   7.24f,  7.78f,  8.32f,  8.86f,  8.0f,   9.4f,   10.0f,
    10.6f,  11.2f,  11.8f,  12.4f,  13.0f,  13.6f,  14.2f,  14.8f,  15.4f,  16.0f,  16.6f,  16.12f, 16.96f, 17.8f,
    18.64f, 19.48f, 20.32f, 21.16f, 22.0f,  22.84f, 23.68f, 24.52f, 25.36f, 26.2f,  27.04f, 27.88f, 28.72f, 29.56f,
    30.4f,  31.24f, 32.08f, 32.92f, 33.76f, 34.6f,  35.44f, 36.28f, 37.12f, 37.96f, 38.8f,  39.64f, 40.48f, 41.32f};
constexpr float dayChallengeHP[] = {5, 10, 18, 26, 34};
// The place in a table is the room index, so a value lost or added in the middle would shift all
// later rooms.
static_assert(std::size(normalHP) == 49 && std::size(hardHP) == 70);

constexpr int endlessPhaseRooms = 45;
constexpr int lastRankWithMoreDiamonds = 29;

// Rooms beyond the table use its last value: room 60 of the normal table reads 20.8. The table
// must not be empty.
int placeIn(std::span<const float> table, int roomIndex) { return std::clamp(roomIndex, 0, int(table.size()) - 1); }

// The normal table, steeper towards its end by `spread`.
float spreadNormalHP(int roomIndex, float spread)
{
    const int place = placeIn(normalHP, roomIndex);
    // Only the part above 1 is stretched, so room 0 stays at 1. Place 48 with a spread of 0.15
    // gives 1 + 19.8 * (1 + 48 / 49 * 0.15), about 23.71.
    return 1 + (normalHP[place] - 1) * (1 + float(place) / float(std::size(normalHP)) * spread);
}

} // namespace

float NumericalHelper::getNormalEnemyHPMultiple(int roomIndex) { return spreadNormalHP(roomIndex, 0.15f); }

float NumericalHelper::getHardEnemyHPMultiple(int roomIndex) { return hardHP[placeIn(hardHP, roomIndex)]; }

float NumericalHelper::getEndlessEnemyHPMultiple(int roomIndex)
{
    const DifficultyHelper* growth = DifficultyHelper::getInstance();
    // Room 100 counts 45 rooms of phase two and 10 of phase three. The table part stands still
    // from room 45 on, at about 27.27.
    const int inPhaseTwo = std::clamp(roomIndex - endlessPhaseRooms, 0, endlessPhaseRooms);
    const int inPhaseThree = std::max(roomIndex - 2 * endlessPhaseRooms, 0);
    return spreadNormalHP(std::min(roomIndex, endlessPhaseRooms), 0.5f) +
           growth->getEndlessPhaseTwoRatio() * float(inPhaseTwo) +
           growth->getEndlessPhaseThreeRatio() * float(inPhaseThree);
}

float NumericalHelper::getDayChallengeEnemyHPMultiple(int roomIndex)
{
    return dayChallengeHP[placeIn(dayChallengeHP, roomIndex)];
}

float NumericalHelper::getNormalEnemyHurtMultiple(int roomIndex) { return 1 + float(roomIndex) / 30; }

// Room 25 gives 2 and room 50 about 3.14. The index must not be negative, as pow has no real
// result for a negative base with this exponent.
float NumericalHelper::getEndlessEnemyHurtMultiple(int roomIndex) { return 1 + std::pow(float(roomIndex) / 25, 1.1f); }

float NumericalHelper::getDayChallengeEnemyHurtMultiple(int roomIndex) { return 1 + 0.25f * float(roomIndex); }

float NumericalHelper::getCurrentDiamondMultiple()
{
    const int rank = CommonData::getInstance()->getCurrentExpRankInfo().rank;
    // From rank 29 on the multiple stays at about 2.49.
    return float(1 + 0.0515 * std::min(rank, lastRankWithMoreDiamonds));
}

int NumericalHelper::getDiamondWithSettleScore(int score)
{
    const float multiple = getCurrentDiamondMultiple();
    // The fraction is cut before the adjustment: at rank 20 the multiple is 2.03, and a score of
    // 50 passes on 101.
    int diamonds = ProxyDataMgr::getInstance()->adjustDiamondValue(int(multiple * float(score)));
    if (GameDefineData::isBrastow())
        diamonds /= 2;
    LogUtil::log("getDiamondWithSettleScore multiple:%.2f score:%d diamond:%d", multiple, score, diamonds);
    return diamonds;
}

int NumericalHelper::getDrawGemstoneDiamond(int earlierDraws)
{
    return ProxyDataMgr::getInstance()->adjustDiamondValue(100 * earlierDraws + 100);
}

int GameNumberalHelper::calPoisonLayerWithPrice(float secondPrice, float seconds)
{
    constexpr float fewest = 2;
    constexpr float most = 1e6f; // far above what an enemy can carry
    if (seconds <= 0)
        return int(fewest);
    // As seconds nears 60, casts nears 0 and the strength grows without bound. Beyond 60 the
    // strength of a positive price is negative, and the result is the minimum of 2.
    const float casts = (30 - 0.5f * seconds) / seconds;
    // The same as secondPrice * 6 * 30 divided by the sum 1 + 2 + ... + casts. Price 10 for 1
    // second has 29.5 casts and gives 3600 / 899.75, just over 4, hence 5 layers.
    const float strength = secondPrice * 6 * 30 * 2 / (casts * casts + casts);
    const float wanted = std::ceil(strength / seconds);
    // The cap comes before the cast, because a float too large for an int has no defined
    // conversion.
    const int layers = int(wanted > fewest ? std::min(wanted, most) : fewest); // also when it is no number
    LogUtil::log("calPoisonLayerWithPrice secondPrice:%.2f seconds:%.2f POISON_LAYER:%.2f resultLayer:%d", secondPrice,
                 seconds, strength, layers);
    return layers;
}

// The tables were balanced against these very roundings: keep each expression in floats and in its order.

float adjustFloatWithMinimum(float value, float step) { return step * std::ceil(value / step); }

// 41 with a step of 20 gives 60, while 40 stays 40. A quotient that float rounding leaves just
// above a whole number goes up a full step.
int adjustIntWithMinimum(int value, int step) { return int(adjustFloatWithMinimum(float(value), float(step))); }

// Rounds up twice: a price of 4.2 becomes 5, then 50, then 60.
int NumericalHelper::getHPWithPrice(float price) { return adjustIntWithMinimum(int(std::ceil(price) * 10), 20); }

int NumericalHelper::getArmorWithPrice(float price) { return getHPWithPrice(price * 0.6f); }

int NumericalHelper::getMainBarrageUpValue(float price)
{
    const int attack = int(std::lround(price * 6));
    // Up to 9 the attack is kept exact; price 2 makes 12, which is raised to 15.
    return attack > 9 ? adjustIntWithMinimum(attack, 5) : attack;
}

int NumericalHelper::getReduceTCTime(float price) { return int(std::ceil(getFinalHurtUpRatio(price) * 15)); }

float NumericalHelper::getFinalHurtUpRatio(float price) { return price / 288 * 1.2f; }

float NumericalHelper::getCommonStrategyUpRatio(float price) { return price / 180; }

float NumericalHelper::getBarrageSpeedUpRatio(float price) { return price / 15 * 0.1f; }

// A price of 1 already gives 0.02, which PlayerBarrageConfig uses as its unit.
float NumericalHelper::getViceBarrageUpRatio(float price) { return adjustFloatWithMinimum(price / 216, 0.02f); }

float NumericalHelper::getCritChanceUpRatio(float price) { return adjustFloatWithMinimum(price / 18 * 0.1f, 0.02f); }

float NumericalHelper::getCirtTimeUpRatio(float price) { return adjustFloatWithMinimum(price / 36, 0.1f); }

// The fraction is cut, and the rounding up on the way back can restore it: 0.3 gives 10, and 10
// gives 0.3 again.
int NumericalHelper::getCritTimePrice(float ratio) { return int(ratio * 36); }

float NumericalHelper::getFrozenChanceUpRatio(float price) { return adjustFloatWithMinimum(price * 0.01f, 0.1f); }
