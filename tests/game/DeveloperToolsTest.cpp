/*
 * Checks the tools that prepare data and code for the game: Base64, encoding of table files, lists
 * of combinations and permutations, boss groups, sound lists and drafts of enum code. Most tests
 * write small input files into the stage's folder, run one tool and read its output file or return
 * value.
 */
#include "Classes/Service/Tables/CommonGuankiaID.h"
#include "Classes/Util/Developer/Combinatorics.h"
#include "Classes/Util/Developer/FileDataCreator.h"
#include "Classes/Util/Developer/FileEncryption.h"
#include "Classes/Util/Developer/TextFormater.h"
#include "Classes/Util/Developer/qzbase64.h"
#include "engine/data/Files.h"
#include "tests/support/GameStage.h"
#include <gmock/gmock.h>
#include <set>

using testing::ElementsAre;
using testing::HasSubstr;

TEST(DeveloperTools, Base64GivesAnyBytesBack)
{
    std::string bytes;
    // The byte is added after each round, so the string holds i bytes during round i. As 7 is odd,
    // the steps run through all 256 byte values.
    for (int i = 0; i < 300; bytes += char(i++ * 7)) {
        const std::string text = qzbase64::encode(bytes);
        ASSERT_EQ(text.size(), qzbase64::encoded_size(bytes.size()));
        // One byte left over needs two padding signs, two need one, and a multiple of three needs
        // none.
        ASSERT_EQ(std::ranges::count(text, '='), (3 - i % 3) % 3);
        // The line break often falls inside a group of four signs, and decoding has to skip it
        // there too.
        ASSERT_EQ(qzbase64::decode(text.substr(0, i / 2) + "\r\n" + text.substr(i / 2)), bytes);
    }
}

TEST(DeveloperTools, EncodesTheTablesOfAFolder)
{
    GameStage test;
    test.writeFile("xml/a.txt", "words");
    test.writeFile("xml/readme.md", "no");
    FileEncryption::encryptXMLFiles();
    EXPECT_EQ(files::readText("xml_encrytion/xml/a.txt"), qzbase64::encode("words"));
    EXPECT_FALSE(files::exists("xml_encrytion/xml/readme.md"));
}

TEST(DeveloperTools, ListsChoicesAndOrders)
{
    EXPECT_THAT(CPermUtil::Secret("abcd", 2), ElementsAre("ab", "ac", "ad", "bc", "bd", "cd"));
    // There is one way to choose nothing, but none to choose five out of four.
    EXPECT_THAT(CPermUtil::Secret("abcd", 0), ElementsAre(""));
    EXPECT_THAT(CPermUtil::Secret("abcd", 5), ElementsAre());
    EXPECT_THAT(ApermUtil::Secret("abc", 2), ElementsAre("ab", "ba", "ac", "ca", "bc", "cb"));
    // The order is part of the check. It is not alphabetical at the end, where cba comes before
    // cab.
    EXPECT_THAT(ApermUtil::Secret("abc", 3), ElementsAre("abc", "acb", "bac", "bca", "cba", "cab"));
}

TEST(DeveloperTools, EveryBossOfADailyGroupHasAScene)
{
    GameStage test;
    // Sets drop duplicates and order, so the final count is that of different line-ups.
    std::set<std::set<int>> groups;
    for (const auto& group : FileDataCreator::createDayChallengeGuankiaData()) {
        std::set<int> ids, scenes;
        for (const FileDataCreator::Boss& boss : group) {
            ids.insert(boss.enemyId);
            scenes.insert(boss.scene);
            // Scenes are numbered from 1, the table from 0. A boss must either own its scene or be
            // one of the common bosses, which fit anywhere.
            const int sceneOwner = CommonGuankiaID::s_sceneBossEnemyIDs.at(boss.scene - 1);
            EXPECT_TRUE(boss.enemyId == sceneOwner ||
                        std::ranges::count(CommonGuankiaID::s_commonBossEnemyIDs, boss.enemyId));
        }
        EXPECT_EQ(scenes.size(), 4u);
        groups.insert(ids);
    }
    EXPECT_EQ(groups.size(), 210u);
}

TEST(DeveloperTools, ListsSoundsInAllFolders)
{
    GameStage test;
    for (const char* name : {"s/a.mp3", "s/readme.txt", "s/sub/b.mp3"})
        test.writeFile(name, "");
    std::string list;
    getDirectoryFiles(list, files::writableFolder() + "s");
    // Subfolders are searched too, but names come without their folder, and each is followed by a
    // comma, even the last.
    EXPECT_EQ(list, R"("a.mp3","b.mp3",)");
}

TEST(DeveloperTools, DraftsCodeOrSaysWhyNot)
{
    GameStage test;
    // The pinyin names stand one to a line and the Chinese ones are parted by spaces; they are
    // paired by position. A name's words are joined and only its first letter becomes a capital.
    test.writeFile("skill_py.txt", "long po zhan\nhuo qiu\n");
    test.writeFile("skill_cn.txt", "龙破斩 火球");
    test.writeFile("artifact_py.txt", "a\nb\n");
    test.writeFile("artifact_cn.txt", "甲");

    EXPECT_TRUE(TextFormater::runSkillType());
    const std::string draft = files::readText("skill_result.txt");
    EXPECT_THAT(draft, testing::StartsWith("SkillTypeLongpozhan,\nSkillTypeHuoqiu,\n\n\n"));
    EXPECT_THAT(draft, HasSubstr("_dicSkillTypes[\"火球\"] = SkillTypeHuoqiu;"));

    // With unequal numbers of names the pairs would be wrong, so nothing is written and the log
    // gives both counts.
    EXPECT_FALSE(TextFormater::runArtifactType());
    EXPECT_FALSE(files::exists("artifact_result.txt"));
    EXPECT_THAT(test.log(), HasSubstr("2 pinyin names, 1 Chinese"));
}
