/*
 * Exercises the helpers for XML, text, logs, settings, files, time, network and word filtering
 * with small inputs, and compares exact results, many of them at the edge of what a helper
 * accepts. Most tests begin with a GameStage, which takes settings, writes files and collects the
 * log, so that messages can be checked beside returned values. The time tests set the clock before
 * they read it. The network tests answer recorded requests by hand and run a frame before they
 * look at what was heard. Static state that a test changes directly is put back before it ends.
 */
#include "Classes/Service/GameDefineData.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/DateDistance.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzFileUtil.h"
#include "Classes/Util/QzHttpClient.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/QzTimeRecord.h"
#include "Classes/Util/QzTimeUtil.h"
#include "Classes/Util/SensitiveWordsTest.h"
#include "Classes/Util/XMLParser.h"
#include "engine/app/Host.h"
#include "engine/core/Clock.h"
#include "engine/data/Files.h"
#include "engine/test/SilentMachine.h"
#include "tests/support/GameStage.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// Sets the clock from a local date. mktime applies the TZ rule in force at the moment of the call,
// so a TimeZone has to exist before a date is set for another zone.
void setLocalTime(int year, int month, int day, int hour, int minute, int second)
{
    // std::tm counts months from 0 and years from 1900, so March 2024 is stored as 2 and 124. The
    // final -1 lets mktime work out whether summer time applies; a fixed 0 would shift summer
    // dates by an hour.
    std::tm time{second, minute, hour, day, month - 1, year - 1900, 0, 0, -1};
    wallclock::followFrames(std::int64_t(std::mktime(&time)) * 1000);
}

// Puts a time zone rule in force for the length of a scope. The destructor brings back the earlier
// state, so tests that run later in the same process keep their own zone.
class TimeZone {
public:
    explicit TimeZone(const char* rule)
    {
        // The old value is copied into a string before setenv runs, because the pointer from
        // getenv may no longer be valid afterwards.
        if (const char* usual = std::getenv("TZ"))
            m_usual = usual;
        setenv("TZ", rule, true);
        tzset();
    }
    ~TimeZone()
    {
        // An empty m_usual means that TZ was not set at all. It is then removed again, since an
        // empty TZ is a different state from a missing one.
        m_usual ? setenv("TZ", m_usual->c_str(), true) : unsetenv("TZ");
        tzset();
    }

private:
    std::optional<std::string> m_usual;
};

// Turns the callback of the word check into a plain result. The callback has to run before
// verifySensitiveWordsAsyn returns: otherwise value() throws, and a later call would write to a
// local variable that is gone.
bool isAccepted(const std::string& nickname)
{
    std::optional<bool> answer;
    SensitiveWordsTest::getInstance()->verifySensitiveWordsAsyn(nickname, [&](bool accepted) { answer = accepted; });
    return answer.value();
}

} // namespace

TEST(XMLParser, ReadsTheAskedColumnsOfTheRootsRows)
{
    GameStage test;
    test.writeFile("t.xml",
                   "<any>\n<row a='12.9' b='火 &amp; 冰' c='x'><row a='7'/></row>\n<other a='8'/>\n<row a='0'/></any>");
    const std::vector<XMLRow> rows = XMLParser::praseXml01("t.xml", {"a", "b"});

    ASSERT_EQ(rows.size(), 2u);
    // "12.9" loses its fraction when read as a whole number.
    EXPECT_EQ(rows[0]["a"].asInt(), 12);
    EXPECT_EQ(rows[0]["b"].asText(), "火 & 冰");
    // Column c stands in the file but was not asked for, so it reads as empty text.
    EXPECT_EQ(rows[0]["c"].asText(), "");
    EXPECT_FALSE(rows[1]["a"].asBool());
    // A cell that the row lacks reads as true, while the written 0 above reads as false.
    EXPECT_TRUE(rows[1]["b"].asBool());
    EXPECT_THAT(test.log(), HasSubstr("t.xml, line 4: the row lacks \"b\""));
}

