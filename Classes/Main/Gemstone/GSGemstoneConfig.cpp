/*
 * Turns a table row into a gemstone and converts its values by rank into the bonus for a run.
 */
#include "Classes/Main/Gemstone/GSGemstoneConfig.h"
#include "Classes/Service/Tables/Table.h"

GSGemstoneConfig::GSGemstoneConfig(const TableRow& row)
{
    id = row.integer("id");
    name = row.translated("name");
    image = row.text("image");
    values = row.integers("value", "|", s_fullRank);

    pdType = PDType(row.integer("pd_type"));
    // With PDTypeNone the gemstone keeps its hole but adds nothing to a run.
    if (!isRatio() && pdType != PDTypeBaseHPCount && pdType != PDTypeArmorCount && pdType != PDTypeAttack) {
        row.report("pd_type", "no gemstone may raise value %d", pdType);
        pdType = PDTypeNone;
    }
}

bool GSGemstoneConfig::isRatio() const
{
    // The range relies on the order of the PDType values.
    return pdType == PDTypeMissileHurtUp || (pdType >= PDTypeArmorHurtUp && pdType <= PDTypeElfHurtUp);
}

int GSGemstoneConfig::getValue(int rank) const { return getVecValue(values, rank - 1); }

// A percent value of 15 becomes 0.15, while 15 points stay 15.
float GSGemstoneConfig::getBonus(int rank) const { return float(getValue(rank)) / (isRatio() ? 100.0f : 1.0f); }
