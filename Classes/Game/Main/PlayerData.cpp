/*
 * Applies the rules for the mage's HP, armour, coins and skills during a run. HP and armour live
 * in the value store and are changed through the unchecked functions of PlayerBaseData, with the
 * limits added here; coins, level and skill lists are members. A run reset rebuilds everything
 * from the start values, the artifacts and the saved record, and ends with a room reset, which
 * refills the armour and works out the bonuses that depend on the bag. Changes to HP and armour
 * reach the screen through the battle links, and only while a game is running.
 */
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/BattleDataMgr.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/PlayerSkillComboMgr.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Test/TestRunData.h"
#include "Classes/Util/Assertion.h"
#include <algorithm>

namespace {

constexpr float quietestHeal = 0.02f; // of the maximum: smaller ones make no sound
// Artifact skills are given without a rank of their own, so they all get this one.
constexpr int artifactSkillRank = 2;

const GameProgressData& savedRun()
{
    return GameRoot::getInstance()->getGameProgressDataManager()->getGameProgressData();
}

// The lower bound is applied last, so the result is 0 even if the maximum itself has dropped below
// 0.
void setHPWithinBounds(int hp) { _setCurrentHPCount(std::max(std::min(hp, _getBaseHPCount()), 0)); }

// Counts as much of the amount as the cap leaves room for, and answers that.
int gatherUpToCap(int amount, PDType gathered, PDType cap)
{
    // With a cap of 100, 90 gathered and an amount of 25, the gain is 10. At or above the cap, or
    // with a negative amount, it is 0 and nothing is taken back.
    const int gain = std::max(0, std::min(amount, int(runValue(cap)) - int(runValue(gathered))));
    PlayerDataRe::getInstance()->addBasePDTypeValue(gathered, float(gain));
    return gain;
}

bool startsWithTestData()
{
    const CommonData* game = CommonData::getInstance();
    // A resumed run gets no test data, whatever the other two flags say.
    return !game->getRecoverGuankia() && (game->isTestingGame() || TestData::s_useTestDataForEndless);
}

void activeTestingArtifact()
{
    if (!startsWithTestData() || CommonData::getInstance()->getDrawToGetTestingArtifact())
        return;
    for (const ArtifactType type : GameRoot::getInstance()->getTestArtifactData()->getArtifactTypes()) {
        const ArtifactConfig* config = ResConfigSer::getInstance()->getArtifactConfig(type);
        // Three copies need all of endless mode, a known config and a reusable artifact. Without a
        // config the artifact is still activated once.
        const int copies = CommonData::getInstance()->isEndlessMode() && config && config->reusable ? 3 : 1;
        for (int copy = 0; copy < copies; ++copy)
            current::artifacts()->activeArtifact(type, false, false);
    }
}

void activeRecordArtifact()
{
    if (!CommonData::getInstance()->isNormalGame())
        return;
    const std::vector<ArtifactType>& saved = savedRun().artifacts;
    // Walks by index because the event tells an empty first entry from a later one. An empty entry
    // is reported and skipped, and the rest are still granted.
    for (std::size_t i = 0; i < saved.size(); ++i) {
        if (saved[i] == ArtifactType::none)
            PlatformHelper::getInstance()->event(i == 0 ? "ArtifactTypeNone_1" : "ArtifactTypeNone_0");
        else
            current::artifacts()->activeArtifact(saved[i], true, false);
    }
}

} // namespace

// The order matters: artifacts raise the maximum before HP is set, and the saved HP, level and coins hold over
// whatever granting them again has done.
void PlayerData::resetDataOnNewGame()
{
    BattleDataMgr::getInstance()->clearOnGameStart();
    // Comes before PlayerBaseData, which writes its start values into the same store and adds to
    // them.
    PlayerDataRe::getInstance()->resetDataOnNewGame();
    PlayerBaseData::resetDataOnNewGame();
    m_barrage.resetDataOnNewGame();
    // Emptied before the artifacts are granted, because a skill pushed during the granting would
    // be lost if this came later.
    m_artifactSkills.clear();
    activeTestingArtifact();
    activeRecordArtifact();
    // A new run starts at the full maximum. A resumed one takes its saved HP, cut to the maximum
    // as it now is: 520 saved with a maximum of 460 gives 460.
    setHPWithinBounds(CommonData::getInstance()->getRecoverGuankia() ? savedRun().hp : _getBaseHPCount());

    // Both lists are filled again below, so a skill that granting an artifact put into them does
    // not stay beside its saved copy.
    m_bag.clear();
    m_sideList.clear();
    m_level = savedRun().level;
    m_coins = savedRun().coins;
    m_noDamageStreak = 0;
    m_skillTraded = true;
    addTestingSkill();
    addRecordSkill();
    // Waits until both lists are filled, and runs before the room reset, which sets the combo
    // data.
    PlayerSkillComboMgr::getInstance()->refreshOnSkillChanged();
    resetDataOnNewGuankia();
}

