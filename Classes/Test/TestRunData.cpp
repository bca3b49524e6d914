/*
 * Keeps the skills, artifacts and rooms chosen for a test run, each as one line of space-separated
 * numbers in LocalDataSer. The constructors read the lines back, and each setter replaces its
 * whole choice and writes it at once. dealNextGuankiaData then uses the room list to turn one
 * room's data into the next.
 */
#include "Classes/Test/TestRunData.h"
#include "Classes/Game/Main/PlayerGuankiaData.h"
#include "Classes/Game/Main/SkillInfo.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/GuankiaInfo.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>

namespace {

constexpr std::string_view skillsKey = "test_run_skills"; // type and rank in turn
constexpr std::string_view artifactsKey = "test_run_artifacts";
constexpr std::string_view roomsKey = "test_run_rooms";

std::vector<int> loadNumbers(std::string_view key)
{
    return QzStringUtil::cutStringToVectorInt(LocalDataSer::getInstance()->getStringValue(key), " ");
}

void saveNumbers(std::string_view key, const std::vector<int>& numbers)
{
    std::string text;
    for (const int number : numbers)
        text += std::to_string(number) + ' ';
    LocalDataSer::getInstance()->setStringValue(key, text);
}

} // namespace

// What the tables have lost since it was chosen is left out, here and among the artifacts.
TestSkillData::TestSkillData()
{
    const std::vector<int> numbers = loadNumbers(skillsKey);
    // Numbers are taken in pairs, and i + 1 drops a lone last one: "3 2 7" gives at most one
    // skill, type 3 at rank 2. A stored rank outside 1 to s_topRank is pulled to the nearer end.
    for (std::size_t i = 0; i + 1 < numbers.size() && m_skills.size() < s_bagSize; i += 2)
        if (ResConfigSer::getInstance()->getSkillConfig(SkillType(numbers[i])))
            m_skills.push_back({SkillType(numbers[i]), std::clamp(numbers[i + 1], 1, SkillInfo::s_topRank)});
}

void TestSkillData::setSkills(std::vector<Skill> skills)
{
    m_skills = std::move(skills);
    std::vector<int> numbers;
    for (const Skill& skill : m_skills)
        numbers.insert(numbers.end(), {int(skill.type), skill.rank});
    saveNumbers(skillsKey, numbers);
}

TestArtifactData::TestArtifactData()
{
    for (const int number : loadNumbers(artifactsKey))
        if (ResConfigSer::getInstance()->getArtifactConfig(ArtifactType(number)))
            m_types.insert(ArtifactType(number));
}

void TestArtifactData::setArtifactTypes(std::set<ArtifactType> types)
{
    m_types = std::move(types);
    std::vector<int> numbers;
    for (const ArtifactType type : m_types)
        numbers.push_back(int(type));
    saveNumbers(artifactsKey, numbers);
}

TestGuankiaData::TestGuankiaData() : m_ids(loadNumbers(roomsKey)) {}

void TestGuankiaData::setGuankiaIDs(std::vector<int> ids)
{
    m_ids = std::move(ids);
    saveNumbers(roomsKey, m_ids);
}

void TestGuankiaData::dealNextGuankiaData(PlayerGuankiaData& room) const
{
    constexpr int lastGuankiaID = 900;
    // A lobby does not use up a place in the list, so one with index 0 leads to the first room and
    // not to the second.
    if (!room.isLobby())
        ++room.index;
    // The remainder makes the list go round: with three rooms, index 4 takes m_ids[1]. Without a
    // list the ids climb by one and stay at 900.
    room.id = m_ids.empty() ? std::min(room.id + 1, lastGuankiaID) : m_ids[room.index % m_ids.size()];
    const GuankiaInfo* level = GuankiaInfoSer::getInstance()->getGuankiaInfo(room.id);
    // An id that the level table does not know still gives a playable setup, a normal room on map
    // 1.
    room.type = level ? level->type : GuankiaType::normal;
    room.mapId = level ? level->mapId : 1;
    room.setNextGuankiaTypes({GuankiaType::normal});
}
