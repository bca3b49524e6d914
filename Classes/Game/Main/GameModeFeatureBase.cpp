/*
 * Holds the growth factors by which a mode bends the enemies' multiples. setEnemyHPAndHurtMultiple
 * reads them from the online values, and the two adjust methods apply them to what the mode has
 * worked out for a room. A mode that does not call the setter keeps factors of 1.
 */
#include "Classes/Game/Main/GameModeFeatureBase.h"
#include "Classes/Game/Main/DifficultyHelper.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Util/LogUtil.h"
#include <cmath>

namespace {

constexpr float mostGrowth = 1.5f;
constexpr float firstRunHPGrowth = 0.7f;
constexpr float firstRunHurtGrowth = 0.5f;

// Only what lies above 1 is scaled.
float scaleGrowth(const char* what, float multiple, float firstRunGrowth, float laterGrowth)
{
    // The flag is asked at each call; in the first run the fixed factor replaces the online one.
    const float growth = LocalDataSer::getInstance()->getValue(LocalDataType::firstRun) ? firstRunGrowth : laterGrowth;
    // A multiple of 3 becomes 2.4 with a growth of 0.7 and 4 with 1.5, while 1 stays 1 whatever
    // the growth.
    const float scaled = std::fma(multiple - 1, growth, 1.f);
    LogUtil::log("gk_progress %s: origin:%.2f adjust:%.2f multiple:%.2f", what, multiple, scaled, growth);
    return scaled;
}

} // namespace

GameModeFeatureBase::GameModeFeatureBase(Names names, std::vector<int> gradeScores, PlayerBagInfo bag)
    : m_names(names), m_gradeScores(std::move(gradeScores)), m_bag(std::move(bag))
{
}

void GameModeFeatureBase::setEnemyHPAndHurtMultiple(const std::string& hpKey, const std::string& hurtKey)
{
    m_hpGrowth = getOnlineMultiple(hpKey, mostGrowth);
    m_hurtGrowth = getOnlineMultiple(hurtKey, mostGrowth);
    LogUtil::log("setEnemyHPAndHurtMultiple key:%s baseEnemyHPMultiple:%.2f", hpKey.c_str(), m_hpGrowth);
    LogUtil::log("setEnemyHPAndHurtMultiple key:%s baseEnemyHurtMultiple:%.2f", hurtKey.c_str(), m_hurtGrowth);
}

float GameModeFeatureBase::adjustEnemyHPMultiple(float multiple) const
{
    return scaleGrowth("adjustEnemyHPMultiple", multiple, firstRunHPGrowth, m_hpGrowth);
}

float GameModeFeatureBase::adjustEnemyHurtMultiple(float multiple) const
{
    return scaleGrowth("adjustEnemyHurtMultiple", multiple, firstRunHurtGrowth, m_hurtGrowth);
}