void PlayerData::addTestingSkill()
{
    if (!startsWithTestData())
        return;
    // Test skills take the slots from 0 upwards in the order of their data. Nothing compares the
    // slot with the level.
    int slot = 0;
    for (const TestSkillData::Skill& skill : GameRoot::getInstance()->getTestSkillData()->getSkills())
        pushSkill(true, skill.type, skill.rank, slot++);
}

void PlayerData::addRecordSkill()
{
    if (!CommonData::getInstance()->isNormalGame())
        return;
    // Each skill goes back to the list, slot and rank it was saved with.
    for (const GameProgressData::Skill& skill : savedRun().skills)
        if (ResConfigSer::getInstance()->getSkillConfig(skill.type)) // an update may have taken it out of the table
            pushSkill(skill.inBag, skill.type, skill.rank, skill.slot);
}

void PlayerData::resetDataOnNewGuankia()
{
    BattleDataMgr::getInstance()->clearOnGuankiaStart();
    PlayerDataRe::getInstance()->resetDataOnNewGuankia();
    if (CommonHelper::getPlayerTotalCircleBallCount() == 0) // without one he needs his arrows
        PlayerDataRe::getInstance()->setProgressPDTypeValue(PDTypeBulletToRing, 0);
    m_buffSkills.clear();

    // Orb armour is scaled by the ball ratio and rounded down: 50 at a ratio of 0.5 adds 25. It
    // raises the room's maximum only, not the run's.
    if (const int orbArmor = int(runValue(PDTypeRingArmor)); orbArmor > 0)
        _addFullArmorCount(int(float(orbArmor) * CommonHelper::getCircleBallRatio()));
    // Must come after the orb armour, or the room would start with less than its full armour.
    _setCurrentArmorCount(getFullArmor());
    m_hurtInRoom = false;

    computeSkillAttributeData();
    PlayerSkillComboMgr::getInstance()->setAllComboData();
    // Comes last, so that the streams are worked out after the bag's bonuses and the combos are in
    // place.
    m_barrage.resetDataOnNewGuankia();
}

void PlayerData::resetDataOnDataChanged()
{
    // Both counts are read first because the reset below refills the armour. Writing both back
    // also means that a change in orb armour shows only from the next room on.
    const int full = getFullArmor();
    const int current = getCurrentArmor();
    resetDataOnNewGuankia();
    _setFullArmorCount(full);
    _setCurrentArmorCount(current);
}

// Adds its bonuses to the room's values, so calling it again without resetting them counts the
// bonuses twice.
void PlayerData::computeSkillAttributeData()
{
    std::map<SkillAttribute, int> skillsOfElement;
    m_sameElementCount = 0;
    // Counts skills by element and keeps the highest count on the way. Two skills of one element
    // and one of another give 2 for the most common and 2 distinct. A skill without a config is
    // left out.
    for (const HoldingSkillInfo* skill : m_bag)
        if (const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(skill->type))
            m_sameElementCount = std::max(m_sameElementCount, ++skillsOfElement[config->attribute]);
    m_distinctElementCount = int(skillsOfElement.size());

    PlayerDataRe* values = PlayerDataRe::getInstance();
    // A bonus of 0.5 with three elements adds 0.5 * 3 / 5 = 0.3. A single element adds nothing.
    if (const float bonus = runValue(PDTypeDiffAttributeHurtUp); bonus > 0 && m_distinctElementCount > 1)
        values->addProgressPDTypeValue(PDTypeHurtUp, bonus * float(m_distinctElementCount) / 5);
    // Each skill of the most common element brings an eighth of the bonus: 0.4 with four such
    // skills adds 0.2, and eight are needed for all of it.
    if (const float bonus = runValue(PDTypeSameAttributeHurtUp); bonus > 0)
        values->addProgressPDTypeValue(PDTypeHurtUp, bonus * float(m_sameElementCount) * 0.125f);
}

