/*
 * Works out the player's shots and their damage from the skills in the bag, the prices gathered in
 * m_prices and the values of the run and the room. computeAttackData starts from empty streams and
 * goes through main shots, side shots, bonuses, crits and speed. The steps add their worth to
 * m_streams.total, an attack per second, mostly at 6 attack for each unit of price. Later steps
 * read the damage and total of earlier ones.
 */
#include "Classes/Game/Main/PlayerBarrageConfig.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/NumericalHelper.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>
#include <cmath>

namespace {

using enum SkillType;
constexpr SkillType streamSkills[] = {frontArrow, scatterShot, rapidFire, wallBounce, ricochet, attackSpeedUp};
constexpr SkillType sideStreamSkills[] = {rapidFire, frontArrow, scatterShot};
constexpr int fullStreamSkillPrice = 36;
constexpr int attackPerPrice = 6;
constexpr int startAttack = 100; // a second

// How far a shot's damage has grown beyond that of the start: 1 is twice as much.
float growthOf(int mainHurt) { return float(mainHurt) * 2 / startAttack - 1; }

void logStep(const char* what, float value, int total)
{
    LogUtil::logSpec("%s:%.2f 当前总攻击力:%d", what, value, total);
}

} // namespace

// The ranks and prices of the skills in the bag, as the streams count them; 0 for one that is not there.
class PlayerBarrageConfig::Bag {
public:
    Bag()
    {
        for (const HoldingSkillInfo* skill : current::player()->getSkillInfos(true)) {
            const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(skill->type);
            if (!config)
                continue;
            int rank = skill->rank;
            if (std::ranges::count(streamSkills, skill->type)) {
                // Summed before the extra rank is given, so fillRate reflects the skills' own
                // ranks, while the rank and price stored below include it.
                m_streamPrices += config->getSumCostWithRank(rank);
                if (runValue(PDTypeBarrageRankUp) != 0 && rank < SkillInfo::s_topRank)
                    ++rank;
            }
            m_skills[skill->type] = {rank, config->getSumCostWithRank(rank)};
        }
    }

    int rank(SkillType type) const { return find(type).rank; }
    int price(SkillType type) const { return find(type).price; }
    // Six skills at 36 make 216 the full price, so 108 spent on them is a rate of 0.5.
    float fillRate() const { return float(m_streamPrices) / (std::size(streamSkills) * fullStreamSkillPrice); }

private:
    struct Skill {
        int rank = 0;
        int price = 0;
    };
    // A const map has no operator[], and at throws for a missing key, so a missing skill is
    // answered with rank 0 and price 0.
    Skill find(SkillType type) const { return m_skills.contains(type) ? m_skills.at(type) : Skill(); }

    std::map<SkillType, Skill> m_skills;
    int m_streamPrices = 0; // at their own ranks
};

float getMainAndViceBarrageUpRatio()
{
    const float perOrb = roomValue(PDTypeRingBarrageUp);
    return perOrb > 0 ? perOrb * CommonHelper::getCircleBallRatio() : 0;
}

void PlayerBarrageConfig::resetDataOnNewGuankia()
{
    m_tempShootSpeed = 1;
    computeAttackData();
}

// A recomputation has to start from here, because the steps add to the total. The prices in
// m_prices are kept.
void PlayerBarrageConfig::clearBarrageData() { m_streams = {}; }

// The order matters: the one heavy shot carries the total so far, without crits and speed.
void PlayerBarrageConfig::computeAttackData()
{
    const Bag bag;
    clearBarrageData();
    refreshBarrageData(bag);
    computeMainBarrageData(bag);
    computeViceBarrageData(bag);
    m_ejectionHurt = MIN_VICE_BARRAGE_HURT;
    m_streams.total += (bag.price(ricochet) + bag.price(wallBounce)) * attackPerPrice;
    logStep("弹射与反弹", m_ejectionHurt, m_streams.total);
    checkOtherBarrageAddition();
    checkBarrageInOne();
    computeCritData(bag);
    computeAttackSpeedData(bag);
    // Zero side damage is left alone instead of being raised to the minimum. Otherwise the main
    // shot's damage is the upper bound, and it wins even over the minimum.
    if (m_streams.sideHurt > 0)
        m_streams.sideHurt = std::min(std::max(m_streams.sideHurt, MIN_VICE_BARRAGE_HURT), m_streams.mainHurt);
}

void PlayerBarrageConfig::refreshBarrageData(const Bag& bag)
{
    m_fillRate = bag.fillRate();
    // A missing skill has rank 0, so an empty bag gives 1 forward, 1 scatter and 1 consecutive: a
    // single shot.
    m_streams.forward = bag.rank(frontArrow) + 1;
    m_streams.scatter = bag.rank(scatterShot) * 2 + 1;
    m_streams.consecutive = bag.rank(rapidFire) + 1;
    m_streams.rebounds = bag.rank(wallBounce);
    m_streams.ejections = bag.rank(ricochet) + 1;
    LogUtil::logSpec("正向:%d 散射:%d 连射:%d 反弹:%d 弹射:%d", m_streams.forward, m_streams.scatter,
                     m_streams.consecutive, m_streams.rebounds, m_streams.ejections);
}

