/*
 * Finds the analytics names for the position of a rewarded video by searching a fixed table from
 * the front, so the order of its entries is free.
 */
#include "Classes/Common/Analytics/ADPositionInfoMgr.h"

namespace {

using enum ADPositionType;

// The texts are literals, so the pointers in a returned copy stay valid.
constexpr std::pair<ADPositionType, ADPositionInfoMgr::Info> positions[] = {
    {Diamond, {"物品", "获得钻石", "iaa_diamond"}},
    {RefreshSkill, {"道具", "刷新法术", "iaa_skill_stage"}},
    {RefreshArtifactElite, {"道具", "精英关刷新神器", "iaa_artifact_epic"}},
    {RefreshArtifactBar, {"道具", "酒吧刷新神器", "iaa_artifact_bar"}},
    {RefreshArtifactBoss, {"道具", "BOSS关刷新神器", "iaa_artifact_boss"}},
    {RefreshMission, {"道具", "刷新任务", "iaa_mission"}},
    {Revive, {"道具", "关卡复活", "iaa_replay_stage"}},
    {RandomCoin, {"道具", "获得随机金币", "iaa_10coin"}},
    {DayChallengeRefreshSkill, {"道具", "每日挑战刷新法术", "iaa_skill_daily"}},
    {DayChallengeRefreshArtifact, {"道具", "每日挑战刷新神器", "iaa_artifact_daily"}},
    {DayChallengeRevive, {"道具", "每日挑战复活", "iaa_replay_daily"}},
    {DoubleDiamond, {"物品", "结算双倍钻石", "iaa_doublediamond"}},
};

} // namespace

ADPositionInfoMgr::Info ADPositionInfoMgr::getInfo(ADPositionType position)
{
    for (const auto& [known, info] : positions)
        if (known == position)
            return info;
    // A position without an entry does not fail; its events go out under this conspicuous base.
    return {"", "", "iaa_video_???"};
}
