#pragma once
#include "Classes/Main/MusicType.h"
#include "engine/core/Object.h"
#include "engine/sound/Sound.h"
#include <optional>

struct AudioInfo;

// Plays one looping background track at a time. Screens ask for theirs; a change fades the old one out
// and the new one in, a second each way. While music is switched off it only remembers what was asked for.
class BGMController : public Object {
public:
    static BGMController* getInstance() { return service<BGMController>(); }
    BGMController();

    void playBGM(MusicType music);
    bool getMusicStatus(); // the player and the publisher both want music

    // The player's switch on the settings page.
    MusicType manualStopBGM();
    void manualOpenBGM() { playBGM(m_remembered); }

    // Around advertisements.
    void pauseBGM() { sound::pause(m_audioId); }
    void resumeBGM() { sound::resume(m_audioId); }

    // Counted: the music is quieter until each who lowered it has recovered it, or a track is asked for.
    void lowerMusicVolume();
    void recoverMuiscVolume();

    void stopCurrentAudio();
    void playCurrentAudio();
    float getCurrentVolume() const;
    void updateAudioVolume() { sound::setVolume(m_audioId, getCurrentVolume()); }

    static AudioInfo getMusicAudioInfo(MusicType music); // no file for an unknown track

private:
    enum class Fade { steady, out, in };

    void stepFade();

    std::optional<bool> m_onlineSwitch;
    MusicType m_current = MusicType::none; // playing or fading out
    MusicType m_next = MusicType::none;
    MusicType m_remembered = MusicType::none;
    Fade m_fade = Fade::steady;
    float m_fadeFactor = 1;
    int m_lowerings = 0;
    int m_audioId = sound::none;
};
