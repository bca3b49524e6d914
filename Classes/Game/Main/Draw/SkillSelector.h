#pragma once
#include "Classes/Game/Main/SkillInfo.h"
#include <set>
#include <vector>

// The skill cards on offer. Each is a skill that the mage lacks, but one may be a held skill again, to be merged.
// The very first run follows a fixed scheme instead. The skill page and the daily challenge ask for offers here.
class SkillSelector : public Object {
public:
    // Always `count` offers, of the top rank or of rank 1. Those in the kept slots stay.
    void refreshSkillInfos(bool highRank, int count, const std::set<int>& keptSlots = {});
    std::vector<Strong<SkillInfo>> getSkillInfos() const { return m_offers; }
    void releaseSkillInfos() { m_offers.clear(); }

private:
    void createNoviceSkillInfos(int count);

    std::vector<Strong<SkillInfo>> m_offers;
};
