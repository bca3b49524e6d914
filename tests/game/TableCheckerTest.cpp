/*
 * Runs checkTables over a scratch copy of the shipped tables that has been broken on purpose, and
 * checks that its messages name the place and the reason. The faults array drives the main test:
 * appendRow puts a bad row into its table and gives back the line, and from that line the test
 * builds the matcher for the expected message. The rows of all faults are in place before the
 * checker runs, once, so rows of different tables may refer to one another. A second test points
 * the checker at an empty folder and compares its complaints with the list of shipped files.
 */
#include "tools/check_tables/TableChecker.h"
#include "tests/support/Folders.h"
#include "tests/support/ScratchFolder.h"
#include <filesystem>
#include <gmock/gmock.h>

using namespace testing;

namespace {

// A row that is added to a shipped table, and what the checker must say about it.
struct Fault {
    // Name of the table within the scratch folder; it is also the start of the expected message.
    std::string file;
    // Only the attributes. appendRow adds the element name and the closing slash.
    std::string row;
    // The column that the message must quote, which need not be the first one in the row.
    std::string column;
    // A part of the message is enough, so the wording around it may change.
    std::string complaint;
};

// Order matters within one table: the row with loop_id 900002 and a missing sound comes first, so
// that the second 900002 is the duplicate. Across tables it does not: chapters 105 and 106 use
// step 900000, which a later entry adds to enemy_loop_config.xml, so that the complaint is about
// step 8 and loop 2 instead.
const Fault faults[] = {
    {"enemy_config.xml", "monster_id='9000' anim_name='ghost'", "anim_name", "no skeleton ghost"},
    {"enemy_config.xml", "monster_id='9001' particle='red#teal'", "particle", "no picture enemy_particle_teal.png"},
    {"enemy_config.xml", "monster_id='9002' attack_sound='x'", "attack_sound", "no sound 普攻_x.mp3"},
    {"enemy_config.xml", "monster_id='9003'", "monster_id", "no chapter row 90032"},
    {"enemy_config.xml", "monster_id='9004' display_name='鬼'", "display_name", "no row in language.xml for 鬼"},
    {"enemy_config.xml", "monster_id='9005' anim_name='cherry' default_anim='merge'", "default_anim",
     "no animation merge"},
    {"enemy_config.xml", "monster_id='9006' name='sour' anim_name='candy'", "name", "the traits of the family candy"},
    // A drop from the high air, an attack of the boss only, and one that takes an elite's two rings of gears.
    {"enemy_chapter_config.xml", "chapter_id='109' once_loop='9002'", "once_loop", "family cherry cannot do step 9002"},
    {"enemy_chapter_config.xml", "chapter_id='1304' dead_loop='13202'", "dead_loop", "cannot do step 13202"},
    {"enemy_chapter_config.xml", "chapter_id='204' once_loop='2103'", "once_loop", "cannot do step 2103"},
    {"enemy_chapter_config.xml", "chapter_id='104' once_loop='7'", "once_loop", "no step 7"},
    {"enemy_chapter_config.xml", "chapter_id='105' normal_loop03='900000|8(1~2)'", "normal_loop03", "no step 8"},
    {"enemy_chapter_config.xml", "chapter_id='106' normal_loop01='900000' normal_loop_transition='2_600_1_2'",
     "normal_loop_transition", "no loop 2"},
    {"enemy_chapter_config.xml", "chapter_id='824' manual_loop='8205#2001'", "manual_loop", "the move of step 2001"},
    {"enemy_chapter_config.xml", "chapter_id='825' normal_loop02='8001'", "normal_loop02", "the move of step 8001"},
    {"enemy_chapter_config.xml", "chapter_id='107' trigger_on_die='M_7_2'", "trigger_on_die", "no enemy 7"},
    {"enemy_chapter_config.xml", "chapter_id='108' trigger_on_die='B_7'", "trigger_on_die", "no barrage 7"},
    {"enemy_loop_config.xml", "loop_id='900000' action_type='8' barrage_id='7'", "barrage_id", "no barrage 7"},
    {"enemy_loop_config.xml", "loop_id='900001' action_type='24' action_data='7_0_0_0'", "action_data", "no enemy 7"},
    {"enemy_loop_config.xml", "loop_id='900002' sound_file='x.mp3'", "sound_file", "no sound x.mp3"},
    {"enemy_loop_config.xml", "loop_id='900002'", "loop_id", "an earlier row has 900002 too"},
    {"enemy_barrage_config.xml", "barrage_id='900000' bullet_id='999'", "bullet_id", "no bullet 999"},
    {"bullet_config.xml", "bullet_id='900' image_id='2' frames='2'", "frames", "no picture bullet_2_2.png"},
    {"bullet_config.xml", "bullet_id='901' image_id='2' split='1_7'", "split", "no barrage 7"},
    {"bullet_config.xml", "bullet_id='902' image_id='2' frames='2147483647'", "frames", "must lie between"},
    {"artifact_config.xml", "value1='2147483647'", "value1", "must lie between"},
    {"exp_config.xml", "rank='999' score='2147483647'", "score", "must lie between"},
    {"skill_config.xml", "name='火球球'", "name", "no skill is called \"火球球\""},
    {"artifact_config.xml", "desc_name='法术升三' name='artifact_0'", "name", "no picture artifact_0.png"},
    {"artifact_config.xml", "description='[N] [XP]'", "description", "nothing fills [XP]"},
    {"artifact_config.xml", "description='[N]' description_ru='[M]'", "description_ru", "other placeholders"},
    {"nega_artifact_config.xml", "id='98' max_rank='2' rank_text='a' description='[s]'", "description",
     "nothing fills [s]"},
    {"currency_config.xml", "dollar='$7' price_ja='160円'", "price_ja", "an earlier row has 160円 too"},
    {"rcode_config.xml", "id='1' diamond='5'", "id", "an earlier row has 1 too"},
    {"exp_config.xml", "reward_type='神器' reward_name='法术减1G'", "reward_name", "no row for the artifact 法术减1G"},
    {"dc_guankia_infos.xml", "enemy_ids='10' maps='1'", "enemy_ids", "no room for the boss 10"},
    {"dc_guankia_infos.xml", "enemy_ids='12' maps='9'", "maps", "no map 9"},
    {"player_mission.xml", "icon='x'", "icon", "no picture 任务_x.png"},
    {"player_skin_config.xml", "tag='x'", "tag", "no skeleton player_x"},
    {"loading_tips.xml", "loading_tips='x' loading_tips_en='x'", "loading_tips_vn", "the column is missing"},
    {"mail_tips.xml", "tips='x'", "tips_tr", "the column is missing"},
    {"nega_artifact_config.xml", "id='99' display_name='x'", "display_name", "no effect x"},
    {"gemstone_config.xml", "id='99' image='x' pd_type='14'", "pd_type", "no gemstone may raise value 14"},
    {"guankias.xml", "row='13' enemies='1,7,1,1'", "enemies", "no enemy 7"},
    {"guankias.xml", "row='13' enemies='3,10,1,1'", "enemies", "enemy 10 is not of kind 3"},
    {"guankias.xml", "row='13' obstacles='1,1,13,1'", "obstacles", "no row of cells 13"},
};

// Answers the line that it stands in.
long appendRow(const ScratchFolder& tables, const std::string& file, const std::string& row)
{
    std::string text = tables.read(file);
    // The last "</" is taken for the closing tag of the root, so the new row becomes its last
    // child. In a text without one, end would be npos and insert would throw std::out_of_range.
    const std::size_t end = text.rfind("</");
    // The rows of guankias.xml have an element name of their own. The line break at the end pushes
    // the closing tag down, so the next row added to this table gets a line to itself.
    tables.write(file, text.insert(end, (file == "guankias.xml" ? "<guankia " : "<row ") + row + "/>\n"));
    return std::count(text.begin(), text.begin() + long(end), '\n') + 1;
}

// Collects one matcher per fault while it breaks the tables, then runs the checker once and looks
// for a message for each matcher. Messages that no matcher asks for are ignored, except for the
// one kind that the last line forbids.
TEST(TableChecker, FindsEachKindOfBrokenReferenceAndSaysWhere)
{
    const ScratchFolder tables;
    // Without options, copy takes the files directly in the folder and leaves out subfolders. The
    // shipped tables themselves are never written to.
    std::filesystem::copy(folders::assets() + "res/xml", tables.path());
    std::vector<Matcher<std::string>> wanted;
    for (const Fault& fault : faults) {
        const std::string line = std::to_string(appendRow(tables, fault.file, fault.row));
        // The row number is left open, but the line must be exact. The quotes and the colon around
        // the column keep a longer column name from matching.
        wanted.push_back(AllOf(StartsWith(fault.file + ", row "),
                               HasSubstr("(line " + line + "), \"" + fault.column + "\": "),
                               HasSubstr(fault.complaint)));
    }
    // For a table that is gone there is no row or line to name, so the whole message is compared.
    std::filesystem::remove(tables.path("artifact_rule.xml"));
    wanted.push_back(Eq("artifact_rule.xml: the game needs a row"));

    // Replaces the whole table by a single key, so that other keys which the game needs are
    // absent.
    tables.write("game_config.xml", "<root><row key='se_coin' value='1'/></root>");
    wanted.push_back(Eq("game_config.xml: there is no key se_layer"));
    // Only the start of the message is fixed here, not its reason.
    tables.write("sensitive_words.txt", "one,two\n");
    wanted.push_back(StartsWith("sensitive_words.txt: "));

    // Only the tables come from the scratch folder; the second argument is still the real asset
    // folder.
    const std::vector<std::string> found = checkTables(tables.path(), folders::assets());
    for (const Matcher<std::string>& complaint : wanted)
        EXPECT_TRUE(std::ranges::any_of(found, Matches(complaint))) << DescribeMatcher<std::string>(complaint);
    // The row with loop_id 900001 gives four numbers in action_data, and its only expected
    // complaint is the unknown enemy 7.
    EXPECT_THAT(found, Not(Contains(HasSubstr("has 4 numbers")))) << "a step may have more than it needs";
}

// Fails for a table that is added to the game but not to the checker.
TEST(TableChecker, ReadsEveryShippedTable)
{
    // Stays empty, so the checker has to complain about each table that it looks for.
    const ScratchFolder nothing;
    const std::vector<std::string> found = checkTables(nothing.path(), folders::assets());
    for (const auto& table : std::filesystem::directory_iterator(folders::assets() + "res/xml")) {
        // The shipped folder supplies the names, so a new table is covered here without a change
        // to this test.
        const std::string name = table.path().filename();
        // The colon right after the name is the form of a message about a whole table, as for
        // artifact_rule.xml above; a message about a row has a comma there.
        EXPECT_TRUE(std::ranges::any_of(found, Matches(StartsWith(name + ": ")))) << name;
    }
}

} // namespace
