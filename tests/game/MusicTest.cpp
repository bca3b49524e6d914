/*
 * Checks which track BGMController plays and how loud, by looking at the voices of the silent
 * speaker. The tests ask the controller for music, run frames or change the music setting, and
 * then read the single voice through playing. A track is told by the end of its path, and 0.8 is
 * the full volume.
 */
#include "Classes/Main/BGMController.h"
#include "Classes/Service/LocalDataSer.h"
#include "engine/test/SilentMachine.h"
#include "tests/support/GameStage.h"
#include <gmock/gmock.h>

using testing::EndsWith;

namespace {

struct Music : testing::Test {
    Music()
    {
        test.writeFile("bgm_home.mp3", "music");
        test.writeFile("game_bar.mp3", "music");
    }

    bool isSilent() const { return test.silent().speaker.voices.empty(); }
    const SilentSpeaker::Voice& playing() const
    {
        const auto& voices = test.silent().speaker.voices;
        EXPECT_EQ(voices.size(), 1u);
        // On an empty list at(0) throws, so a test that expected music stops here instead of
        // reading past the end of the list.
        return voices.at(isSilent() ? 0 : voices.begin()->first);
    }

    GameStage test;
    BGMController* music = BGMController::getInstance();
};

TEST_F(Music, AChangeOfTrackFadesOutAndInOver61FramesEach)
{
    music->playBGM(MusicType::home);
    EXPECT_EQ(playing().volume, 0.8f);
    EXPECT_TRUE(playing().loop);

    music->playBGM(MusicType::bar);
    test.frames(60);
    EXPECT_THAT(playing().path, EndsWith("bgm_home.mp3"));
    test.frames(1);
    EXPECT_THAT(playing().path, EndsWith("game_bar.mp3"));
    EXPECT_EQ(playing().volume, 0);
    test.frames(60);
    EXPECT_LT(playing().volume, 0.8f);
    test.frames(1);
    EXPECT_EQ(playing().volume, 0.8f);
}

TEST_F(Music, StaysLowUntilEachWhoLoweredItHasRecoveredIt)
{
    music->lowerMusicVolume(); // nothing plays yet
    music->playBGM(MusicType::home);
    music->recoverMuiscVolume();
    music->lowerMusicVolume();
    music->lowerMusicVolume();
    music->recoverMuiscVolume();
    // Lowering twice does not lower further: 0.8 * 0.4 = 0.32 and not 0.128. One of the two
    // recoveries is still due, so the music stays low.
    EXPECT_FLOAT_EQ(playing().volume, 0.32f);
    music->recoverMuiscVolume();
    EXPECT_EQ(playing().volume, 0.8f);
}

TEST_F(Music, SwitchedOffItRemembersTheLastRequest)
{
    music->manualOpenBGM();
    EXPECT_TRUE(isSilent());
    music->playBGM(MusicType::home);
    LocalDataSer::getInstance()->setValue(LocalDataType::musicOn, 0);
    EXPECT_EQ(music->manualStopBGM(), MusicType::home);
    music->playBGM(MusicType::bar);
    test.wait(3);
    EXPECT_TRUE(isSilent());

    LocalDataSer::getInstance()->setValue(LocalDataType::musicOn, 1);
    music->manualOpenBGM();
    EXPECT_THAT(playing().path, EndsWith("game_bar.mp3"));
    EXPECT_EQ(playing().volume, 0.8f);
}

TEST_F(Music, SwitchedOffDuringAChangeOfTrackItRemembersTheNewOne)
{
    music->playBGM(MusicType::bar);
    music->playBGM(MusicType::home);
    test.frames(30);
    music->manualStopBGM();
    music->manualOpenBGM();
    EXPECT_THAT(playing().path, EndsWith("bgm_home.mp3"));
}

TEST_F(Music, ThePublisherCanSilenceItForTheWholeProcess)
{
    test.silent().java.onCall = [](const SilentJava::Call&, java::Argument* answer) { return *answer = "0", true; };
    music->playBGM(MusicType::home);
    test.silent().java.onCall = nullptr;
    // Java no longer answers 0 at this point, yet the silence holds, so the first answer keeps its
    // effect.
    music->playBGM(MusicType::bar);
    EXPECT_TRUE(isSilent());
}

} // namespace
