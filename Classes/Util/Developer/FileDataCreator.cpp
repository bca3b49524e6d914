/*
 * Generates groups of four bosses with a scene for each, and writes a list of mp3 names to the
 * log. Every combination of four is formed as letters by CPermUtil and translated back into enemy
 * ids. The groups and the bosses within them are shuffled before createDayChallengeGuankiaData
 * hands out the scenes.
 */
#include "Classes/Util/Developer/FileDataCreator.h"
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "Classes/Util/Developer/Combinatorics.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzFileUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr int bossesInGroup = 4;
constexpr const auto& sceneBosses = CommonGuankiaID::s_sceneBossEnemyIDs;

std::vector<std::vector<int>> createAllGuankiaIds()
{
    const auto& commonBosses = CommonGuankiaID::s_commonBossEnemyIDs;
    std::vector<int> ids(commonBosses.begin(), commonBosses.end());
    ids.insert(ids.end(), sceneBosses.begin(), sceneBosses.end());

    // CPermUtil chooses among bytes, so a letter stands for each id: 'a' is ids[0], 'c' is ids[2].
    std::string letters;
    for (std::size_t i = 0; i < ids.size(); ++i)
        letters += char('a' + i);
    std::vector<std::string> choices = CPermUtil::Secret(letters, bossesInGroup);
    RandUtil::shuffle(choices);

    std::vector<std::vector<int>> groups;
    for (const std::string& choice : choices) {
        std::vector<int>& group = groups.emplace_back();
        for (const char letter : choice)
            group.push_back(ids[letter - 'a']);
        RandUtil::shuffle(group);
    }
    return groups;
}

// Scenes count from 1, so the third scene boss gets 3. 0 marks a boss without a scene of its own.
int ownSceneOf(int enemyId)
{
    const auto boss = std::ranges::find(sceneBosses, enemyId);
    return boss != sceneBosses.end() ? int(boss - sceneBosses.begin()) + 1 : 0;
}

} // namespace

std::vector<std::vector<FileDataCreator::Boss>> FileDataCreator::createDayChallengeGuankiaData()
{
    std::vector<std::vector<Boss>> groups;
    for (const std::vector<int>& ids : createAllGuankiaIds()) {
        std::vector<Boss>& group = groups.emplace_back();
        for (const int id : ids)
            group.push_back({id, ownSceneOf(id)});
        // The bosses' own scenes are all entered before this loop, so that the random ones can
        // avoid them. Four scenes are enough for it to end, as the other three bosses hold three
        // at most.
        for (Boss& boss : group) {
            while (boss.scene == 0) {
                const int scene = RandUtil::randInt(1, int(sceneBosses.size()));
                if (std::ranges::count(group, scene, &Boss::scene) == 0)
                    boss.scene = scene;
            }
        }
    }
    return groups;
}

void FileDataCreator::createAudioFiles()
{
    std::string list;
    getDirectoryFiles(list, QzFileUtil::getFileDirectory("生产小怪.mp3"));
    LogUtil::logSpec("%s", list.c_str());
}

void getDirectoryFiles(std::string& output, const std::string& folder)
{
    LogUtil::log("directory:%s", folder.c_str());
    // A name without a dot is taken for a folder and searched too; other names without ".mp3" are
    // passed over. Each hit is added in quotes with a comma after it, the last one included.
    for (const std::string& name : QzFileUtil::getDirectoryFiles(folder, true)) {
        if (QzStringUtil::isSubStrExisted(name, ".mp3"))
            output += '"' + name + "\",";
        else if (!QzStringUtil::isSubStrExisted(name, "."))
            getDirectoryFiles(output, folder + "/" + name);
    }
}