TEST(XMLParser, NamesABrokenFileAndKeepsItsGoodRows)
{
    GameStage test;
    test.writeFile("cut.xml", "<root>\n<row a='1'/>\n<row a='2'/>\n<row a=");
    // An empty file and one that does not exist both give an empty list, and the log still names
    // each of them.
    test.writeFile("empty.xml", "");

    const std::vector<XMLRow> rows = XMLParser::praseXml01("cut.xml", {"a"});
    ASSERT_EQ(rows.size(), 2u) << "half a row is no record";
    EXPECT_EQ(rows[1]["a"].asInt(), 2);
    EXPECT_THAT(XMLParser::praseXml01("empty.xml", {"a"}), IsEmpty());
    EXPECT_THAT(XMLParser::praseXml01("nowhere.xml", {"a"}), IsEmpty());
    for (const char* message : {"cut.xml, line 4", "empty.xml", "nowhere.xml"})
        EXPECT_THAT(test.log(), HasSubstr(message));
}

// Cuts the table at each length short of the whole. Wherever the cut falls, the result must be
// marked as not whole and hold just the rows that were closed before it.
TEST(XMLParser, WhereverATableIsCutOnlyWholeRowsRemain)
{
    GameStage test;
    const std::string table = "<root>\n<row a='11' b='11'/>\n<row a='22' b='22' c='22' />\n<row a='33'/>\n</root>";
    for (std::size_t length = 0; length < table.size(); ++length) {
        const std::string text = table.substr(0, length);
        const XMLRecords records = XMLParser::parseRecords(text, "cut", "row");
        EXPECT_FALSE(records.isWhole) << text;
        // Each closed row ends in "/>", so the pieces between these marks, less one, give the
        // expected count. The space in front matters at length 0: splitString answers an empty
        // list for empty text, and 0 - 1 would wrap around to a huge number.
        EXPECT_EQ(records.rows.size(), QzStringUtil::splitString(" " + text, "/>").size() - 1) << text;
    }
    // Rubbish after the closed root costs none of the rows inside it.
    EXPECT_EQ(XMLParser::parseRecords("<root><row/><row/></root><x a=", "tail", "row").rows.size(), 2u);
}

TEST(XMLParser, ReadsRecordsMadeOfElements)
{
    GameStage test;
    test.writeFile("t.xml", "<root><item><x>1</x><y/><x>2</x></item></root>");
    const std::vector<XMLRow> rows = XMLParser::praseXml02("t.xml");

    ASSERT_EQ(rows.size(), 1u);
    // Three child elements make two cells: x comes twice and its first value, 1, is the one kept,
    // while the empty y still counts as a cell.
    EXPECT_EQ(rows[0].getCells().size(), 2u);
    EXPECT_EQ(rows[0]["x"].asInt(), 1);
    EXPECT_THAT(XMLParser::praseXml02("nowhere.xml"), IsEmpty());
    EXPECT_THAT(test.log(), HasSubstr("*KprERROR ID:"));
}

