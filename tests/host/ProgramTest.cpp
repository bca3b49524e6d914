/*
 * Checks the parsing of settings, scripts and options inside the test process, then runs the built
 * program through a shell. DesktopProgram::run() starts it in a scratch folder without a display,
 * keeps what it prints and returns its exit code; the tests judge it by these and by the files it
 * leaves. Where a saved game matters, a test stage opens the same save.db before or after a run,
 * and is closed again before the program starts.
 */
#include "Classes/Service/LocalDataSer.h"
#include "engine/data/Store.h"
#include "engine/test/TestStage.h"
#include "host/Options.h"
#include "tests/support/Folders.h"
#include "tests/support/RunStage.h"
#include "tests/support/ScratchFolder.h"
#include <csignal>
#include <fcntl.h>
#include <gmock/gmock.h>
#include <sqlite3.h>
#include <sys/file.h>

using namespace std::string_literals;
using testing::HasSubstr;
using testing::Not;
using testing::Pair;

namespace {

TEST(Settings, GarbledLinesAreLeftOutAndNeverQuoted)
{
    const ScratchFolder folder;
    const TestStage test;
    // The s suffix on one piece makes the whole joined literal a std::string, so the zero byte in
    // the fifth line does not end it. The byte order mark, the spaces around names and values and
    // the carriage return must all be dropped, while the "=" and "#" inside the URL stay.
    const std::string path = folder.write("settings.txt", "\xEF\xBB\xBFtitle = 甜品法师 \r\n"
                                                          "# video = fail\n"
                                                          "\n"
                                                          "cipher key 12345678\n"
                                                          "\xFF\0\x01=\x80\n"s
                                                          "= nameless\n"
                                                          "online.update_url=https://host/?a=1#top\n"
                                                          "opener =");
    EXPECT_THAT(settings::read(path),
                testing::UnorderedElementsAre(Pair("title", "甜品法师"), Pair("opener", ""),
                                              Pair("online.update_url", "https://host/?a=1#top")));
    // A missing file and a folder in place of a file both count as no settings. Neither adds to
    // the log, which still has a single line at the end.
    EXPECT_TRUE(settings::read(folder.path("missing.txt")).empty());
    EXPECT_TRUE(settings::read(folder.path()).empty());
    EXPECT_THAT(test.log(), HasSubstr(path + ": line 4"));
    EXPECT_THAT(test.log(), Not(HasSubstr("12345678")));
    EXPECT_EQ(std::ranges::count(test.log(), '\n'), 1);
}

TEST(Settings, LocalesBecomeTheGamesLanguageNumbers)
{
    // A region or script can change the number, as with zh_CN and zh_TW, and what follows "." or
    // "@" does not matter. Unknown languages give 0, "kok" is not cut down to two letters, and a
    // plain number stands for itself.
    const std::pair<const char*, int> cases[] = {
        {"zh_CN.UTF-8", 1}, {"zh_TW.UTF-8", 19}, {"zh-Hant", 19}, {"zh", 1},      {"pt_BR", 11}, {"vi", 20},
        {"fr_FR@euro", 2},  {"kok_IN", 0},       {"de_DE", 0},    {"C.UTF-8", 0}, {"", 0},       {"15", 15},
    };
    for (const auto& [name, number] : cases)
        EXPECT_EQ(settings::languageNumber(name), number) << name;
}

TEST(Script, StepsAreSortedByFrameAndKeepTheirOrderWithin)
{
    Script script;
    // Semicolons and line ends both separate steps, but a comment runs to the end of its line, so
    // the "1 back" behind "#" is no step. That leaves press, type and enter of frame 2 in their
    // written order, then the release of frame 9.
    ASSERT_EQ(script.add("9 release 1 # ; 1 back\n\n  2 press 10.5 -3 1;2  type 你好 there ;\r\n2 enter"), "");
    const std::vector<Script::Step>& steps = script.getSteps();
    ASSERT_EQ(steps.size(), 4u);
    EXPECT_EQ(steps[0].point, Vec2(10.5f, -3));
    EXPECT_EQ(steps[0].finger, 1);
    EXPECT_EQ(steps[1].text, "你好 there");
    EXPECT_EQ(steps[2].verb, Script::Verb::enter);
    EXPECT_EQ(steps[3].frame, 9);

    // Frames count from 1, so "0 back" is a mistake. "nan" needs a check of its own, as common
    // number parsers accept it. The message has to quote the faulty step.
    for (const char* faulty : {"tap 1 2", "0 back", "1 jump", "1 tap 5", "1 tap 5 x", "1 tap nan 2", "1 tap 1 2 -1",
                               "1 back now", "1 picture", "99999999999 back"})
        EXPECT_THAT(Script().add(faulty), HasSubstr(faulty));
}

TEST(Options, SettingsAndSwitchesAreCollectedAndMistakesNamed)
{
    Options options;
    // A --dev name gets the prefix "dev." and the value 1 unless it brings its own, while --set
    // takes its name as it stands. An empty result means that no mistake was found.
    ASSERT_EQ(options.read(std::vector{"--dev", "noAD", "--dev", "startTurnForEndless=3", "--set", "video=fail",
                                       "--size", "300x400"}),
              "");
    EXPECT_THAT(options.settings, testing::UnorderedElementsAre(Pair("dev.noAD", "1"), Pair("video", "fail"),
                                                                Pair("dev.startTurnForEndless", "3")));
    EXPECT_EQ(options.window, Size(300, 400));
    EXPECT_FALSE(options.offScreen);
    // A second read() adds to the same options. A seed alone switches to running off screen, and 0
    // is a valid one.
    ASSERT_EQ(options.read(std::vector{"--seed", "0"}), "");
    EXPECT_TRUE(options.offScreen);

    const std::vector<const char*> mistakes[] = {
        {"--fast"},        {"--frames"},         {"--frames", "0"},  {"--seed", "-1"},
        {"--size", "540"}, {"--set", "nothing"}, {"--do", "1 jump"}, {"--script", "/no/such/file"},
    };
    for (const auto& arguments : mistakes)
        EXPECT_THAT(Options().read(arguments), HasSubstr(arguments[0]));
}

// The built program, started as a player or a developer would.
struct DesktopProgram : testing::Test {
    // The arguments reach the shell unquoted, so a caller quotes its own spaces and semicolons.
    // The text in meanwhile is put right behind the redirection and may begin with "&" to leave
    // the program in the background. HOME=. keeps what goes to the home folder inside the scratch
    // folder. The result is the shell's exit code, or -1 if a signal ended the shell itself.
    int run(const std::string& arguments, const std::string& meanwhile = "")
    {
        const std::string command = "cd '" + folder.path() + "' || exit; env -u DISPLAY -u WAYLAND_DISPLAY " +
                                    "-u XDG_RUNTIME_DIR LC_ALL=C HOME=. '" + folders::build() + "sugarspell' " +
                                    arguments + " >output 2>&1" + meanwhile;
        const int status = std::system(command.c_str());
        output = folder.read("output");
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

    ScratchFolder folder;
    std::string output;
};

TEST_F(DesktopProgram, RunsOffScreenWithItsJavaSideAndTakesPictures)
{
    // Without --frames the run ends with its last step, here at frame 6.
    ASSERT_EQ(run("--size 90x160 --quick --do '2 tap 600 600; 3 background; 4 foreground; 6 picture shot.png'"), 0)
        << output;
    EXPECT_THAT(output, HasSubstr("6 frames, "));
    EXPECT_THAT(output, Not(HasSubstr("No Java")));
    // A PNG's IHDR chunk begins with width and height as big-endian 32-bit numbers: 90 is 0x5A and
    // 160 is 0xA0.
    EXPECT_THAT(folder.read("shot.png"), HasSubstr("IHDR\0\0\0\x5A\0\0\0\xA0"s));
    EXPECT_NE(access(folder.path(".local").c_str(), F_OK), 0) << "the player's own data is left alone";

    EXPECT_EQ(run("--size 90x160 --set java=none --do '1 picture missing/shot.png'"), 1) << output;
    EXPECT_THAT(output, HasSubstr("missing/shot.png"));
}

TEST_F(DesktopProgram, ItsJavaSideWritesToAFolderOfAnyNameInAnyLocale)
{
    // run() sets LC_ALL=C, so the umlaut and the Chinese character have to get through to Java
    // under a plain ASCII locale. The space and the "&" try the quoting on the way.
    ASSERT_EQ(run("--size 90x160 --quick --frames 80 --data 'süß & 甜' --set event_log=events.txt"), 0) << output;
    EXPECT_THAT(folder.read("süß & 甜/events.txt"), HasSubstr("act_login_first")) << output;
}

TEST_F(DesktopProgram, StartsItsJavaSideWhateverJavaOptionsTheUserHas)
{
    // A Java machine reads both variables by itself and does not start when two garbage collectors
    // are chosen. The program inherits them from this process, so each is removed again before the
    // next test.
    for (const char* name : {"JAVA_TOOL_OPTIONS", "_JAVA_OPTIONS"}) {
        setenv(name, "-XX:+UseG1GC", true);
        EXPECT_EQ(run("--size 90x160 --frames 1"), 0) << name << ": " << output;
        EXPECT_THAT(output, Not(HasSubstr("No Java")));
        unsetenv(name);
    }
}

TEST_F(DesktopProgram, ResumesARunAfterAKill)
{
    // The saved room's index, the resumes so far, and all rooms of the run.
    const auto savedRun = [this] {
        const TestStage test({.storeFile = folder.path("save.db")});
        return std::tuple(store::getBytes("GameProgressDataKey_1_0").value().at(0),
                          store::getText("ActiveExistedGameProgressDataTimeKey_8_0"),
                          store::getBytes("GuankiaProgressManagerkey_1_0").value());
    };
    const std::string game = "--size 90x160 --quick --data . ";
    // Looks for the picture every 0.05 seconds, and kill -0 ends the loop if the game is gone
    // already. env replaces itself with the game, so $! is the game's own process. The final wait
    // passes on its status, 128 + 9 = 137 after SIGKILL.
    const std::string killAtThePicture =
        " & game=$!; while [ ! -e room.png ] && kill -0 $game; do sleep 0.05; done; kill -KILL $game; wait $game";

    {
        // The block closes this stage and its store before savedRun() opens the file again.
        RunStage before({.storeFile = folder.path("save.db")});
        LocalDataSer::getInstance()->setValue(LocalDataType::firstStart, 0);
        before.start();
        before.walk(4);
        before.savedRun->recordGameProgress();
    }
    const auto [room, resumes, rooms] = savedRun();
    ASSERT_EQ(room, 3);

    // Past the mail, "Start", and the dialog's "Continue". The robot's tests play on from there.
    ASSERT_EQ(run(game + "--frames 1000000 --do '200 back; 210 tap 621 560; 240 tap 842 985; 290 picture room.png'",
                  killAtThePicture),
              128 + SIGKILL)
        << output;
    // A killed process cannot save on its way out, so the count of 1 must have been stored while
    // the game ran. The room and the bytes of all rooms have to be unchanged.
    EXPECT_THAT(savedRun(), testing::FieldsAre(3, "1", rooms));

    ASSERT_EQ(run(game + "--seed 2 --frames 290 --do '210 tap 621 560; 240 tap 842 985'"), 0) << output;
    EXPECT_THAT(savedRun(), testing::FieldsAre(3, "2", rooms));
}

TEST_F(DesktopProgram, DoesNotStartOnASavedGameThatItCannotWriteTo)
{
    // Opens the store for this one call only, so that it holds no lock on the file when the
    // program runs.
    const auto diamonds = [this](const char* written = nullptr) {
        const TestStage test({.storeFile = folder.path("save.db")});
        if (written)
            store::setText("diamonds", written);
        return store::getText("diamonds");
    };
    diamonds("999");
    sqlite3* other = nullptr;
    ASSERT_EQ(sqlite3_open(folder.path("save.db").c_str(), &other), SQLITE_OK);
    // Keeps every other connection from writing until sqlite3_close() rolls the empty transaction
    // back.
    ASSERT_EQ(sqlite3_exec(other, "BEGIN EXCLUSIVE", nullptr, nullptr, nullptr), SQLITE_OK);
    EXPECT_EQ(run("--size 90x160 --set java=none --frames 1 --data ."), 1);
    EXPECT_THAT(output, HasSubstr("cannot be opened"));
    sqlite3_close(other);
    EXPECT_EQ(diamonds(), "999");
}

TEST_F(DesktopProgram, TellsOnceThatADamagedSavedGameWasKeptAside)
{
    folder.write("save.db", "no database at all, only words");
    const std::string game = "--size 90x160 --set java=none --frames 1 --data .";
    // The first run moves the damaged file aside and starts afresh. The second finds a sound file
    // and has nothing to tell.
    EXPECT_EQ(run(game), 0);
    EXPECT_THAT(output, testing::ContainsRegex("sugarspell: Your saved game is damaged.*/save.db.damaged-1"));
    EXPECT_EQ(run(game), 0);
    EXPECT_THAT(output, Not(HasSubstr("damaged")));
}

TEST_F(DesktopProgram, SaysWhatToDoWithoutADisplay)
{
    // run() removes the display variables, so no window can open, and the message must point to a
    // way without one.
    EXPECT_EQ(run(""), 1);
    EXPECT_THAT(output, HasSubstr("--do"));
}

TEST_F(DesktopProgram, RefusesAFolderWithoutBuiltAssets)
{
    EXPECT_EQ(run("--frames 1 --assets ."), 1);
    EXPECT_THAT(output, HasSubstr("there are no assets in"));
}

TEST_F(DesktopProgram, LeavesTheDataOfARunningGameAlone)
{
    // The lock belongs to this opening of the folder, so the program's own attempt conflicts with
    // it. O_CLOEXEC keeps the shell and the program from inheriting the descriptor.
    const int other = open(folder.path().c_str(), O_DIRECTORY | O_CLOEXEC);
    ASSERT_EQ(flock(other, LOCK_EX), 0);
    EXPECT_EQ(run("--frames 1 --data ."), 1);
    EXPECT_THAT(output, HasSubstr("running already"));
    close(other);
}

} // namespace
