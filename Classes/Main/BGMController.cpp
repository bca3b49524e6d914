/*
 * Keeps one background track playing and moves between tracks with a fade that advances after each
 * update of the loop. A request for another track only sets the goal; stepFade() lowers the
 * volume, changes the file at silence and raises it again. The volume is always worked out anew
 * from the base, the fade and the lowerings, so these can overlap without upsetting one another.
 */
#include "Classes/Main/BGMController.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LocalDataSer.h"
#include "engine/app/Loop.h"
#include "engine/node/Events.h"
#include <algorithm>

namespace {

constexpr float baseVolume = 0.8f;
constexpr float loweredShare = 0.4f;
// Adding one frame's length at each update brings the factor from 0 to 1 in one second.
constexpr float fadeStep = frameInterval;

// By MusicType.
constexpr const char* trackFiles[] = {
    "",
    "bgm_home.mp3",
    "game_normal_1.mp3",
    "game_normal_2.mp3",
    "game_normal_3.mp3",
    "game_normal_4.mp3",
    "game_normal_5.mp3",
    "game_normal_6.mp3",
    "game_normal_7.mp3",
    "game_elite.mp3",
    "game_boss_1.mp3",
    "game_boss_2.mp3",
    "game_boss_3.mp3",
    "game_boss_heart.mp3",
    "game_boss_victory.mp3",
    "game_boss_endless.mp3",
    "game_lobby.mp3",
    "game_bar.mp3",
    "settlement_success.mp3",
    "settlement_fail.mp3",
};

} // namespace

BGMController::BGMController() { events::listenForever(loop::afterUpdate, {this, &BGMController::stepFade}); }

void BGMController::playBGM(MusicType music)
{
    if (!getMusicStatus()) {
        m_remembered = music;
        return;
    }
    m_lowerings = 0;
    resumeBGM(); // the advertisement that paused it may have gone with its scene
    if (music == m_current)
        return;
    if (m_current == MusicType::none) {
        m_current = music;
        m_fade = Fade::steady;
        m_fadeFactor = 1; // a fade to no track may have been under way
        playCurrentAudio();
    } else {
        // The fade starts from the present factor: a track that had only risen to 0.4 is gone in
        // 0.4 seconds. During a fade-out a new request just replaces the goal.
        m_next = music;
        m_fade = Fade::out;
    }
}

bool BGMController::getMusicStatus()
{
    // The publisher's switch is asked for once and then kept; the player's own setting is read
    // afresh at each call.
    if (!m_onlineSwitch)
        m_onlineSwitch = PlatformHelper::getInstance()->getOnlineIntValue("music_switch", 1) != 0;
    return *m_onlineSwitch && LocalDataSer::getInstance()->getValue(LocalDataType::musicOn) != 0;
}

MusicType BGMController::manualStopBGM()
{
    stopCurrentAudio();
    // In a fade-out the track already asked for is remembered, not the one that is leaving.
    m_remembered = m_fade == Fade::out ? m_next : m_current;
    m_current = MusicType::none;
    m_fade = Fade::steady;
    m_fadeFactor = 1;
    return m_remembered;
}

void BGMController::lowerMusicVolume()
{
    if (m_audioId == sound::none)
        return;
    ++m_lowerings;
    updateAudioVolume();
}

void BGMController::recoverMuiscVolume()
{
    if (m_audioId == sound::none)
        return;
    // playBGM() sets the count to 0, so a recovery that comes after it must not push the count
    // below that.
    m_lowerings = std::max(m_lowerings - 1, 0);
    updateAudioVolume();
}

void BGMController::stopCurrentAudio() { sound::stop(std::exchange(m_audioId, sound::none)); }

void BGMController::playCurrentAudio()
{
    stopCurrentAudio();
    m_audioId = sound::play(getMusicAudioInfo(m_current).file, {.volume = getCurrentVolume(), .loop = true});
}

float BGMController::getCurrentVolume() const
{
    // Lowered music plays at 0.8 times 0.4, or 0.32, however many have lowered it; halfway through
    // a fade that is 0.16.
    return baseVolume * m_fadeFactor * (m_lowerings > 0 ? loweredShare : 1);
}

AudioInfo BGMController::getMusicAudioInfo(MusicType music)
{
    const auto index = static_cast<std::size_t>(music);
    // An index beyond the table falls back to entry 0 instead of reading past the end.
    return {trackFiles[index < std::size(trackFiles) ? index : 0], 1};
}

void BGMController::stepFade()
{
    if (m_fade == Fade::steady)
        return;
    m_fadeFactor += m_fade == Fade::in ? fadeStep : -fadeStep;
    if (m_fade == Fade::out && m_fadeFactor <= 0) {
        // The new track becomes the current one before playCurrentAudio(), which looks up its
        // file, and the factor is 0 by then, so it starts in silence.
        m_current = m_next;
        m_fade = Fade::in;
        m_fadeFactor = 0;
        playCurrentAudio();
    } else if (m_fade == Fade::in && m_fadeFactor >= 1) {
        m_fade = Fade::steady;
        m_fadeFactor = 1;
    }
    updateAudioVolume();
}
