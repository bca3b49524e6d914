/*
 * Turns a text of names and weights into an order of networks by repeated weighted draws. The text
 * is fetched on first use and kept, while the order is drawn afresh for each video. A publisher's
 * edition returns before any of this, so its weights are not read on that path.
 */
#include "Classes/Platform/ADProportionHelper.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/core/Log.h"
#include "engine/core/Value.h"
#include <algorithm>
#include <numeric>

namespace {

constexpr std::pair<std::string_view, ADPlatformType> networkNames[] = {
    {"admob", ADPlatformType::Admob},
    {"corvane", ADPlatformType::Corvane},
    {"tencent", ADPlatformType::Tencent},
    {"baidu", ADPlatformType::Baidu},
    {"admobmedium", ADPlatformType::AdmobMedium},
};

// Draws without putting back. With weights {10, 5}, drawing index 0 leaves {0, 5}, so there is
// another draw; drawing index 1 then leaves a sum of 0 and ends the loop.
std::vector<ADPlatformType> drawOrder(const std::vector<ADPlatformType>& networks, std::vector<int> weights)
{
    std::vector<ADPlatformType> order;
    for (std::size_t draw = 0; draw < networks.size(); ++draw) {
        const int index = KprCommon::getIndexFromVecWeight(weights);
        // A network may be listed twice, and unknown names all become Any; either way it enters
        // the order once, at its first draw.
        if (std::ranges::count(order, networks[index]) == 0)
            order.push_back(networks[index]);
        weights[index] = 0;
        // The test comes after the draw, so even weights that are all 0 yield one network. The sum
        // is taken in 64 bits, since several large weights could overflow an int.
        if (std::accumulate(weights.begin(), weights.end(), std::int64_t{0}) == 0)
            break;
    }
    return order;
}

} // namespace

std::vector<ADPlatformType> ADProportionHelper::createADPlatformPriorityArray(ADPositionType position)
{
    if (GameDefineData::s_currentProoxyVersion != GameDefineData::noPublisher)
        return {ADPlatformType::Any};
    checkInitADPlatformTypes();
    return createADPlatformPriorityArrayWithProportion(isHighFrequencyAD(position) ? m_shortProportion
                                                                                   : m_commonProportion);
}

void ADProportionHelper::checkInitADPlatformTypes()
{
    // The flag is set before the work, so later calls return here and keep the first values.
    if (std::exchange(m_initialised, true))
        return;
    PlatformHelper* platform = PlatformHelper::getInstance();
    const char* key =
        platform->getChannelName() == "qzy" ? "ad_video_proportion_common_qzy" : "ad_video_proportion_common";
    // Both proportions get the same value; the channel decides only which online key is asked for.
    m_commonProportion = m_shortProportion = platform->getOnlineValue(key, getADProportionDefault());

    // Active are the networks that come up in a draw, which need not be all that are listed.
    for (const std::string& proportion : {m_commonProportion, m_shortProportion})
        for (ADPlatformType network : createADPlatformPriorityArrayWithProportion(proportion))
            m_active.insert(network);
    LogUtil::log("initADPlatformTypes_adProportionCommon:%s", m_commonProportion.c_str());
    LogUtil::log("initADPlatformTypes_adProportionShort:%s", m_shortProportion.c_str());
}

std::string getADProportionDefault() { return "tencent:10"; }

ADPlatformType getADPlatformType(std::string_view name)
{
    for (const auto& [known, type] : networkNames)
        if (known == name)
            return type;
    return ADPlatformType::Any;
}

bool isHighFrequencyAD(ADPositionType position)
{
    // The range relies on the order of the enum: it takes in the values 2 to 5.
    return position >= ADPositionType::RefreshSkill && position <= ADPositionType::RefreshArtifactBoss;
}

std::vector<ADPlatformType> createADPlatformPriorityArrayWithProportion(const std::string& proportion)
{
    std::vector<ADPlatformType> networks;
    std::vector<int> weights;
    for (const std::string& item : QzStringUtil::splitString(proportion, "_")) {
        // Items that are not exactly a name and a weight are skipped. "adfdf" thus leaves no
        // network, and the result is Any alone.
        if (const std::vector<std::string> parts = QzStringUtil::splitString(item, ":"); parts.size() == 2) {
            networks.push_back(getADPlatformType(parts[0]));
            weights.push_back(Value(parts[1]).asInt());
        }
    }
    if (networks.empty())
        return {ADPlatformType::Any};

    const std::vector<ADPlatformType> order = drawOrder(networks, std::move(weights));
    std::string numbers;
    for (ADPlatformType network : order)
        numbers += std::to_string(static_cast<int>(network)) + ", ";
    writeLog("##printVector key:%s =>  %s", proportion.c_str(), numbers.c_str());
    return order;
}

void createTestFunc()
{
    for (const char* proportion :
         {"admob:0_corvane:100", "admob:100_corvane:100", "admob:0_corvane:0", "adfdf", "corvane:100", "corvane:100",
          "", "gdt:1", "corvane:-100&sd_", "admob:1000_admob:100", "corvane:100_corvane:100_gdt:100"})
        createADPlatformPriorityArrayWithProportion(proportion);
    writeLog("##==============================");
}
