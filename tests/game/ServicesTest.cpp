/*
 * Exercises the game's services one by one on a simulated machine and checks what they leave
 * behind in the store, the log, the speaker, the scene or the drawn pixels. A test builds its own
 * stage before it touches a service, because the language, files and saved values come from that
 * stage while the services are reached through getInstance(). Tests that provoke an assertion
 * announce it first with expectAssertion and then look for it in the log. Time is moved on by
 * frames() and wait(), at sixty frames a second, so limits and delays can be checked to the frame.
 * Static settings of GameDefineData outlive a stage and have to be put back by hand.
 */
#include "Classes/Common/GiftPackManager.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/EnterBGFuncMgr.h"
#include "Classes/Service/EventHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/PhysicsSer.h"
#include "Classes/Service/ShaderSer.h"
#include "Classes/Service/SkeletonDataCache.h"
#include "Classes/Service/TextureSer.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/QzTimeUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/data/Files.h"
#include "engine/data/Store.h"
#include "engine/node/Layer.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/Picture.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/test/SilentMachine.h"
#include "engine/text/Label.h"
#include "tests/support/Folders.h"
#include "tests/support/GameStage.h"
#include "tests/support/Screen.h"
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

LocalDataSer& saved() { return *LocalDataSer::getInstance(); }

// Writes one table row with an attribute for each language known to LanguageInfoManager, so no
// column is missing by accident. The texts go between single quotes without escaping, so an
// apostrophe in one of them would end its attribute early.
std::string languageRow(const std::string& chinese, const std::string& others, const std::string& french)
{
    std::string row = "<row";
    for (const LanguageInfo& language : LanguageInfoManager::getLanguageInfos()) {
        const std::string code = language.code;
        row += " " + code + "='" + (code == "cn" ? chinese : code == "fr" ? french : others) + "'";
    }
    return row + "/>\n";
}

// A call counts once however often the event name occurs among its arguments. The name is wrapped
// in std::string so that it is compared as a string argument.
long countLoginEvents(const TestStage& test)
{
    return std::ranges::count_if(test.silent().java.calls, [](const SilentJava::Call& call) {
        return std::ranges::count(call.arguments, java::Argument(std::string("act_login_first"))) > 0;
    });
}

// The single frame lets the new scene take over. Callers that count frames have to include it.
void showNextScene(TestStage& test)
{
    stage::show(make<Scene>());
    test.frames(1);
}

// Takes the children of the scene's children for labels. A child of another type enters the list
// as null but still counts, so the size also reveals unexpected nodes.
std::vector<Label*> toastsOn(const Scene* scene)
{
    std::vector<Label*> labels;
    for (const Node* toast : scene->getChildren())
        for (Node* label : toast->getChildren())
            labels.push_back(dynamic_cast<Label*>(label));
    return labels;
}

} // namespace

TEST(LocalDataSer, ReadsDefaultsWithoutStoringThem)
{
    GameStage test({.language = 8});
    EXPECT_EQ(saved().getValue(LocalDataType::diamonds), 0);
    EXPECT_EQ(saved().getValue(LocalDataType::musicOn), 1);
    // No language has been saved yet, so the 8 given to the stage comes back.
    EXPECT_EQ(saved().getValue(LocalDataType::language), 8);
    EXPECT_TRUE(saved().isArtifactUnlocked(ArtifactType(9)));
    EXPECT_FALSE(saved().isRuneSKillVisited(SkillType(9)));
    EXPECT_EQ(saved().getLongValue("t"), 0);
    // The fallback "absent" returns only if the key has no entry, which shows that the reads above
    // wrote nothing there.
    EXPECT_EQ(store::getText("LocalDataSerKey_402_0", "absent"), "absent");
    EXPECT_EQ(saved().getStringValue("k", "first"), "first");
    // Texts differ from numbers here: the first call keeps its fallback as the value, so the
    // second fallback is ignored.
    EXPECT_EQ(saved().getStringValue("k", "second"), "first");

    // The edition is a static value shared with later tests. It is swapped for one expectation,
    // which does not end the test on failure, and then put back.
    const int edition = std::exchange(GameDefineData::s_currentProoxyVersion, GameDefineData::noPublisher);
    EXPECT_EQ(LocalDataSer::getDataModelByType(LocalDataType::language).defaultValue, 1);
    GameDefineData::s_currentProoxyVersion = edition;
}

