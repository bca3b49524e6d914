#pragma once
#include "Classes/Game/Main/PDType.h"
#include "Classes/Service/Types/StrategyType.h"
#include "engine/core/Object.h"
#include <array>
#include <map>

// Everything that a run has done to the mage, as numbered floats that start at 0. Artifacts, the cloak and gemstones
// write the base values, which last for the run. Each room starts its progress values as a copy of them, so what
// combos and skills add there ends with the room.
class PlayerDataRe : public Object {
public:
    static PlayerDataRe* getInstance() { return service<PlayerDataRe>(); }

    float getBasePDTypeValue(PDType type) const { return m_base[placeOf(type)]; }
    void setBasePDTypeValue(PDType type, float value) { m_base[placeOf(type)] = value; }
    float addBasePDTypeValue(PDType type, float amount) { return m_base[placeOf(type)] += amount; }
    void addBaseDicPDTypeValue(const std::map<PDType, float>& amounts);

    float getProgressPDTypeValue(PDType type) const { return placeOf(type) ? m_progress[type] : 0; }
    void setProgressPDTypeValue(PDType type, float value) { m_progress[placeOf(type)] = value; }
    float addProgressPDTypeValue(PDType type, float amount) { return m_progress[placeOf(type)] += amount; }

    // A group without a damage ratio takes nothing and reads 0.
    void addBaseStrategyHurtUpRatio(StrategyType strategy, float amount);
    void addProgressStrategyHurtUpRatio(StrategyType strategy, float amount);
    float getProgressStrategyHurtUpRatio(StrategyType strategy) const;

    void resetDataOnNewGame() { m_base = {}; }
    void resetDataOnNewGuankia() { m_progress = m_base; }

private:
    static int placeOf(PDType type) { return type > PDTypeNone && type < pdTypeCount ? type : PDTypeNone; }

    std::array<float, pdTypeCount> m_base{};
    std::array<float, pdTypeCount> m_progress{};
};

// For readers.
inline float runValue(PDType type) { return PlayerDataRe::getInstance()->getBasePDTypeValue(type); }
inline float roomValue(PDType type) { return PlayerDataRe::getInstance()->getProgressPDTypeValue(type); }

PDType convertStrategyTypeToPDType(StrategyType strategy); // its damage ratio, or PDTypeNone
