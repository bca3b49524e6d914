#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Service/ResConfigSer.h"

ExpRankInfo CommonHelper::getExpRankInfo(int experience)
{
    const ResConfigSer* tables = ResConfigSer::getInstance();
    int reached = 0;
    for (int rank = 1; const ExpRankConfig* next = tables->getExpRankConfig(rank); ++rank) {
        if (experience < next->totalScore)
            return {rank - 1, int(float(experience - reached) / float(next->score) * 100)};
        reached = next->totalScore;
    }
    return {tables->getExpRankCount(), 0};
}