void PlayerData::addCurrentHP(int amount, bool tips, bool maximumRaised)
{
    setHPWithinBounds(_getCurrentHPCount() + amount);
    // The HP has already changed here; only the display and the sound depend on the tips and on a
    // running game.
    if (!tips || !GameRoot::getInstance()->isGaming())
        return;
    m_battle.showChangeTips(true, false);
    // With a maximum of 400 the limit is about 8, so a heal of 5 is silent and one of 10 is heard.
    if (float(amount) > quietestHeal * float(_getBaseHPCount()))
        AudioSer::getInstance()->playEffect(EffectType::hpRestored);
    m_battle.showHeal(amount, maximumRaised);
}

void PlayerData::subCurrentHP(int amount)
{
    // HP stops at 0, and this method does nothing more about it.
    setHPWithinBounds(_getCurrentHPCount() - amount);
    if (GameRoot::getInstance()->isGaming())
        m_battle.showChangeTips(true, true);
}

void PlayerData::addHPCountValue(int amount, bool tips)
{
    // The maximum goes up first. At 400 of 400, a gain of 20 gives 420 of 420; in the other order
    // the HP would be cut at 400.
    _addBaseHPCount(amount);
    addCurrentHP(amount, tips, true);
}

void PlayerData::subHPCountValue(int amount)
{
    _addBaseHPCount(-amount);
    // Takes HP only when it lies above the new maximum. With 300 of 400, losing 50 leaves 300 of
    // 350.
    setHPWithinBounds(_getCurrentHPCount());
    if (GameRoot::getInstance()->isGaming())
        m_battle.showMaximumLost(amount);
}

void PlayerData::recoverFullHP(bool tips) { addCurrentHP(_getBaseHPCount() - _getCurrentHPCount(), tips); }

void PlayerData::addCurrentArmor(int amount, bool tips)
{
    // Limits the count at the top only, so a negative amount could push it below 0. Losses go
    // through subCurrentArmor.
    _setCurrentArmorCount(std::min(getCurrentArmor() + amount, getFullArmor()));
    if (!tips || !GameRoot::getInstance()->isGaming())
        return;
    m_battle.showChangeTips(false, false);
    AudioSer::getInstance()->playEffect(EffectType::armorRestored);
}

void PlayerData::subCurrentArmor(int amount)
{
    // Without armour there is nothing to lose, and the room is told nothing.
    if (getCurrentArmor() < 1)
        return;
    _setCurrentArmorCount(std::max(getCurrentArmor() - amount, 0));
    if (!GameRoot::getInstance()->isGaming())
        return;
    m_battle.showChangeTips(false, true);
    // Passes on the amount asked for, not what was taken. From isAttacked the two are equal, since
    // it asks for no more than is there.
    m_battle.onArmorLost(amount);
}

void PlayerData::addBaseArmorCountValue(int amount, bool tips)
{
    // Writes the run's count for later rooms and the room's count for now. The room's maximum must
    // rise before the current armour, which is cut at it.
    _addBaseArmorCount(amount);
    _addFullArmorCount(amount);
    addCurrentArmor(amount, tips);
}

void PlayerData::addArmorCountValue(int amount)
{
    _addFullArmorCount(amount);
    // With 300 full and 250 left, a loss of 80 gives 220 of 220. With only 200 left, the 200 stay.
    addCurrentArmor(std::max(amount, 0), false); // a loss takes only what is above the new maximum
}

void PlayerData::isAttacked(int damage)
{
    m_hurtInRoom = true;
    // The split is fixed before any gain below. Damage of 120 against 50 armour puts 50 on the
    // armour and 70 on HP, even if the hit also raises the armour.
    const int onArmor = std::min(damage, getCurrentArmor());
    if (onArmor > 0) {
        addArmorCountOnArmorLose(int(runValue(PDTypeArmorLoseGain)));
        subCurrentArmor(onArmor);
    }
    if (damage > onArmor) {
        // The gain comes before the loss, so it helps against this very hit: 30 HP, a gain of 10
        // and a loss of 38 leave 2, where the other order would reach 0 first.
        addHPCountOnHPLose(int(runValue(PDTypeHPLoseGain)));
        subCurrentHP(damage - onArmor);
    }
}