TEST(LocalDataSer, KeepsTheFormOfSavedData)
{
    GameStage test;
    // Stored numbers are read leniently: the leading space and the trailing letters are ignored,
    // so this counts as 12, and subtracting 15 gives the -3 expected below.
    store::setText("LocalDataSerKey_402_7", " 12abc");
    saved().subValue(LocalDataType::diamonds, 15);
    saved().setValue("n", 2147483647);
    // Adding past the largest int wraps round instead of stopping: 2147483647 + 1 is stored as
    // -2147483648.
    saved().addValue("n", 1);
    saved().setLongValue("t", -5'000'000'000);
    saved().setArtifactUnlocked(ArtifactType(9), false);
    saved().setRuneSKillVisited(SkillType(9), true);

    // These keys and texts are the format of players' saves. Long values get the suffix "_llll"
    // and flags become "0" or "1"; a change to either would make existing entries unreadable.
    const std::pair<const char*, const char*> texts[] = {{"LocalDataSerKey_402_7", "-3"},
                                                         {"n", "-2147483648"},
                                                         {"t_llll", "-5000000000"},
                                                         {"artifact_key_9", "0"},
                                                         {"rune_skill_key_9", "1"}};
    for (const auto& [key, text] : texts)
        EXPECT_EQ(store::getText(key), text);
    EXPECT_EQ(saved().getLongValue("t"), -5'000'000'000);
    EXPECT_FALSE(saved().isArtifactUnlocked(ArtifactType(9)));
    // Writing through the plain key must be visible through the type, so the two ways share one
    // entry and the earlier -3 may not linger in a cache.
    saved().setValue("LocalDataSerKey_402_7", 40);
    EXPECT_EQ(saved().getValue(LocalDataType::diamonds), 40);

    using Record = std::array<std::uint8_t, 3>;
    // A record has a fixed size of three bytes. An absent entry gives zeros, a short one is filled
    // up with zeros and a long one is cut.
    store::setBytes("short", std::vector<std::uint8_t>{1, 2});
    store::setBytes("long", std::vector<std::uint8_t>{1, 2, 3, 4});
    EXPECT_THAT(LocalDataSer::getData<Record>("none"), ElementsAre(0, 0, 0));
    EXPECT_THAT(LocalDataSer::getData<Record>("short"), ElementsAre(1, 2, 0));
    EXPECT_THAT(LocalDataSer::getData<Record>("long"), ElementsAre(1, 2, 3));
}

TEST(LanguageService, TranslatesButNeverChangesPlaceholders)
{
    GameStage test({.language = int(LanguageType::french)});
    test.writeFile("language.xml",
                   "<root>\n" + languageRow("好的", "Fine", "Bon") + languageRow("好的", "OK", "") +
                       languageRow("[text]第[n]层", "[text], floor [n]", "Étage [n] de [text]") +
                       languageRow("半价", "50% off", "-50%") + languageRow("奖励", "Reward", "Prix [text]") +
                       languageRow("价格", "Price", "Prix %n %5s") + languageRow("提升50%", "50% up", "50% de plus") +
                       "<row cn='缺少' en='Lacking'/></root>");
    LanguageService* languages = LanguageService::getInstance();

    // The later row's French text is empty and is returned as it is; an empty translation is not a
    // missing one.
    EXPECT_EQ(LanguageService::getText("好的"), "");
    // A percent sign in ordinary words is no placeholder. In "50% de plus" the characters "% d"
    // would even pass for a printf conversion, yet the translation has to be accepted.
    EXPECT_EQ(LanguageService::getText("半价"), "-50%");
    EXPECT_EQ(LanguageService::getText("提升50%"), "50% de plus");
    // Each falls back to its Chinese key: the first two translations bring placeholders that the
    // key lacks, and the third has no French text.
    for (const char* untranslated : {"奖励", "价格", "缺少"})
        EXPECT_EQ(LanguageService::getText(untranslated), untranslated);
    // [text] is looked up as %s and [n] as %d. The French text swaps them, so a caller passing a
    // string and then a number would have them read with the wrong types. The text is therefore
    // refused and the log names the file, the line and the language.
    EXPECT_EQ(LanguageService::getText("%s第%d层"), "%s第%d层");
    EXPECT_THAT(test.log(), HasSubstr("language.xml, line 4: \"fr\""));
    EXPECT_EQ(languages->getWordSpace(), " ");

    languages->setCurrentLanguageType(LanguageType::korean);
    EXPECT_EQ(LanguageService::getText("好的"), "OK");
    // This translation keeps the order of the placeholders, so the same row that was refused in
    // French is used here.
    EXPECT_EQ(LanguageService::getText("%s第%d层"), "%s, floor %d");
    EXPECT_EQ(LanguageService::getText("没有"), "没有");
    // Chinese is the base language: its key names carry no suffix, while other languages append
    // theirs.
    EXPECT_EQ(QzStringUtil::getLanKeyName("name"), "name_ko");
    EXPECT_EQ(languages->getWordSpace(), "");

    languages->setCurrentLanguageType(LanguageType::chinese);
    EXPECT_EQ(LanguageService::getText("好的"), "好的");
    EXPECT_EQ(QzStringUtil::getLanKeyName("name"), "name");
}

TEST(LanguageService, AnUnknownLanguageIsEnglishAndStaysSaved)
{
    GameStage test;
    test.expectAssertion("getLanguageInfoWithIndex");
    // No language has the number 4. The game then runs in English, but the saved number stays, so
    // the fallback does not overwrite the player's entry.
    saved().setValue(LocalDataType::language, 4);
    EXPECT_TRUE(LanguageService::getInstance()->isEnglish());
    EXPECT_EQ(saved().getValue(LocalDataType::language), 4);
    EXPECT_STREQ(LanguageInfoManager::getLanguageInfoWithIndex(12).code, "en");
}

TEST(Hooks, FunctionsAddedDuringARunWaitForTheNext)
{
    GameStage test;
    LanguageService* languages = LanguageService::getInstance();
    EnterBGFuncMgr* background = EnterBGFuncMgr::getInstance();
    std::string heard;
    // The function adds another while the list is being run, so the list grows during its own
    // walk. The added one must wait for the next run, and the walk must survive the growth.
    languages->pushLanguageChangeFunc([&] {
        languages->pushLanguageChangeFunc([&] { heard += 'b'; });
        heard += 'a';
    });
    background->pushEnterBGFunc([&] {
        background->pushEnterBGFunc([&] { heard += 'y'; });
        heard += 'x';
    });
    for (int round = 0; round < 3; ++round) {
        languages->onLanguageChanged();
        background->onEnterBG();
    }
    // Language functions stay registered: the second round gives a and b, the third a and two b's.
    // Background functions are used up by a run: x in the first round, y in the second, nothing in
    // the third.
    EXPECT_EQ(heard, "ax"
                     "aby"
                     "abb");
}

TEST(DailyDataManager, OnlyAnotherDayResetsTheCounts)
{
    // Another day means a different date, not a later one, so an empty entry, a past date and one
    // in 2999 all reset the counts and add a day. On the same date the number of days stays at 5,
    // but 0 is raised to 1.
    const struct {
        const char* lastStart; // null: today
        int daysBefore, daysAfter;
    } cases[] = {{"", 0, 1}, {"2020-01-01", 5, 6}, {"2999-01-01", 5, 6}, {nullptr, 5, 5}, {nullptr, 0, 1}};
    // Each entry starts at "2", so a reset to "0" and an untouched value can be told apart.
    const char* dailyKeys[] = {"ChallengeTimeKey", "DayChallengeBestScore", "dLDKeyTodayWathcADForDiamondCount",
                               "hiimd674211038emxxy7743", "hiimd674212038emxxy7743"};
    for (const auto& each : cases) {
        GameStage test;
        const bool isNewDay = each.lastStart != nullptr;
        store::setText("RecordCurrentDateKey", isNewDay ? each.lastStart : QzTimeUtil::getTodayString());
        saved().setValue(LocalDataType::daysPlayed, each.daysBefore);
        for (const char* key : dailyKeys)
            store::setText(key, "2");
        GiftPackManager* packs = GiftPackManager::getInstance();
        packs->markShownToday(GiftPackType::battlePage);
        // Showing one pack leaves the other available; buying the other then hides that one too
        // for the day.
        EXPECT_TRUE(packs->canShowGiftPackView(GiftPackType::endlessPage));
        packs->markBoughtToday(GiftPackType::endlessPage);

        // Obtaining the manager is the step that compares the dates and resets the counts. It has
        // to come after the saved date, the counts and the pack marks have been prepared.
        DailyDataManager* daily = DailyDataManager::getInstance();
        for (const GiftPackType pack : {GiftPackType::battlePage, GiftPackType::endlessPage})
            EXPECT_EQ(packs->canShowGiftPackView(pack), isNewDay);
        for (const char* key : dailyKeys)
            EXPECT_EQ(store::getText(key), isNewDay ? "0" : "2");
        EXPECT_EQ(store::getText("RecordCurrentDateKey"), QzTimeUtil::getTodayString());
        EXPECT_EQ(saved().getValue(LocalDataType::daysPlayed), each.daysAfter);
        EXPECT_EQ(GlobalData::getInstance()->getFirstLoginToday(), isNewDay);
        EXPECT_EQ(countLoginEvents(test), isNewDay ? 1 : 0);
        daily->addCurrentDayChallengeTime();
        // The count continues from what the day left: 0 + 1 on a new day, 2 + 1 on the same one.
        EXPECT_EQ(daily->getCurrentDayChallengeTimes(), isNewDay ? 1 : 3);
    }
}

TEST(AudioSer, OneEffectStartsFiveTimesInAQuarterSecond)
{
    GameStage test;
    test.writeFile("冰系技能击中音效.mp3", "sound");
    AudioSer* audio = AudioSer::getInstance();
    // Counts how many of the requests got a voice; a refused one answers sound::none and adds 0.
    const auto startsOf = [&](EffectType effect, int requests) {
        int starts = 0;
        while (requests-- > 0)
            starts += audio->playEffect(effect) != sound::none;
        return starts;
    };

    EXPECT_EQ(startsOf(EffectType::iceHit, 2), 2);
    test.frames(10);
    // Two of the five starts are already used up, so three of the nine requests succeed.
    EXPECT_EQ(startsOf(EffectType::iceHit, 9), 3);
    // The limit belongs to the effect and not to its file, so this effect still has its full five.
    EXPECT_EQ(startsOf(EffectType::iceCast, 9), 5); // the same file
    showNextScene(test);
    // With the frame of the scene change, fourteen frames or 0.233 seconds have passed since the
    // first two starts. They still count, and changing the scene has not cleared them.
    test.frames(3);
    EXPECT_EQ(startsOf(EffectType::iceHit, 9), 0);
    // The fifteenth frame completes the quarter second. Only the two starts of frame 0 expire; the
    // three of frame 10 go on counting.
    test.frames(1);
    EXPECT_EQ(startsOf(EffectType::iceHit, 9), 2);
    audio->clearData();
    EXPECT_EQ(startsOf(EffectType::iceHit, 9), 5);
    // Numbers without a playable sound, negative or far too large ones included, must answer
    // sound::none instead of failing.
    EXPECT_EQ(startsOf(EffectType(22), 1) + startsOf(EffectType(500), 1) + startsOf(EffectType(-1), 1), 0);
}

TEST(AudioSer, KeepsToVolumesStopsAndTheSoundSwitch)
{
    GameStage test;
    test.writeFile("主角脚步1.mp3", "sound");
    AudioSer* audio = AudioSer::getInstance();
    SilentSpeaker& speaker = test.silent().speaker;
    audio->preloadEffects();
    EXPECT_THAT(speaker.preloaded, testing::Contains(EndsWith("主角脚步1.mp3")));

    const int plain = audio->playEffect(EffectType::footstep1);
    // The true makes this voice stoppable, and the volume given replaces the effect's own 0.2.
    const int stoppable = audio->playEffect(EffectType::footstep1, true, 0.7f);
    EXPECT_EQ(speaker.voices.at(plain).volume, 0.2f);
    EXPECT_EQ(speaker.voices.at(stoppable).volume, 0.7f);
    // stopEffect ends the stoppable voice and clearData ends the one started next. The voice begun
    // without the flag plays on, which is why its key alone remains.
    audio->stopEffect(EffectType::footstep1);
    audio->playEffect(EffectType::footstep1, true);
    audio->clearData();
    EXPECT_THAT(speaker.voices, ElementsAre(testing::Key(plain)));

    // Emptied so that only the two requests made with the sound off are judged, one by type and
    // one by file name.
    speaker.started.clear();
    saved().setValue(LocalDataType::soundOn, 0);
    audio->playEffect(EffectType::footstep1);
    audio->playEffect("主角脚步1.mp3");
    EXPECT_THAT(speaker.started, IsEmpty());
}

TEST(PhysicsSer, BoxesReplaceABodyAndPolygonsJoinIt)
{
    GameStage test;
    test.expectAssertion("resetPhysicsBodyBitmask");
    const GLBitmask masks{1, 1, 0};
    Node* node = test.scene()->add(make<Node>(), {.at = {500, 500}});
    // Points are offsets from the node at (500, 500); the answer holds the tags of the shapes
    // lying there.
    const auto tagsAt = [&](Vec2 point) {
        std::vector<int> tags;
        for (const PhysicsShape* shape : test.scene()->getPhysics().shapesAt(Vec2(500, 500) + point))
            tags.push_back(shape->getTag());
        return tags;
    };

    PhysicsSer::tiePhysicsCircle(node, masks, 1, 80);
    EXPECT_THAT(tagsAt({-70, 0}), ElementsAre(1));
    // The box takes the circle's place: (-70, 0) lay within the radius of 80 and is empty
    // afterwards.
    PhysicsSer::tiePhysicsBox(node, masks, 2, {20, 20});
    // The corners are (100, 0), (200, 0) and (200, 100); the 7 has no partner and is dropped.
    // (180, 20) lies inside this triangle and (120, 80) outside. The polygon joins the box's body
    // and reports that body's tag 2, not the 3 passed here.
    PhysicsSer::tiePhysicsPolygon(node, masks, 3, "100,0,200,0,200,100,7", false);
    EXPECT_THAT(tagsAt({-70, 0}), IsEmpty());
    EXPECT_THAT(tagsAt({0, 0}), ElementsAre(2));
    EXPECT_THAT(tagsAt({180, 20}), ElementsAre(2));
    EXPECT_THAT(tagsAt({120, 80}), IsEmpty());
    PhysicsSer::setPhysicsBodyDisable(node);
    EXPECT_THAT(tagsAt({0, 0}), IsEmpty());

    Node* ring = test.scene()->add(make<Node>());
    // A node without a body may be disabled without complaint, but resetting its masks raises the
    // announced assertion.
    PhysicsSer::setPhysicsBodyDisable(ring);
    PhysicsSer::resetPhysicsBodyBitmask(ring, masks);
    EXPECT_THAT(test.log(), HasSubstr("resetPhysicsBodyBitmask"));
    PhysicsSer::tiePhysicsCircle(ring, masks, 4, 100, false);
    EXPECT_EQ(ring->getBody()->getFirstShape().getCorners().size(), 6u);
}

TEST(AnimationSer, BuildsTheBattlesAnimationsUntilItUnloads)
{
    GameStage test;
    // Bullets 1 and 2 share image 7, and the later row decides: "2_20" gives two frames at twenty
    // a second. No picture is written for image 8.
    test.writeFile("bullet_config.xml",
                   R"(<root><row bullet_id="1" image_id="7" frames="3"/><row bullet_id="2" image_id="7" frames="2_20"/>
                                                 <row bullet_id="3" image_id="8" frames="1"/></root>)");
    for (int i = 1; i <= 5; ++i) {
        // Picture number i is i pixels wide, so a frame's width tells which picture it shows.
        test.writePicture(QzStringUtil::format("map_brick_dynamic_thorn_%d.png", i), i, 1);
        test.writePicture(QzStringUtil::format("bullet_7_%d.png", i), i, 1);
    }
    const auto numbersOf = [](const FrameAnimation* animation) {
        std::vector<float> widths;
        for (const SpriteFrame* frame : animation->frames)
            widths.push_back(frame->getSize().width);
        return widths;
    };
    AnimationSer* animations = AnimationSer::getInstance();
    animations->load();

    EXPECT_THAT(numbersOf(animations->getAnimation(AnimType::thornsRising)), ElementsAre(1, 2, 3, 4, 5, 4));
    // The end 99 lies beyond the last frame and is cut back to it.
    EXPECT_THAT(numbersOf(animations->getRangeAnimation(AnimType::thornsSinking, 2, 99)), ElementsAre(5, 4, 3, 2, 1));
    // More frames are asked for than there are pictures, so the animation ends with the fifth.
    EXPECT_THAT(numbersOf(animations->createTempAnimation("bullet_7_", 9, 10)), ElementsAre(1, 2, 3, 4, 5));
    EXPECT_EQ(animations->getAnimationFrame(AnimType::bullet, 2, 7)->getSize().width, 2);
    // Two frames at twenty a second last 0.1 seconds. Bullets are looked up by image number here,
    // not by bullet number.
    EXPECT_FLOAT_EQ(animations->getAnimate(AnimType::bullet, 7).getDuration(), 0.1f);
    EXPECT_TRUE(animations->hasBulletAnim(7));
    EXPECT_FALSE(animations->hasBulletAnim(8));
    EXPECT_EQ(animations->getAnimation(AnimType::xmasLights), nullptr);

    auto* bullet = test.scene()->add(make<Sprite>());
    bullet->run(animations->getRepeatForever(AnimType::bullet, 7));
    // Image 8 has no animation, yet the result must still be something a sprite can run.
    bullet->run(animations->getRepeatForever(AnimType::bullet, 8));
    animations->unload();
    EXPECT_EQ(animations->getAnimation(AnimType::thornsRising), nullptr);
    // A running animation outlives unload(). Eleven frames are 0.183 seconds, so the second round
    // of 0.1 is 0.083 in and shows its second picture, two pixels wide.
    test.frames(11);
    EXPECT_EQ(bullet->getWidth(), 2);
}

TEST(ShaderSer, EveryLookHasAShippedProgram)
{
    Screen test({.assetFolder = folders::assets()}); // whose driver complains of a faulty source
    findShippedAssets();
    for (int type = 1; type <= 13; ++type) {
        EXPECT_TRUE(files::exists(getShaderInfo(ShaderType(type)))) << type;
        EXPECT_NE(ShaderSer::getInstance()->getGLProgram(ShaderType(type)), nullptr);
    }
    // Asking for the programs has made the driver read each source, so an empty log means that
    // none was faulty.
    EXPECT_EQ(test.log(), "");
    EXPECT_EQ(ShaderSer::getInstance()->getGLProgram(ShaderType(14)), nullptr);
}

TEST(SkeletonDataCache, ARemovedSkeletonLivesOnInItsNodes)
{
    GameStage test;
    SkeletonDataCache* cache = SkeletonDataCache::getInstance();
    // The failed lookup must not be remembered, since the same name succeeds once the files exist.
    EXPECT_EQ(cache->getSkeletonData("blob"), nullptr);
    test.writePicture("blob.png", 4, 4);
    test.writeFile("blob.atlas", R"({"frames": [[0, 0, 4, 4]]})");
    test.writeFile("blob.json", R"({"width": 10, "height": 10, "bones": [{"name": "root"}], "animations": {},
        "slots": [{"name": "body", "bone": "root", "frame": 0, "box": [0, 0, 10, 10]}]})");

    // The weak pointer watches the skeleton without keeping it alive. The cache goes by name
    // alone, so asking again with 3 instead of 2 returns the same object.
    const Weak<Skeleton> first = cache->getSkeletonData("blob", 2);
    ASSERT_TRUE(first);
    EXPECT_EQ(cache->getSkeletonData("blob", 3), first.get());
    Node* node = test.scene()->add(make<SkeletonNode>(first.get()));
    cache->removeSkeletonData("blob");
    test.frames(2);
    EXPECT_TRUE(first);
    // The old skeleton is still held by its node, so the new one cannot share its address and the
    // comparison is reliable.
    EXPECT_NE(cache->getSkeletonData("blob"), first.get());
    node->removeSelf();
    test.frames(1);
    EXPECT_FALSE(first);
}

TEST(TextureSer, BrightensAPictureButNotTheAirAroundIt)
{
    Screen test;
    // The first 5000 pixels, the upper fifty lines, are opaque and the rest is fully transparent.
    const std::vector<std::uint8_t> rows[] = {{20, 100, 0, 255}, {0, 0, 0, 0}};
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < 100 * 100; ++i)
        pixels.insert(pixels.end(), rows[i / 5000].begin(), rows[i / 5000].end());
    pictures::add("aim_line.png", make<SpriteFrame>(make<Texture>(pixels, 100, 100), Rect(0, 0, 100, 100)));

    SpriteFrame* light = TextureSer::getInstance()->getLightSpriteFrame("aim_line.png");
    Texture* gray = KprCommon::graylightWithSprite(make<Sprite>("aim_line.png"), false, 0);
    test.scene()->add(make<ColorLayer>(Color4B{0, 0, 90, 255}));
    test.scene()->add(make<Sprite>(light), {.at = {200, 200}});
    test.scene()->add(make<Sprite>(make<SpriteFrame>(gray, Rect(0, 0, 100, 100))), {.at = {400, 200}});
    test.frames(1);
    // Brightening adds 200 to each channel and stops at 255: 20 becomes 220, 100 becomes 255 and 0
    // becomes 200. The transparent half stays clear, so the layer's blue shows through below.
    EXPECT_EQ(test.pixelAt({200, 225}), (Color3B{220, 255, 200}));
    EXPECT_EQ(test.pixelAt({200, 175}), (Color3B{0, 0, 90}));
    EXPECT_EQ(test.pixelAt({400, 225}), (Color3B{44, 44, 44}));
    EXPECT_EQ(test.log(), "");
    EXPECT_EQ(TextureSer::getInstance()->getLightSpriteFrame("nowhere.png"), nullptr);
}

