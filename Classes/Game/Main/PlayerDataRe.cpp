/*
 * Adds to the mage's numbered values in two more ways: a whole map of amounts at once, or by
 * strategy. The strategy methods first look up the value that holds the strategy's damage ratio
 * and then use the same adders and getter as other callers, so both ways meet in one place.
 */
#include "Classes/Game/Main/PlayerDataRe.h"

PDType convertStrategyTypeToPDType(StrategyType strategy)
{
    using enum StrategyType;
    static constexpr std::pair<StrategyType, PDType> hurtUps[] = {
        {missile, PDTypeMissileHurtUp}, {magicArrow, PDTypeMagicArrowHurtUp},
        {ring, PDTypeRingHurtUp},       {armor, PDTypeArmorHurtUp},
        {bomb, PDTypeBombHurtUp},       {rune, PDTypeRuneHurtUp},
        {poison, PDTypePoisonHurtUp},   {fire, PDTypeFireHurtUp},
        {ice, PDTypeIceHurtUp},         {thunder, PDTypeThunderHurtUp},
        {dark, PDTypeDarkHurtUp},       {elf, PDTypeElfHurtUp},
    };
    for (const auto& [group, type] : hurtUps)
        if (group == strategy)
            return type;
    // The adders accept this as well. The amount lands in the place of PDTypeNone, which the
    // progress getter answers with 0.
    return PDTypeNone;
}

void PlayerDataRe::addBaseDicPDTypeValue(const std::map<PDType, float>& amounts)
{
    for (const auto& [type, amount] : amounts)
        addBasePDTypeValue(type, amount);
}

void PlayerDataRe::addBaseStrategyHurtUpRatio(StrategyType strategy, float amount)
{
    addBasePDTypeValue(convertStrategyTypeToPDType(strategy), amount);
}

void PlayerDataRe::addProgressStrategyHurtUpRatio(StrategyType strategy, float amount)
{
    addProgressPDTypeValue(convertStrategyTypeToPDType(strategy), amount);
}

float PlayerDataRe::getProgressStrategyHurtUpRatio(StrategyType strategy) const
{
    return getProgressPDTypeValue(convertStrategyTypeToPDType(strategy));
}