void PlayerData::addHPCountOnHPLose(int amount)
{
    // A gain of 0, as at the cap, skips the whole block.
    if (const int gain = gatherUpToCap(amount, PDTypeHPLoseGained, PDTypeHPLoseGainMax)) {
        addHPCountValue(gain, false);
        // Stores the total gathered so far, not this one gain, because a resume restores it in one
        // step.
        current::statistics().setLunaPlusCount(int(runValue(PDTypeHPLoseGained)));
    }
}

void PlayerData::addArmorCountOnArmorLose(int amount)
{
    if (const int gain = gatherUpToCap(amount, PDTypeArmorLoseGained, PDTypeArmorLoseGainMax)) {
        // Goes to the run's armour, so the growth lasts beyond this room.
        addBaseArmorCountValue(gain, false);
        current::statistics().setAilunArmorPlusCount(int(runValue(PDTypeArmorLoseGained)));
    }
}

// Sends the saved total through the normal gain, so it counts against the cap: 40 saved under a
// cap of 100 leaves room for 60 more. The cap must already be in the store, or nothing is
// restored, and a second call would add again.
void PlayerData::recoverLunaHPCount() { addHPCountOnHPLose(current::statistics().getLunaPlusCount()); }

void PlayerData::recoverAilunArmorCount() { addArmorCountOnArmorLose(current::statistics().getAilunArmorPlusCount()); }

bool PlayerData::canGetCoins() const
{
    return !NegativeArtifactSystem::getInstance()->getPlayerData()->getPlayerCanNotGetCoinForever() &&
           runValue(PDTypeNoMoreCoin) == 0;
}

void PlayerData::addCoin(int amount)
{
    // Refused coins are left out of the collected total too.
    if (!canGetCoins())
        return;
    m_coins += amount;
    current::statistics().addTotalCoinCollectCount(amount);
}

void PlayerData::subCoin(int amount)
{
    m_coins -= amount;
    expect(m_coins >= 0);
}

void PlayerData::upgrade()
{
    // At the mode's number of slots the call changes nothing.
    if (m_level < GameModeFeatureMgr::getBagSlotCount())
        ++m_level;
}

int PlayerData::getPosIndex(bool inBag, int slot) const
{
    // A slot is not a place in the list: once slot 0 of the slots 0, 1 and 2 is removed, slot 2 is
    // at place 1.
    const HeldSkills& skills = getSkillInfos(inBag);
    const auto found = std::ranges::find(skills, slot, [](const HoldingSkillInfo* skill) { return skill->slot; });
    return found == skills.end() ? -1 : int(found - skills.begin());
}

HoldingSkillInfo* PlayerData::getSkillInfo(bool inBag, int slot) const
{
    const int index = getPosIndex(inBag, slot);
    return index < 0 ? nullptr : getSkillInfos(inBag)[index].get();
}

int PlayerData::getFirstEmptyPos(bool inBag) const
{
    // The side list counts as having no slots, so its answer is -1.
    const int slots = inBag ? GameModeFeatureMgr::getBagSlotCount() : 0;
    for (int slot = 0; slot < slots; ++slot)
        if (isEnemyPos(inBag, slot))
            return slot;
    return -1;
}

HoldingSkillInfo* PlayerData::pushSkill(bool inBag, SkillType type, int rank, int slot)
{
    // The list owns the new skill, and the caller gets a plain pointer. Nobody checks whether the
    // slot is taken; with two skills in one slot, a lookup finds the one pushed first.
    return (inBag ? m_bag : m_sideList).emplace_back(make<HoldingSkillInfo>(type, rank, slot, inBag));
}

HoldingSkillInfo* PlayerData::insertSkill(SkillType type, int rank)
{
    // The level limits how many skills fit, and the lowest empty slot is used. With fewer skills
    // than unlocked slots, that slot is an unlocked one.
    return hasEmptyPos(true) ? pushSkill(true, type, rank, getFirstEmptyPos(true)) : nullptr;
}