TEST(QzStringUtil, CutsCellsIntoLists)
{
    GameStage test;
    test.expectAssertion("splitStringAndTrimStrToInt");
    EXPECT_THAT(QzStringUtil::splitString("", "_"), IsEmpty());
    EXPECT_THAT(QzStringUtil::splitString("_a__b_", "_"), ElementsAre("", "a", "", "b", ""));
    EXPECT_THAT(QzStringUtil::splitString("a::b:c", "::"), ElementsAre("a", "b:c"));
    EXPECT_THAT(QzStringUtil::splitString("ab", ""), ElementsAre("ab"));
    // Each character of the second argument separates. The pieces are "", "", "5", " -2", "x" and
    // "": empty ones are dropped, and x, which is no number, becomes 0.
    EXPECT_THAT(QzStringUtil::cutStringToVectorInt(",,5, -2|x,", ",|"), ElementsAre(5, -2, 0));
    EXPECT_THAT(QzStringUtil::cutStringToVectorInt(std::string(5000, ',') + "7", ","), ElementsAre(7));
    // The version for fractions differs: it keeps the empty piece as 0, so positions in the list
    // are preserved.
    EXPECT_THAT(QzStringUtil::cutStringToVectorFloat("1.5,,2", ","), ElementsAre(1.5f, 0, 2));
    // Everything but digits is removed before the conversion, so -5 turns into 5 and 1.5 into 15.
    EXPECT_THAT(QzStringUtil::splitStringAndTrimStrToInt(" 12 ,-5,1.5", ","), ElementsAre(12, 5, 15));
    // The log is checked before the faulty call as well, which shows that the message comes from
    // "x" and not from the good cells above.
    EXPECT_THAT(test.log(), Not(HasSubstr("splitStringAndTrimStrToInt")));
    EXPECT_THAT(QzStringUtil::splitStringAndTrimStrToInt("x", ","), ElementsAre(0));
    EXPECT_THAT(test.log(), HasSubstr("splitStringAndTrimStrToInt"));
}

TEST(QzStringUtil, RewritesTexts)
{
    // The lambdas in this table capture nothing and therefore convert to the same plain function
    // pointer as the helpers. In the replacement rows, "aba" gives "aabaa" because inserted text
    // is not searched again, and an empty search text changes nothing. "5%4" stays as it is, since
    // two hex digits must follow a percent sign to be decoded.
    const struct {
        std::string (*rewrite)(std::string_view);
        const char* text;
        const char* result;
    } cases[] = {
        {QzStringUtil::trim, "\t a \tb ", "a \tb"},
        {QzStringUtil::trim, " \t ", ""},
        {QzStringUtil::removeSpace, " a\tb c", "a\tbc"},
        {QzStringUtil::removeBrackets, "【a】(b)火球（二级）", "ab火球二级"},
        {QzStringUtil::changeStringToVertical, "甜a🍰品", "甜\na\n🍰\n品"},
        {QzStringUtil::UrlEncode, "a b/é-._~+", "a+b%2F%C3%A9-._~%2B"},
        {QzStringUtil::UrlDecode, "a+b%2f%C3%A9", "a b/é"},
        {QzStringUtil::UrlDecode, "5%4", "5%4"},
        {[](std::string_view text) { return QzStringUtil::replaceString(text, "a", "aa"); }, "aba", "aabaa"},
        {[](std::string_view text) { return QzStringUtil::replaceString(text, "", "x"); }, "ab", "ab"},
    };
    for (const auto& each : cases)
        EXPECT_EQ(each.rewrite(each.text), each.result) << each.text;
    // The result has 5003 characters, so the text must not be cut to a buffer of fixed size.
    EXPECT_EQ(QzStringUtil::format("%s%03d", std::string(5000, 'x').c_str(), 7), std::string(5000, 'x') + "007");
}

TEST(QzStringUtil, JudgesNames)
{
    // The full-width comma passes as well, although it is neither a letter nor a number.
    for (const char* name : {"法师1", "Mage", "，"})
        EXPECT_TRUE(QzStringUtil::checkTextChineseOrNumberOrLetter(name)) << name;
    for (const char* name : {"", "a b", "a_b", "~"})
        EXPECT_FALSE(QzStringUtil::checkTextChineseOrNumberOrLetter(name)) << name;
    // The letter and 甜 take one UTF-16 unit each and the emoji takes two, which makes 4. Text that
    // is not valid UTF-8 answers 0, even if it starts with a good letter.
    EXPECT_EQ(QzStringUtil::getStringUTF16Length("a甜🍰"), 4);
    EXPECT_EQ(QzStringUtil::getStringUTF16Length("a\xff"), 0);
    // One Korean letter among others is enough.
    EXPECT_TRUE(QzStringUtil::isKoreanString("ab한"));
    EXPECT_FALSE(QzStringUtil::isKoreanString("ab甜"));
}

