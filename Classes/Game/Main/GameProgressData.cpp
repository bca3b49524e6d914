/*
 * Takes a snapshot of the run being played, stores it as one fixed-size block, and turns such a
 * block back into a GameProgressData. Saving gathers the values from the player, artifact, mission
 * and rank managers; loading reads the block or falls back to a zeroed one. Both paths end in
 * unpack(), which brings values into range, so the record in memory is the same after a save as
 * after a later load.
 */
#include "Classes/Game/Main/GameProgressData.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/MissionSystem/MissionSystem.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "Classes/Game/Main/PlayerRankManager.h"
#include "Classes/Game/Main/SavedRunKey.h"
#include "Classes/Service/StoredRecord.h"
#include <algorithm>

namespace {

// Room for `places` entries, of which `most` are used, and then their count.
template <class Entry, int places, int most = places>
struct StoredList {
    Entry entries[places] = {};
    std::int32_t count = 0;

    void add(const Entry& entry)
    {
        // A full list drops further entries without notice: the 100th artifact is not stored,
        // although its array has 100 places.
        if (count < most)
            entries[count++] = entry;
    }
    // The count may come from the store, so it is clamped before it becomes a pointer offset: -5
    // reads nothing, 500 skills read as 50.
    std::vector<Entry> read() const { return {entries, entries + std::clamp(count, 0, most)}; }
};

struct StoredSkill {
    SkillType type = {};
    std::int32_t rank = 0;
    std::int32_t slot = 0;
    std::uint8_t inBag = 0;
    // Named padding: the fields before it take 13 bytes, and these three make 16, so no byte of
    // the stored block is left indeterminate.
    std::uint8_t fill[3] = {};
};

// Order and sizes are part of the saved data.
struct StoredRun {
    // Embedded whole, so a changed field in PlayerGuankiaData changes the saved layout too.
    PlayerGuankiaData room;
    std::int32_t coins = 0;
    std::int32_t level = 0;
    std::int32_t hp = 0;
    StoredList<StoredSkill, 50> skills;
    StoredList<ArtifactType, 100, 99> artifacts;
    StoredList<std::int32_t, 20> missions;
    std::int32_t beads = 0;
    std::int32_t targetBeads = 0;
    std::int32_t rank = 0;
    std::int32_t revivesLeft = 0;
};
// Stops the build when a field changes the size or brings in hidden padding. A swap of two fields
// of equal size passes unnoticed.
static_assert(sizeof(StoredRun) == 1352 && std::has_unique_object_representations_v<StoredRun>);

StoredRun describeCurrentRun()
{
    const PlayerData* player = current::player();
    StoredRun run;
    run.room = current::record();
    run.coins = player->getCoin();
    run.level = player->getLevel();
    run.hp = _getCurrentHPCount();
    for (const HoldingSkillInfo* skill : player->getHoldingSkillInfos())
        run.skills.add({skill->type, skill->rank, skill->slot, skill->inBag});
    for (const ArtifactType artifact : current::artifacts()->getHoldingArtifactTypes())
        run.artifacts.add(artifact);
    for (const int mission : MissionSystem::getInstance()->getPlayerMission()->getMissionIndexList())
        run.missions.add(mission);
    const PlayerRankManager* ranks = PlayerRankManager::getInstance();
    run.beads = ranks->getCurrentBeadNumber();
    run.targetBeads = ranks->getTargetBeedCount();
    run.rank = ranks->getCurrentRank();
    run.revivesLeft = int(runValue(PDTypeReliveTimes));
    return run;
}

GameProgressData unpack(const StoredRun& run)
{
    GameProgressData record;
    static_cast<PlayerGuankiaData&>(record) = run.room;
    record.nextTypeCount = std::clamp(record.nextTypeCount, 1, 2);
    record.chapter = std::clamp(record.chapter, 1, 10'000); // in an endless run, the lap
    record.coins = std::clamp(run.coins, 0, 1'000'000);
    record.level = std::clamp(run.level, 0, GameModeFeatureMgr::getBagSlotCount());
    // Not clamped, because zero or less is how GameRoot recognises a record that cannot be
    // resumed.
    record.hp = run.hp;
    // The first skill to claim a slot keeps it: of two bag skills in slot 2, the second is
    // dropped.
    for (const StoredSkill& skill : run.skills.read()) // the side list has no slots
        if (skill.inBag && skill.slot >= 0 && skill.slot < GameModeFeatureMgr::getBagSlotCount() &&
            !std::ranges::count(record.skills, skill.slot, &GameProgressData::Skill::slot))
            record.skills.push_back({skill.type, std::clamp(skill.rank, 1, SkillInfo::s_topRank), skill.slot, true});
    record.artifacts = run.artifacts.read();
    record.missions = run.missions.read();
    record.beads = std::clamp(run.beads, 0, PlayerRankManager::s_mostBeads);
    record.targetBeads = std::clamp(run.targetBeads, 1, PlayerRankManager::s_mostBeads);
    record.rank = std::clamp(run.rank, 0, 1'000'000);
    record.revivesLeft = std::clamp(run.revivesLeft, 0, 99); // each came with an artifact
    return record;
}

} // namespace

std::string getGameProgressDataKey() { return savedRunKey("GameProgressDataKey_1_"); }

void GameProgressData::clear()
{
    *this = {};
    // Set after the reset above, which would otherwise put both fields back to 0.
    level = GameModeFeatureMgr::getBagSlotCount();
    targetBeads = 1;
}

void GameProgressData::saveData()
{
    const StoredRun run = describeCurrentRun();
    writeStoredRecord(getGameProgressDataKey(), run);
    *this = unpack(run);
}

// A zeroed block passes through unpack() as well, so even an empty record has chapter 1 and one
// door type, but 0 HP.
void GameProgressData::loadData()
{
    *this = unpack(readStoredRecord<StoredRun>(getGameProgressDataKey()).value_or(StoredRun()));
}
