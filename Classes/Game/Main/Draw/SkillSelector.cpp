/*
 * Makes the skill offers slot by slot. In a normal run refreshSkillInfos keeps the wished slots,
 * lets one random slot try a held skill, and fills the others from the run's weighted skill pool.
 * The first run goes to createNoviceSkillInfos, where the slot decides the strategy and the number
 * of held skills decides where the search among the arrows starts. Both ways collect the skills
 * already offered as they go, so that later slots avoid them as long as something else is left.
 */
#include "Classes/Game/Main/Draw/SkillSelector.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/Draw/SkillSelectionLibrary.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

using SkillSet = std::set<SkillType>;
using SkillList = std::vector<SkillType>;

constexpr StrategyType noviceStrategies[] = {StrategyType::magicArrow, StrategyType::missile,
                                             StrategyType::rune}; // by slot
constexpr SkillType noviceArrows[] = {SkillType::rapidFire,  SkillType::frontArrow, SkillType::scatterShot,
                                      SkillType::wallBounce, SkillType::ricochet,   SkillType::attackUp};
constexpr int firstRankWeight = 5; // of a held skill in an upgrade offer; one of the second rank weighs 1

SkillSet heldSkills()
{
    const SkillList held = current::player()->getBagSkillTypes();
    return {held.begin(), held.end()};
}

// Nothing when all are left out.
std::optional<SkillType> pickFrom(SkillList skills, const SkillSet& leftOut = {})
{
    std::erase_if(skills, [&](SkillType type) { return leftOut.contains(type); });
    if (skills.empty())
        return {};
    return skills[RandUtil::randInt(0, int(skills.size()) - 1)];
}

// When the pool has no such skill any more, any that is not on offer will do, and in the end a repeat.
SkillType drawNewSkill(const SkillSet& offered)
{
    SkillSet known = heldSkills();
    known.insert(offered.begin(), offered.end());
    const SkillList& pool = ResConfigSer::getInstance()->getAllNormalSkillTypes();

    std::optional<SkillType> skill =
        GameRoot::getInstance()->getSkillSelectionLibrary()->createRandSkillTypeFromWeight(known);
    // From here on the weights no longer count: the choice is even over the table's skills, and
    // may bring a held one.
    if (!skill)
        skill = pickFrom(pool, offered);
    if (!skill)
        skill = pickFrom(pool);
    return skill.value_or(SkillType());
}

// The more held skills can still rise, the likelier it is that one of them is offered.
std::optional<SkillType> tryUpgradeOffer(const SkillSet& offered)
{
    const SkillList ofRank[] = {current::player()->getBagSkillTypesWithRank(1),
                                current::player()->getBagSkillTypesWithRank(2)};
    const int first = int(ofRank[0].size());
    const int second = int(ofRank[1].size());
    if (first + second == 0)
        return {};
    const bool sure = runValue(PDTypeSureUpgradeCard) != 0;
    // Two skills of rank 1 and one of rank 2 give a chance of 0.1 + 0.07 * 3 = 0.31; from 13
    // skills on it is certain. The sure upgrade skips the dice, but still needs a held skill of
    // rank 1 or 2.
    if (!sure && RandUtil::randFloat(0, 1) > 0.1 + 0.07 * (first + second))
        return {};

    // For the same three skills the weights are 10 and 1, so rank 1 is chosen in 10 of 11 cases.
    const int chosen = KprCommon::getIndexFromVecWeight({firstRankWeight * first, second});
    const std::optional<SkillType> skill = pickFrom(ofRank[chosen], offered);
    // The chosen rank may hold nothing that is not on offer yet; then the other one gets its turn.
    return skill ? skill : pickFrom(ofRank[1 - chosen], offered);
}

SkillType createNoviceSkillType(int slot, const SkillSet& used)
{
    const StrategyType strategy = noviceStrategies[slot % std::size(noviceStrategies)];
    if (strategy == StrategyType::magicArrow) {
        // With two skills held the search starts at scatterShot and wraps around, so the arrows
        // change as the bag fills. If all six are used, the table lookup below takes over.
        const std::size_t held = current::player()->getSkillInfos(true).size();
        for (std::size_t step = 0; step < std::size(noviceArrows); ++step)
            if (const SkillType next = noviceArrows[(held + step) % std::size(noviceArrows)]; !used.contains(next))
                return next;
    }

    const ResConfigSer* tables = ResConfigSer::getInstance();
    SkillList skills = tables->getSkillTypesWithStragety(strategy);
    std::erase_if(skills, [tables](SkillType type) { return !tables->getSkillConfig(type)->novice; });
    std::optional<SkillType> skill = pickFrom(skills, used);
    if (!skill) { // a repeat, of one that can still rise
        const SkillList atTop = current::player()->getBagSkillTypesWithRank(SkillInfo::s_topRank);
        skill = pickFrom(skills, {atTop.begin(), atTop.end()});
    }
    // If the strategy has no novice skill below the top rank either, the normal draw finds some
    // other skill.
    return skill ? *skill : drawNewSkill(used);
}

int noviceSlotOf(SkillType type) // -1: none
{
    const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(type);
    for (int slot = 0; config && slot < int(std::size(noviceStrategies)); ++slot)
        if (config->containsStrategyType(noviceStrategies[slot]))
            return slot;
    return -1;
}

} // namespace

void SkillSelector::refreshSkillInfos(bool highRank, int count, const std::set<int>& keptSlots)
{
    if (LocalDataSer::getInstance()->getValue(LocalDataType::firstRun)) {
        createNoviceSkillInfos(count);
        return;
    }

    m_offers.resize(count);
    // The kept offers are collected before anything is drawn. Otherwise slot 0 could draw the
    // skill that slot 2 keeps.
    SkillSet offered;
    for (int slot = 0; slot < count; ++slot) {
        if (keptSlots.contains(slot) && m_offers[slot])
            offered.insert(m_offers[slot]->type);
        else
            m_offers[slot] = nullptr;
    }

    // If this slot turns out to be a kept one, no slot tries for an upgrade this time. The count
    // must be at least 1.
    const int upgradeSlot = RandUtil::randInt(0, count - 1);
    for (int slot = 0; slot < count; ++slot) {
        if (m_offers[slot])
            continue;
        const std::optional<SkillType> upgrade = slot == upgradeSlot ? tryUpgradeOffer(offered) : std::nullopt;
        const SkillType type = upgrade ? *upgrade : drawNewSkill(offered);
        m_offers[slot] = make<SkillInfo>(type, highRank ? SkillInfo::s_topRank : 1);
        offered.insert(type);
    }
}

// One skill of each novice strategy. Once three are held, one of them comes again, to teach merging.
void SkillSelector::createNoviceSkillInfos(int count)
{
    const SkillList firstRank = current::player()->getBagSkillTypesWithRank(1);
    // Exactly three: with more or fewer held at rank 1, upgradeSlot stays -1 and no slot gets a
    // repeat on purpose.
    const bool merges = firstRank.size() == 3;
    const SkillType upgrade = merges ? pickFrom(firstRank).value() : SkillType();
    const int upgradeSlot = merges ? noviceSlotOf(upgrade) : -1;

    SkillSet used = heldSkills();
    if (merges && upgradeSlot < 0) // without a slot of its own it may turn up in any
        used.erase(upgrade);

    m_offers.clear();
    for (int slot = 0; slot < count; ++slot) {
        const SkillType type = slot == upgradeSlot ? upgrade : createNoviceSkillType(slot, used);
        m_offers.emplace_back(make<SkillInfo>(type, 1));
        used.insert(type);
    }
}