TEST(QzStringUtil, ComparesPlaceholders)
{
    // Kind and order of the placeholders have to agree, while the width in %02d and the escaped %%
    // make no difference.
    EXPECT_TRUE(QzStringUtil::hasSamePlaceholders("%s第%d层", "%s, floor %02d, 5%%"));
    // Each of these would make a format call read its arguments wrongly: changed order or count,
    // another size (%ld), an extra argument for the star, numbered positions, or a percent sign
    // that is not doubled.
    for (const char* other : {"%d %s", "%s", "%s %d %d", "%s %ld", "%s %*d", "%2$d %1$s", "%s %d%", "%s %d 5% more"})
        EXPECT_FALSE(QzStringUtil::hasSamePlaceholders("%s第%d层", other)) << other;
}

TEST(QzStringUtil, SignsScoresWithTheKeyOfTheSettings)
{
    GameStage test({.settings = {{"score.shifts", "17,18,19,20,21,22,23,70"},
                                 {"score.divisors", "2,3,4,5,6,7"},
                                 {"score.multiplier", "1000003"}}});
    // The digits are taken from the last to the first, and each is moved by the next shift: '1' +
    // 17 and '0' + 18 are both 66, which is 'B'.
    EXPECT_EQ(QzStringUtil::encryption("01"), "BB");
    // The eighth character uses the last shift, '0' + 70 = 'v'. Then the shifts start over: '0' +
    // 17 = 'A', and the leading 5, which comes last, gives '5' + 18 = 'G'.
    EXPECT_EQ(QzStringUtil::encryption("5000000000").substr(7), "vAG");
    EXPECT_EQ(QzStringUtil::decrypt(QzStringUtil::encryption("56789012")), "56789012");
    // Each UTF-16 unit is divided by its divisor, without remainder, and increased by its shift:
    // 48 + 17 for a, 9993 + 18 for 甜. Adding 2 * 1000003 for the score makes 2010082.
    EXPECT_EQ(QzStringUtil::createCodeForScore("a甜", 2), 'a' / 2 + 17 + 0x751C / 3 + 18 + 2000006);
    // 5000 * 1000003 is 5000015000, and taking away 2 to the power of 32 leaves 705047704.
    EXPECT_EQ(QzStringUtil::createCodeForScore("", 5000), 705047704); // has wrapped around
}

// Here the shifts are too few, one divisor is 0 and the multiplier is absent. The code then comes
// out as the plain sum 97 + 5000, and encrypting still reverses cleanly. The log may name the
// settings, but the number 4711 from them must not show up in it.
TEST(QzStringUtil, NamesAMissingOrFaultyScoreKeyButNeverItsNumbers)
{
    GameStage test({.settings = {{"score.shifts", "4711,4711"}, {"score.divisors", "0,4711,4711,4711,4711,4711"}}});
    test.expectAssertion("ScoreKey");
    EXPECT_EQ(QzStringUtil::createCodeForScore("a", 5000), 'a' + 5000);
    EXPECT_EQ(QzStringUtil::decrypt(QzStringUtil::encryption("1234567890")), "1234567890");
    EXPECT_THAT(test.log(), HasSubstr("score.shifts"));
    EXPECT_THAT(test.log(), HasSubstr("score.multiplier"));
    EXPECT_THAT(test.log(), Not(HasSubstr("4711")));
}

