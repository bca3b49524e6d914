/*
 * Tests files, the store and web answers with real files in scratch folders. A full disk is
 * imitated by a limit on file size, a crash by killing a child process. The store tests close one
 * TestStage, or have it killed, and open another on the same file or a copy, because reading back
 * within the first would not show what reached the disk. The inner braces set when a stage or a
 * limit ends.
 */
#include "engine/app/Host.h"
#include "engine/app/Loop.h"
#include "engine/data/Files.h"
#include "engine/data/Http.h"
#include "engine/data/Store.h"
#include "engine/test/TestStage.h"
#include "tests/support/ScratchFolder.h"
#include <csignal>
#include <gmock/gmock.h>
#include <sys/resource.h>

using namespace std::string_literals;
using testing::HasSubstr;

namespace {

// A full disk, as far as this process can tell.
class FileSizeLimit {
public:
    // By default SIGXFSZ ends a process that writes past the limit; ignored, it lets the write
    // fail with an error instead. It is ignored before the limit is set.
    explicit FileSizeLimit(rlim_t bytes) : m_handler(std::signal(SIGXFSZ, SIG_IGN))
    {
        getrlimit(RLIMIT_FSIZE, &m_before);
        // Lowers the soft limit alone. The hard one stays, as an ordinary process could not raise
        // it again.
        const rlimit limit = {bytes, m_before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FileSizeLimit()
    {
        // Lifts the limit first, while the signal is still ignored.
        setrlimit(RLIMIT_FSIZE, &m_before);
        std::signal(SIGXFSZ, m_handler);
    }

private:
    sighandler_t m_handler;
    rlimit m_before;
};

TEST(Files, TheFirstSearchPathWinsAndANewListForgetsWhatWasFound)
{
    const ScratchFolder assets;
    assets.write("en/标题.png", "english");
    assets.write("ja/标题.png", "japanese");
    // The s suffix keeps the zero byte, which would end a plain literal; the text has 11 bytes
    // with it.
    assets.write("ja/only.txt", "zero\0inside"s);
    const TestStage test({.assetFolder = assets.path()});

    // One folder does not exist and one is written with a slash at its end; neither may disturb
    // the search.
    files::setSearchPaths({"missing", "en", "ja/"});
    EXPECT_EQ(files::readText("标题.png"), "english");
    EXPECT_EQ(files::readText("only.txt"), "zero\0inside"s);
    EXPECT_EQ(files::readBytes("only.txt").size(), 11u);
    EXPECT_EQ(files::readText("ja/标题.png"), "japanese");
    EXPECT_EQ(files::findPath(assets.path("ja/标题.png")), assets.path("ja/标题.png"));

    // The name was found in "en" before, and that result must not be remembered.
    files::setSearchPaths({"ja"});
    EXPECT_EQ(files::readText("标题.png"), "japanese");

    EXPECT_TRUE(files::folderExists("en"));
    EXPECT_FALSE(files::folderExists("only.txt"));
    for (const char* noFile : {"", "en", "nothing.png", "/nothing.png"}) {
        EXPECT_FALSE(files::exists(noFile)) << noFile;
        EXPECT_EQ(files::readText(noFile), "");
    }
}

TEST(Files, AWriteThatFailsHalfWayLeavesTheOldFileAndNothingElse)
{
    const TestStage test;
    const std::string path = files::writableFolder() + "rooms.xml";
    ASSERT_TRUE(files::write(path, "old"));
    {
        // Half of what is to be written fits, so the failure comes in the middle of the file.
        const FileSizeLimit fullDisk(50'000);
        EXPECT_FALSE(files::write(path, std::string(100'000, 'x')));
    }
    EXPECT_EQ(files::readText(path), "old");
    EXPECT_THAT(test.log(), HasSubstr("rooms.xml"));
    // A single entry proves that no partly written file was left beside the old one.
    ASSERT_EQ(files::list(files::writableFolder()).size(), 1u);
    EXPECT_FALSE(files::list(files::writableFolder())[0].isFolder);

    EXPECT_TRUE(files::write(path, ""));
    EXPECT_EQ(files::readText(path), "");
}

TEST(Store, AKillKeepsEveryWriteAndWholeTransactionsOnly)
{
    const ScratchFolder folder;
    const std::vector<std::uint8_t> record = {0, 255, 0, 7, 0};
    // EXPECT_EXIT runs this in a child process, so the kill spares the test itself. A killed
    // process runs no destructors; TMPDIR therefore points its temporary files into the folder
    // that the parent holds.
    const auto playAndBeKilled = [&] {
        setenv("TMPDIR", folder.path().c_str(), 1);
        const TestStage test({.storeFile = folder.path("save.db")});
        store::setText("钻石", "120");
        store::setText("empty", "");
        store::setBytes("no bytes", {});
        {
            const store::Transaction whole;
            store::setText("room", "7");
            store::setBytes("run", record);
        }
        // Still open at the kill, so "room" must fall back to 7. "coins" has to vanish too, though
        // its inner transaction has closed.
        const store::Transaction cutOff;
        store::setText("room", "8");
        {
            const store::Transaction inner;
            store::setText("coins", "5");
        }
        // Also checks that a transaction sees its own writes: if not, the child dies of SIGTERM
        // and the expectation fails.
        std::raise(store::getText("room") == "8" ? SIGKILL : SIGTERM);
    };
    EXPECT_EXIT(playAndBeKilled(), testing::KilledBySignal(SIGKILL), "");

    const TestStage test({.storeFile = folder.path("save.db")});
    EXPECT_EQ(store::getText("钻石"), "120");
    // The second argument tells an empty value from a missing one.
    EXPECT_EQ(store::getText("empty", "absent"), "");
    EXPECT_EQ(store::getBytes("no bytes"), std::vector<std::uint8_t>());
    EXPECT_EQ(store::getText("room"), "7");
    EXPECT_EQ(store::getBytes("run"), record);
    EXPECT_EQ(store::getText("coins", "absent"), "absent");
    EXPECT_EQ(store::getBytes("coins"), std::nullopt);
    EXPECT_EQ(test.log(), "");
}

TEST(Store, ADamagedFileIsKeptAsideAndANewOneBegun)
{
    const ScratchFolder folder;
    const TestStage::Options options = {.storeFile = folder.path("save.db")};
    {
        const TestStage test(options);
        // Makes the file long enough for the third damage, which overwrites the 4096 bytes from
        // 8192 on and keeps the length.
        for (int i = 0; i < 300; ++i)
            store::setText("key" + std::to_string(i), std::string(100, 'v'));
    }
    const std::string sound = folder.read("save.db");
    const std::string damages[] = {"no database at all, only words", sound.substr(0, sound.size() / 2),
                                   std::string(sound).replace(8192, 4096, 4096, '\x55')};
    int number = 0;
    for (const std::string& damaged : damages) {
        // The number goes up with each damage, since the files put aside earlier stay in the
        // folder.
        const std::string aside = "save.db.damaged-" + std::to_string(++number);
        folder.write("save.db", damaged);
        {
            const TestStage test(options);
            EXPECT_EQ(store::getText("key0", "absent"), "absent");
            EXPECT_THAT(test.log(), HasSubstr(aside));
            store::setText("fresh", aside);
        }
        const TestStage test(options);
        EXPECT_EQ(store::getText("fresh"), aside);
        // Compared inside EXPECT_TRUE, so that a failure does not print the whole binary file.
        EXPECT_TRUE(folder.read(aside) == damaged) << aside;
    }
}

TEST(Store, WhatAFullDiskRefusedIsSavedWithTheNextChange)
{
    const ScratchFolder folder;
    {
        const TestStage test({.storeFile = folder.path("save.db")});
        store::setText("first", "1");
        {
            const FileSizeLimit fullDisk(100'000);
            store::setText("large", std::string(200'000, 'x'));
        }
        EXPECT_THAT(test.log(), HasSubstr("Cannot save"));
        // A small change to another key, made with room on the disk again, has to carry the
        // refused value along.
        store::setText("first", "2");
    }
    const TestStage test({.storeFile = folder.path("save.db")});
    EXPECT_EQ(store::getText("large").size(), 200'000u);
}

TEST(Store, WhatAFullDiskRefusedIsTriedAgainInTheBackgroundAndAtTheEndAndThenLiesInTheOneFile)
{
    // Neither occasion changes a value, so the retry must come from the occasion itself.
    for (void (*const occasion)() : {host::toBackground, host::stop}) {
        const ScratchFolder folder;
        {
            const TestStage test({.storeFile = folder.path("save.db")});
            store::setText("first", "1");
            {
                const FileSizeLimit fullDisk(100'000);
                store::setText("large", std::string(200'000, 'x'));
            }
            EXPECT_THAT(host::getStoreTrouble(), HasSubstr("Cannot save"));
            occasion();
            EXPECT_EQ(host::getStoreTrouble(), "");
            // Copied while the stage still has the store open: whatever lay in a second file
            // beside it would be missing from the copy.
            folder.write("backup.db", folder.read("save.db"));
        }
        const TestStage test({.storeFile = folder.path("backup.db")});
        EXPECT_EQ(store::getText("large").size(), 200'000u);
    }
}

TEST(Http, AnAnswerWaitsForARunningFrameAndComesOnce)
{
    // Sends nothing and only notes the ticket, so the test decides when an answer comes, and how
    // often.
    struct : Net {
        int ticket = 0;
        void setTimeouts(float, float) override {}
        void send(const HttpRequest&, int number) override { ticket = number; }
    } net;
    TestStage test({.machine = {.net = &net}});
    std::vector<std::string> heard;
    http::send({.url = "http://server/", .tag = "board", .onAnswer = [&](const HttpAnswer& answer) {
                    heard.push_back(answer.request.tag + " " + answer.body);
                }});

    loop::stop();
    // Both answers carry the same ticket while the loop stands still. They must stay unheard until
    // it runs, and then the first alone is delivered.
    host::answer(net.ticket, 200, "first", "");
    host::answer(net.ticket, 200, "second", "");
    test.frames(2);
    EXPECT_TRUE(heard.empty());

    loop::start();
    stage::show(make<Scene>());
    test.frames(2);
    EXPECT_THAT(heard, testing::ElementsAre("board first"));
}

} // namespace