TEST(BackKeyHelper, ThePressGoesToTheTopmostVisibleNode)
{
    GameStage test;
    BackKeyHelper* backKey = BackKeyHelper::getInstance();
    std::string heard;
    const auto open = [&](char name) {
        Node* dialog = test.scene()->add(make<Node>());
        backKey->push(dialog, [&heard, name] { heard += name; });
        return dialog;
    };
    Node* home = open('h');
    Node* board = open('b');
    Node* question = test.scene()->add(make<Node>());
    // The function removes its own entry while it runs and uses its captured name afterwards.
    // Forty characters are too long to sit inside the string object, so a helper that ran the
    // stored function in place would read freed memory here.
    backKey->push(question, [&, name = std::string(40, 'q')] {
        backKey->pop(question);
        question->removeSelf();
        heard += name.front();
    });
    // The entry outlives its node, so the helper has to notice that the node is gone and pass the
    // press on.
    open('x')->removeSelf(); // and never popped
    test.frames(1);

    test.pressBack();
    test.pressBack();
    board->setVisible(false);
    test.pressBack();
    backKey->addLock();
    backKey->addLock();
    // Locks are counted: after two additions and one removal the press is still swallowed.
    backKey->subLock();
    test.pressBack();
    EXPECT_EQ(heard, "qbh");

    backKey->subLock();
    test.pressBack();
    backKey->push(home, [&] { heard += '2'; });
    // One pop leaves home without either of its functions, and the board is still hidden, so the
    // last press does nothing.
    backKey->pop(home);
    test.pressBack();
    EXPECT_EQ(heard, "qbhh");
}