TEST(LogUtil, IsSilentUntilASettingSwitchesItOn)
{
    // Builds a new stage for each call, so that the settings of one run do not reach the next, and
    // joins what went to stderr with what the stage logged.
    const auto outputWith = [](TextMap<std::string> settings) {
        GameStage test({.settings = std::move(settings)});
        testing::internal::CaptureStderr();
        LogUtil::logError("%s!", std::string(20000, 'x').c_str());
        LogUtil::logWhile("never");
        return testing::internal::GetCapturedStderr() + test.log();
    };
    const std::string output = outputWith({{"dev.logEnable", "1"}});
    // A message of 20000 letters is cut to 16380 and still ends its line. The next checks make
    // sure that no longer run gets through and that the cut does not leave an empty line behind.
    EXPECT_THAT(output, HasSubstr(std::string(16380, 'x') + "\n"));
    EXPECT_THAT(output, Not(HasSubstr(std::string(16381, 'x'))));
    EXPECT_THAT(output, Not(HasSubstr("never")));
    EXPECT_THAT(output, Not(HasSubstr("\n\n")));
    EXPECT_EQ(outputWith({}), "");
}

TEST(LogUtil, TellsItsListenerOfErrorsAndWarningsAlone)
{
    // Being static, heard can be used by a lambda without captures.
    static std::string heard;
    LogUtil::s_onFault = [](const char* format) { heard += format; };
    LogUtil::log("plain ");
    LogUtil::logError("error ");
    LogUtil::logSpec("flow ");
    LogUtil::logWarn("warning");
    // The listener is static too and would go on hearing the messages of later tests.
    LogUtil::s_onFault = nullptr;
    EXPECT_EQ(heard, "error warning");
}

TEST(TestData, TakesEveryKindOfSwitchFromTheSettings)
{
    {
        GameStage test({.settings = {{"dev.readLocalData", "0"},
                                     {"dev.startTurnForEndless", "3"},
                                     {"dev.testingMultEnermyHP", "2.5"},
                                     {"dev.testLocalServerIPString", "10.0.0.1"}}});
        EXPECT_FALSE(TestData::s_readLocalData);
        EXPECT_EQ(TestData::s_startTurnForEndless, 3);
        EXPECT_EQ(TestData::s_testingMultEnermyHP, 2.5f);
        EXPECT_EQ(TestData::s_testLocalServerIPString, "10.0.0.1");
    }
    // The stage ended with the block above, and the switches have gone back to their defaults with
    // it.
    EXPECT_TRUE(TestData::s_readLocalData);
    EXPECT_EQ(TestData::s_testLocalServerIPString, "");
}

TEST(QzFileUtil, WritesReadsAndLists)
{
    GameStage test;
    const std::string longLine(1000, 'x');
    const std::string folder = files::writableFolder() + "f";
    const std::string path = test.writeFile("f/a.txt", "old");
    test.writeFile("f/sub/b.txt", "");

    EXPECT_TRUE(QzFileUtil::saveFileWithPath("a b\n\n" + longLine + "\n", path));
    // Saving does not create missing folders; it answers false.
    EXPECT_FALSE(QzFileUtil::saveFileWithPath("x", folder + "/nowhere/a.txt"));
    // readLines splits at spaces as well and drops blank lines. readLinesWithSpace keeps both, and
    // the line break at the end of the file gives it one more, empty line.
    EXPECT_THAT(QzFileUtil::readLines(path), ElementsAre("a", "b", longLine));
    EXPECT_THAT(QzFileUtil::readLinesWithSpace(path), ElementsAre("a b", "", longLine, ""));
    EXPECT_THAT(QzFileUtil::readLinesWithSpace(folder + "/missing"), IsEmpty());
    EXPECT_EQ(QzFileUtil::getFileDirectory("f/a.txt"), folder);
    EXPECT_THAT(QzFileUtil::getDirectoryFiles(folder, false), ElementsAre("a.txt"));
    // With true, the listing also contains the sub folder and the two dot entries; with false,
    // just the files.
    EXPECT_THAT(QzFileUtil::getDirectoryFiles(folder, true), ElementsAre(".", "..", "a.txt", "sub"));
    EXPECT_THAT(QzFileUtil::getDirectoryFiles(folder + "/missing", true), IsEmpty());
}

