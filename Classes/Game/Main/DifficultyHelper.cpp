/*
 * Reads the growth ratios of endless runs when the service is made, and turns the publisher's text
 * into a usable factor for them and for the game modes.
 */
#include "Classes/Game/Main/DifficultyHelper.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>
#include <charconv>
#include <cmath>

DifficultyHelper::DifficultyHelper()
    : m_phaseTwo(getOnlineMultiple("endless_hp_ratio_phase_2", 2)),
      m_phaseThree(getOnlineMultiple("endless_hp_ratio_phase_3", 2))
{
    LogUtil::log("_endlessPhaseTwoRatio:%.2f", m_phaseTwo);
    LogUtil::log("_endlessPhaseThreeRatio:%.2f", m_phaseThree);
}

float getOnlineMultiple(const std::string& key, float most)
{
    const std::string text = QzStringUtil::trim(PlatformHelper::getInstance()->getOnlineValue(key, "1.0"));
    float multiple = 1; // stays when the text is no number
    std::from_chars(text.data(), text.data() + text.size(), multiple);
    // The parser also accepts "inf" and "nan", so these become 1 here. With a `most` of 2, "3"
    // gives 2 and "0.1" gives 0.5.
    return std::isfinite(multiple) ? std::clamp(multiple, 0.5f, most) : 1;
}