void PlayerData::removeSkill(HoldingSkillInfo* skill)
{
    skill->keepThisFrame(); // the caller may still look at it
    // The skill's own flag picks the list, so it must still match the list that holds the skill,
    // or nothing is removed.
    std::erase(skill->inBag ? m_bag : m_sideList, skill);
}

void PlayerData::pushBuffSkill(SkillType type, int rank)
{
    // Only a testing game turns down a buff skill that the bag already holds; elsewhere both
    // count.
    if (!CommonData::getInstance()->isTestingGame() || !isSkillTypeInBag(type))
        m_buffSkills.emplace_back(make<SkillInfo>(type, rank));
}

void PlayerData::pushArtifactSkill(SkillType type)
{
    m_artifactSkills.emplace_back(make<SkillInfo>(type, artifactSkillRank));
}

HoldingSkillInfo* PlayerData::getBagSkillInfo(SkillType type) const
{
    const auto found = std::ranges::find(m_bag, type, [](const HoldingSkillInfo* skill) { return skill->type; });
    return found == m_bag.end() ? nullptr : found->get();
}

int PlayerData::getSkillTypeDrawNumber(SkillType type) const
{
    // Rank 1 in the bag and rank 2 in the side list make 3.
    int ranks = 0;
    for (const HoldingSkillInfo* skill : getHoldingSkillInfos())
        if (skill->type == type)
            ranks += skill->rank;
    return ranks;
}

std::vector<SkillType> PlayerData::getBagSkillTypes() const
{
    // One entry for each skill, so a type held twice appears twice.
    std::vector<SkillType> types;
    for (const HoldingSkillInfo* skill : m_bag)
        types.push_back(skill->type);
    return types;
}

std::vector<SkillType> PlayerData::getBagSkillTypesWithRank(int rank) const
{
    std::vector<SkillType> types;
    // Takes this exact rank, while getBagSkillInfos takes every rank up to its limit.
    for (const HoldingSkillInfo* skill : m_bag)
        if (skill->rank == rank)
            types.push_back(skill->type);
    return types;
}

std::vector<HoldingSkillInfo*> PlayerData::getBagSkillInfos(int maxRank) const
{
    // The vector is a copy of the pointers, so a caller may remove skills from the bag while
    // walking it. The bag still owns them.
    std::vector<HoldingSkillInfo*> skills;
    for (HoldingSkillInfo* skill : m_bag)
        if (skill->rank <= maxRank)
            skills.push_back(skill);
    return skills;
}

std::vector<HoldingSkillInfo*> PlayerData::getHoldingSkillInfos() const
{
    std::vector<HoldingSkillInfo*> skills(m_bag.begin(), m_bag.end());
    skills.insert(skills.end(), m_sideList.begin(), m_sideList.end());
    return skills;
}

std::vector<SkillInfo*> PlayerData::getGameSkillInfos() const
{
    // The side list is left out, since its skills are not in play.
    std::vector<SkillInfo*> skills(m_bag.begin(), m_bag.end());
    skills.insert(skills.end(), m_buffSkills.begin(), m_buffSkills.end());
    skills.insert(skills.end(), m_artifactSkills.begin(), m_artifactSkills.end());
    return skills;
}

float PlayerData::getPlayerMoveVelocity() const { return 580 * roomValue(PDTypeMoveSpeed); }

float PlayerData::getRotationBallCircleCycle(bool withSpeed) const
{
    // A speed of 0 or less counts as 1, which prevents a division by zero.
    const auto speed = [](PDType type) { return roomValue(type) > 0 ? roomValue(type) : 1; };
    // With a circle speed of 2 and a ball speed of 1.5, an orbit takes 1.5 / 2 / 1.5 = 0.5
    // seconds, or 0.75 without the ball speed.
    return 1.5f / speed(PDTypeRotationCircleSpeed) / (withSpeed ? speed(PDTypeRotationBallSpeed) : 1);
}

float PlayerData::getAttBulletMoveVelocity() const
{
    // The room's shooting factor slows or speeds these bullets as well: 0.5 with a missile speed
    // of 1.2 gives 720.
    return m_barrage.getTempShootSpeed() * 1200 * roomValue(PDTypeMissileSpeed);
}

float PlayerData::getAttBulletFollowTime() const { return roomValue(PDTypeMissileFollowTime); }