TEST(QzTimeUtil, TellsTimesAndDates)
{
    GameStage test;
    // 3723999 ms are 1 hour, 2 minutes and 3 seconds, with 999 ms over. The rest is cut and not
    // rounded, hence 99 hundredths below.
    EXPECT_EQ(QzTimeUtil::turnToTimeFormat(3723999), "01:02:03");
    // 100 hours and 5 minutes: the hours stop at 99, but the minutes are still shown as they are.
    EXPECT_EQ(QzTimeUtil::turnToTimeFormat((100 * 60 + 5) * 60000), "99:05:00");
    EXPECT_EQ(QzTimeUtil::getTimeInfo(3723999).hundredths, 99);

    setLocalTime(2024, 3, 1, 23, 59, 59);
    EXPECT_EQ(QzTimeUtil::getCurrentTimeString(), "23:59:59");
    EXPECT_EQ(QzTimeUtil::getTodayLeftTimeString(), "00:00:01");
    EXPECT_EQ(QzTimeUtil::getTodayString(), "2024-03-01");
    EXPECT_EQ(QzTimeUtil::getYesterdayString(), "2024-02-29");
    setLocalTime(2025, 1, 1, 0, 0, 0);
    EXPECT_EQ(QzTimeUtil::getTodayLeftTimeString(), "24:00:00");
    EXPECT_EQ(QzTimeUtil::getYesterdayString(), "2024-12-31");
    {
        // In both cases, going back 24 hours would miss yesterday. From 23:30 on the long day it
        // lands at 00:30 of the same day; from 00:30 after the short one it lands at 23:30 two
        // dates earlier.
        const TimeZone berlin("CET-1CEST,M3.5.0,M10.5.0/3");
        setLocalTime(2024, 10, 27, 23, 30, 0); // a day of 25 hours
        EXPECT_EQ(QzTimeUtil::getYesterdayString(), "2024-10-26");
        setLocalTime(2024, 4, 1, 0, 30, 0); // after one of 23
        EXPECT_EQ(QzTimeUtil::getYesterdayString(), "2024-03-31");
    }

    EXPECT_EQ(createKeyWithFile("a/b/c", "f"), "c_f()");
    // The key normally starts with the last part of the path. If nothing follows the last slash,
    // the whole path is kept.
    EXPECT_EQ(createKeyWithFile("a/b/", "f"), "a/b/_f()");
}

TEST(DateDistance, CountsDaysInEitherOrder)
{
    // A date that does not exist or lacks its day gives -1, on whichever side it stands. The 36891
    // days are 101 years of 365 days, 25 leap days, as 1900 has none and 2000 has one, and the
    // step from 1899-12-31 to New Year.
    const std::tuple<const char*, const char*, int> cases[] = {
        {"2020-07-29", "2020/07/29", 0},     {"2020-02-28", "2020-03-01", 2},  {"2020-07-29", "2021-07-29", 365},
        {"1899-12-31", "2001-01-01", 36891}, {"2020-07-29", "2020-13-01", -1}, {"2020-07-29", "2019-02-29", -1},
        {"2020-07-29", "2020-07-00", -1},    {"2020-07-29", "2020-07", -1},
    };
    for (const auto& [from, to, days] : cases) {
        EXPECT_EQ(DateDistance::get(from, to), days) << to;
        EXPECT_EQ(DateDistance::get(to, from), days) << to;
    }
}

