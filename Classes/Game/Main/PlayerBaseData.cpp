/*
 * Fills the shared value store with what a run begins with, and gives whole-number access to HP
 * and armour in it. The reset first writes fixed start values, then replaces a few of them by mode
 * and saved record, and only then adds the cloak, the gemstones and a resumed run's HP bonus. That
 * order matters, because a set wipes out earlier adds. The small functions below it choose between
 * the run's values and the room's, and PlayerData builds its rules on them.
 */
#include "Classes/Game/Main/PlayerBaseData.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"

namespace {

// Each pair is set, not added, so it replaces whatever the store held for that type. A type that
// is not listed here gets no start value from this table.
constexpr std::pair<PDType, float> startValues[] = {
    {PDTypeBaseHPCount, 400},         {PDTypeArmorCount, 300},     {PDTypeMoveSpeed, 1},
    {PDTypePoisonLayerMax, 1080},     {PDTypeFireHurtTimes, 3},    {PDTypePoisonInterval, 1},
    {PDTypeSureCritInterval, 100000}, {PDTypeRotationBallSize, 1}, {PDTypeRotationCircleSpeed, 1},
    {PDTypeRotationBallSpeed, 1},     {PDTypeSkipSkillCoin, 9},    {PDTypeFullHPPassReward, 1},
    {PDTypeSkillRefreshOpen, 1},      {PDTypeMissileSpeed, 1},     {PDTypeMissileFollowTime, 0.6f},
    {PDTypeSkillTimeDivisor, 1},      {PDTypePoisonHurtTimes, 1},  {PDTypeDropHPChance, 0.05f},
    {PDTypeLightningDistance, 500},   {PDTypeMissileFrequency, 1}, {PDTypeElfHurtFrequency, 1},
    {PDTypeElfCritChance, 0.1f},      {PDTypeElfCritTime, 2},
};
// Ten times the 1080 of the table above.
constexpr float endlessPoisonLayerMax = 10800;

// What a cloak adds to one value, from which of its lines. The cloaks of the elements are not listed.
struct CloakBonus {
    // Compared as a whole with the cloak's tag. One tag may stand in several entries, one for each
    // value it raises.
    std::string_view tag;
    PDType value;
    int line = 0;
    // True takes the line as a ratio, false as a whole number.
    bool percent = false;
};
constexpr CloakBonus cloakBonuses[] = {
    {"xmas", PDTypePoisonHurtUp, 0, true},
    {"xmas", PDTypeFireHurtUp, 0, true},
    {"xmas", PDTypeIceHurtUp, 0, true},
    {"xmas", PDTypeThunderHurtUp, 0, true},
    {"xmas", PDTypeDarkHurtUp, 0, true},
    {"armor", PDTypeArmorCount},
    {"hp", PDTypeBaseHPCount},
    {"armor_hp", PDTypeArmorCount},
    {"armor_hp", PDTypeBaseHPCount},
    {"attack", PDTypeAttack},
    {"money", PDTypeSkinDiamondUp, 0, true},
    {"atk__arm__hp__", PDTypeAttack, 0},
    {"atk__arm__hp__", PDTypeArmorCount, 1},
    {"atk__arm__hp__", PDTypeBaseHPCount, 2},
    {"atk___arm_hp_", PDTypeAttack, 0},
    {"atk___arm_hp_", PDTypeArmorCount, 1},
    {"atk___arm_hp_", PDTypeBaseHPCount, 2},
    {"atk_arm___hp_", PDTypeAttack, 0},
    {"atk_arm___hp_", PDTypeArmorCount, 1},
    {"atk_arm___hp_", PDTypeBaseHPCount, 2},
};

PlayerDataRe* values() { return PlayerDataRe::getInstance(); }

} // namespace