TEST(EventHelper, ListenersLastAsLongAsTheyWereAskedTo)
{
    GameStage test;
    test.expectAssertion("addListener");
    std::string heard;
    // Listeners get the data as an untyped pointer; sender and listener have to agree that it is a
    // std::string.
    const auto note = [](char name) { return [name](void* data) { *static_cast<std::string*>(data) += name; }; };
    const auto send = [&] {
        heard.clear();
        EventHelper::dispatchEvent("E", &heard);
        return heard;
    };
    Node* node = test.scene()->add(make<Node>());
    EventHelper::addGlobalListener("E", note('g'));
    EventHelper::addListener("E", note('s'), nullptr);
    EventHelper::addListener("E", note('n'), node);
    EventHelper::addOneTimeListener("E", note('1'));

    // The scene's listeners may come in any order, but the global one has to be last.
    EXPECT_THAT(send(), testing::AllOf(testing::UnorderedElementsAre('s', 'n', '1', 'g'), EndsWith("g")));
    EventHelper::removeLister(node);
    EXPECT_EQ(send(), "sg");
    EventHelper::addOneTimeListener("E", note('1'));
    // The scene takes its listeners along, even the one-time listener that never fired; only the
    // global one is left.
    showNextScene(test);
    EXPECT_EQ(send(), "g");
    EventHelper::addListener("E", nullptr, nullptr);
    EXPECT_THAT(test.log(), HasSubstr("addListener"));
}