void PlayerBarrageConfig::computeMainBarrageData(const Bag& bag)
{
    const float price = m_prices.attack + m_prices.dilun + m_prices.nilu + float(bag.price(attackUp));
    const int bought =
        int(float(NumericalHelper::getMainBarrageUpValue(price)) + startAttack * getMainAndViceBarrageUpRatio());
    // Room attack counts for each shot, hence twice a second. Price 2 buys 15; with 10 of room
    // attack and no orbs that makes 15 + 20 + 100 = 135, or 68 a shot after rounding up.
    const int attack = int(float(bought) + 2 * roomValue(PDTypeAttack)) + startAttack;
    m_streams.total += attack;
    m_streams.mainHurt = (attack + 1) / 2; // two shots a second
    LogUtil::logSpec("主弹道攻击力:%d, 攻击力加成价值:%.2f元  当前总攻击力:%d", m_streams.mainHurt, price,
                     m_streams.total);
}

// The side shots share what their skills are worth. A fanned one counts half, because it often misses.
void PlayerBarrageConfig::computeViceBarrageData(const Bag& bag)
{
    // The main shot is taken off at the end. 2 forward, 3 scatter and 2 consecutive make (2 + 2 *
    // 0.5) * 2 - 1 = 5. Side skills worth 30 are 180 attack, so each side shot gets 18, at two
    // shots a second.
    const float arrows =
        (float(m_streams.forward) + float(m_streams.scatter - 1) * 0.5f) * float(m_streams.consecutive) - 1;
    if (arrows <= 0)
        return;
    int attack = 0;
    for (const SkillType skill : sideStreamSkills)
        attack += attackPerPrice * bag.price(skill);
    m_streams.total += attack;
    m_streams.sideHurt = std::max(int(std::lround(float(attack) / arrows * 0.5f)), MIN_VICE_BARRAGE_HURT);
    logStep("副弹道", m_streams.sideHurt, m_streams.total);
}

void PlayerBarrageConfig::checkOtherBarrageAddition()
{
    // The ratio for price 1, rounded up to 0.02, serves both ways: it turns price into bonus here
    // and bonus back into price for the total. A bonus of 0.05 counts as 2 whole units, or 12
    // attack.
    const float perPrice = NumericalHelper::getViceBarrageUpRatio(1);
    float up = getMainAndViceBarrageUpRatio() + perPrice * float(m_prices.sideStreams);
    // A main shot of 100 has grown by 1 and adds 0.1, so the main damage must be computed by now.
    if (runValue(PDTypeAllMainBarrage) != 0)
        up += growthOf(m_streams.mainHurt) / 10;
    m_streams.sideHurt = int(float(m_streams.sideHurt) * (1 + up));
    m_ejectionHurt = int((1 + up) * float(m_ejectionHurt));
    m_streams.total += int(up / perPrice) * attackPerPrice;
    logStep("副弹道加成", up, m_streams.total);
}

void PlayerBarrageConfig::checkBarrageInOne()
{
    // Set before the return, so that a recomputation can also switch it off.
    m_inOne = runValue(PDTypeBarrageInOne) != 0;
    if (!m_inOne)
        return;
    // Half the total, for two shots a second; the fields not named here go back to their defaults.
    // The total is carried over because crits and speed still add to it.
    m_streams = {.mainHurt = m_streams.total / 2, .total = m_streams.total};
    LogUtil::logSpec("收敛为一发 主弹道攻击力:%d 总攻击力为:%d", m_streams.mainHurt, m_streams.total);
}

void PlayerBarrageConfig::computeCritData(const Bag& bag)
{
    const int chancePrice = m_prices.critChance + bag.price(critChanceUp);
    // The room's bonus is a ratio, turned into a price so that both sources go through one curve:
    // 0.3 becomes 10. A negative bonus counts as 0.
    const int timePrice =
        m_prices.critTime + NumericalHelper::getCritTimePrice(std::max(roomValue(PDTypeCritTimeUp), 0.f));
    // Price 10 adds 0.06 to the starting 0.1. The total takes the full price even when the chance
    // is capped at 1.
    m_critChance = std::min(NumericalHelper::getCritChanceUpRatio(float(chancePrice)) + 0.1f, 1.f);
    m_critTime = NumericalHelper::getCirtTimeUpRatio(float(timePrice)) + 2;
    m_streams.total += (chancePrice + timePrice) * attackPerPrice;
    logStep("暴击率", m_critChance, m_streams.total);
}

void PlayerBarrageConfig::computeAttackSpeedData(const Bag& bag)
{
    const int price = m_prices.speed + bag.price(attackSpeedUp);
    // A price of 15 is 10 percent more speed. The cap is reached at 75, though the total keeps
    // growing beyond it.
    m_shootSpeedRatio = std::min(1 + NumericalHelper::getBarrageSpeedUpRatio(float(price)), 1.5f);
    m_streams.total += price * attackPerPrice;
    logStep("攻速", m_shootSpeedRatio, m_streams.total);
}

float PlayerBarrageConfig::getMainBarrageUpgradeRatio() const
{
    // Gives 0 at the starting 50 a shot, 0.5 at 250 and 1 from 450 on.
    return std::clamp(growthOf(m_streams.mainHurt) * 0.125f, 0.f, 1.f);
}

void PlayerBarrageConfig::addDilunATKCost(float price)
{
    // The streams take this up at the next computeAttackData, while the statistics get the capped
    // price at once.
    m_prices.dilun = std::min(m_prices.dilun + price, runValue(PDTypeDilunATKCostMax));
    current::statistics().setDilunAttackingAdditionPrice(m_prices.dilun);
}

void PlayerBarrageConfig::addNiluATKCost(float price)
{
    m_prices.nilu = std::min(m_prices.nilu + price, runValue(PDTypeNiluATKCostMax));
    current::statistics().setNiluAttackingAdditionPrice(m_prices.nilu);
}

void PlayerBarrageConfig::clearNiluATKCost()
{
    // The statistics hold their own figure, so both are cleared together.
    m_prices.nilu = 0;
    current::statistics().setNiluAttackingAdditionPrice(0);
}