TEST(QzHttpClient, AnswersGoToTheNewestFunctionsOfTheirTag)
{
    GameStage test;
    QzHttpClient* client = QzHttpClient::getInstance();
    const SilentNet& net = test.silent().net;
    std::vector<std::string> heard;
    const auto hear = [&](std::string who) {
        return [&heard, who](const std::string& body) { heard.push_back(who + body); };
    };

    // Both requests share the tag Top. The second replaces the function for answers, so even the
    // answer to the first goes to "new". It passes no function for failures, and the one from the
    // first call stays in use.
    client->HttpGet(
        "a", "Top", hear("old"), [&] { heard.push_back("failed"); }, 5);
    client->HttpGet("b", "Top", hear("new"), nullptr, 3);
    // The posted body ends at its first zero byte, whereas a received one keeps such a byte, as
    // the check at the end shows.
    client->HttpPost("c", std::string("score\0rest", 10), "Upload");
    ASSERT_EQ(net.requests.size(), 3u);
    EXPECT_EQ(net.connectSeconds, 3);
    EXPECT_TRUE(net.requests[2].post);
    EXPECT_EQ(net.requests[2].body, "score");

    host::answer(net.requests[0].ticket, 200, std::string("1\0002", 3), "");
    host::answer(net.requests[1].ticket, 500, "", "");
    // No functions were given for Upload, so its failure passes without a sound.
    host::answer(net.requests[2].ticket, 0, "", "no route");
    test.frames(1);
    EXPECT_THAT(heard, ElementsAre(std::string("new1\0002", 6), "failed"));
}

// Sending under the same tag replaces the function that is running at that moment. The client must
// keep it alive until it returns, because it reads its captured name after the second call; 100
// letters are long enough to lie on the heap.
TEST(QzHttpClient, AFunctionMaySendAgainUnderItsOwnTag)
{
    GameStage test;
    std::string heard;
    QzHttpClient::getInstance()->HttpGet(
        "a", "Top",
        [&heard, name = std::string(100, 'x')] {
            QzHttpClient::getInstance()->HttpGet(
                "b", "Top", [] {}, nullptr, 5);
            heard = name;
        },
        nullptr, 5);
    host::answer(test.silent().net.requests[0].ticket, 200, "", "");
    test.frames(1);
    EXPECT_EQ(heard, std::string(100, 'x'));
}

TEST(WordsFilterTree, FindsAndMasksWholeWords)
{
    using enum WordsFilterTree::Match;
    // The list holds awkward entries on purpose: ab begins abc, bd overlaps ab, and one entry is
    // empty. The lone letter x is not reported anywhere, but the single character 糖 is.
    const WordsFilterTree tree({"abc", "ab", "bd", "x", "xyz", "", "外挂", "糖"});
    EXPECT_THAT(tree.findAllSensitiveWords("xabcx", shortest), ElementsAre("ab"));
    EXPECT_THAT(tree.findAllSensitiveWords("xabcx", longest), ElementsAre("abc"));
    EXPECT_THAT(tree.findAllSensitiveWords("abd糖", shortest), ElementsAre("ab", "糖")); // they never overlap
    // Case matters, and 外 alone is just the start of a word.
    EXPECT_THAT(tree.findAllSensitiveWords("AB x a 外", shortest), IsEmpty());
    EXPECT_THAT(tree.findAllSensitiveWords("xyz", shortest), ElementsAre("xyz"));
    // The mask is repeated for each character and not for each byte: two for 外挂 and two for ab.
    // With true, as in the next check, the mask is also wrapped in terminal colour codes.
    EXPECT_EQ(tree.replaceAllSensitiveWords("买外挂ab吧", false, shortest, '*'), "买****吧");
    EXPECT_EQ(tree.replaceAllSensitiveWords("糖吧", true, shortest, '#'), "\033[1;31m#\033[0m吧");
}

TEST(SensitiveWordsTest, JudgesByTheShippedListOrAsksThePlatform)
{
    GameStage test;
    EXPECT_TRUE(isAccepted("甜品法师"));
    EXPECT_FALSE(isAccepted("我是管理员"));

    test.silent().java.onCall = [](const SilentJava::Call& call, java::Argument* answer) {
        *answer = call.method == "verifySensitiveWords";
        return true;
    };
    const int edition = std::exchange(GameDefineData::s_currentProoxyVersion, GameDefineData::velmora);
    EXPECT_TRUE(isAccepted("我是管理员"));
    GameDefineData::s_currentProoxyVersion = edition;
}
