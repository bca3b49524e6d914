#pragma once
#include "Classes/Platform/ADTypes.h"
#include <set>
#include <string>
#include <vector>

// Draws the order in which PlatformADController tries the advertising networks for one video. The weights
// come from an online value such as "admob:10_corvane:5". In a publisher's edition nothing is drawn: the
// Java side chooses.
class ADProportionHelper : public Object {
public:
    static ADProportionHelper* getInstance() { return service<ADProportionHelper>(); }

    std::vector<ADPlatformType> createADPlatformPriorityArray(ADPositionType position); // never empty
    void checkInitADPlatformTypes();                                                    // reads the weights, once
    bool isADPlatformTypeActive(ADPlatformType type) const { return m_active.contains(type); }

private:
    bool m_initialised = false;
    std::string m_commonProportion;
    std::string m_shortProportion; // for the offers that come often
    std::set<ADPlatformType> m_active;
};

std::string getADProportionDefault();
ADPlatformType getADPlatformType(std::string_view name);
bool isHighFrequencyAD(ADPositionType position);
std::vector<ADPlatformType> createADPlatformPriorityArrayWithProportion(const std::string& proportion);
void createTestFunc(); // for developers: logs a draw from each of some odd proportions