void PlayerBaseData::resetDataOnNewGame()
{
    const CommonData* game = CommonData::getInstance();
    GameProgressDataManager* savedRun = GameRoot::getInstance()->getGameProgressDataManager();

    for (const auto& [type, value] : startValues)
        values()->setBasePDTypeValue(type, value);
    // Has to follow the loop, which would otherwise put 1080 back.
    if (game->isEndlessMode())
        values()->setBasePDTypeValue(PDTypePoisonLayerMax, endlessPoisonLayerMax);
    // Replaces the 1 from the table in these two cases.
    if (game->isChallengeGame() || LocalDataSer::getInstance()->getValue(LocalDataType::firstRun))
        values()->setBasePDTypeValue(PDTypeSkillRefreshOpen, 0);
    // Taken from the record and not from a constant, so a resumed run does not get used revives
    // back.
    values()->setBasePDTypeValue(PDTypeReliveTimes, float(savedRun->getGameProgressData().revivesLeft));

    // From here on values are added to the start values, so no set of the same types may follow.
    setDataFromCurrentPlayerSkin();
    setDataFromGemstone();
    // Raises only the maximum. With 400 from the table and a recorded bonus of 60 it becomes 460;
    // PlayerData sets the current HP afterwards.
    if (game->getRecoverGuankia())
        _addBaseHPCount(current::statistics().getBarBaseHpUpValue());
}

// Adds to what is in the store, so a second call without a reset counts the cloak twice. Without a
// cloak nothing changes.
void PlayerBaseData::setDataFromCurrentPlayerSkin()
{
    const PlayerSkinInfo* cloak = CommonData::getInstance()->getCurrentPlayerSkinInfo();
    if (!cloak)
        return;
    const StrategyType element =
        ResConfigSer::getStrategyTypeWithAttribute(ResConfigSer::getSkillAttributeByName(cloak->getTag()));
    if (element != StrategyType::general)
        values()->addBaseStrategyHurtUpRatio(element, cloak->getCurrentValueRatio(0));
    // Runs through the whole table without stopping at a match, since one tag can have several
    // entries.
    for (const CloakBonus& bonus : cloakBonuses)
        if (bonus.tag == cloak->getTag())
            values()->addBasePDTypeValue(bonus.value, bonus.percent ? cloak->getCurrentValueRatio(bonus.line)
                                                                    : float(cloak->getCurrentValue(bonus.line)));
}

// Also adds, so it must run once for each reset.
void PlayerBaseData::setDataFromGemstone()
{
    values()->addBaseDicPDTypeValue(GemstoneSystem::getInstance()->getPlayerData());
}

int PlayerBaseData::getBaseHPCount() { return _getBaseHPCount(); }
int PlayerBaseData::getCurrentHPCount() { return _getCurrentHPCount(); }
int PlayerBaseData::getBaseArmorCount() { return _getBaseArmorCount(); }

// The store works with floats, and the conversion cuts a fraction off towards zero.
int _getBaseHPCount() { return int(values()->getBasePDTypeValue(PDTypeBaseHPCount)); }
void _setBaseHPCount(int count) { values()->setBasePDTypeValue(PDTypeBaseHPCount, float(count)); }
int _addBaseHPCount(int count) { return int(values()->addBasePDTypeValue(PDTypeBaseHPCount, float(count))); }

// Current HP lies among the run's values and so carries over between rooms, unlike current armour,
// which lies among the room's.
int _getCurrentHPCount() { return int(values()->getBasePDTypeValue(PDTypeCurrentHPCount)); }
void _setCurrentHPCount(int count) { values()->setBasePDTypeValue(PDTypeCurrentHPCount, float(count)); }
int _addCurrentHPCount(int count) { return int(values()->addBasePDTypeValue(PDTypeCurrentHPCount, float(count))); }

int _getBaseArmorCount() { return int(values()->getBasePDTypeValue(PDTypeArmorCount)); }
// Changes the run's armour alone. The room's maximum is a separate number under the same type, so
// a gain that should count at once must be added to both.
int _addBaseArmorCount(int count) { return int(values()->addBasePDTypeValue(PDTypeArmorCount, float(count))); }

int _getFullArmorCount() { return int(values()->getProgressPDTypeValue(PDTypeArmorCount)); }
void _setFullArmorCount(int count) { values()->setProgressPDTypeValue(PDTypeArmorCount, float(count)); }
int _addFullArmorCount(int count) { return int(values()->addProgressPDTypeValue(PDTypeArmorCount, float(count))); }

int _getCurrentArmorCount() { return int(values()->getProgressPDTypeValue(PDTypeCurrentArmorCount)); }
void _setCurrentArmorCount(int count) { values()->setProgressPDTypeValue(PDTypeCurrentArmorCount, float(count)); }
// Can go above the full armour or below 0, so callers have to limit the amount.
int _addCurrentArmorCount(int count)
{
    return int(values()->addProgressPDTypeValue(PDTypeCurrentArmorCount, float(count)));
}