TEST(ToastUtil, OnlyTheNewestToastShows)
{
    GameStage test;
    ToastUtil::showToastCenter("one");
    ToastUtil::showToastTop("two", 0, true);
    test.frames(2);
    ToastUtil::showToastWithPoint("three", {300, 400}, 0.5f);
    // Asserted, because front() on an empty list would be undefined.
    ASSERT_EQ(toastsOn(test.scene()).size(), 1u);
    const Label* label = toastsOn(test.scene()).front();
    EXPECT_EQ(label->getText(), "three");

    // The toast waits 0.5 seconds. At 1.15 seconds it has risen 60 from the given 400 and begun to
    // fade; by 1.7 it is gone.
    test.wait(0.45f);
    EXPECT_FALSE(label->isVisible());
    test.wait(0.7f);
    EXPECT_TRUE(label->isVisible());
    EXPECT_NEAR(label->getY(), 460, 3);
    EXPECT_NEAR(label->getOpacity(), 210, 5);
    test.wait(0.55f);
    EXPECT_THAT(toastsOn(test.scene()), IsEmpty());

    ToastUtil::showPlayVideoFailed();
    // The previous toast goes with its scene, and the next one must not rely on it.
    showNextScene(test);
    ToastUtil::showVideoADLoading();
    EXPECT_EQ(toastsOn(test.scene()).size(), 1u);
}
