#pragma once
#include "Classes/Service/EffectType.h"
#include "engine/core/Object.h"
#include "engine/sound/Sound.h"
#include <array>

struct AudioInfo {
    std::string_view file = "";
    float volume = 1;
};

// Plays the short sounds of screens and battles, unless the player has switched them off. One effect
// starts at most five times in a quarter of a second, so that a hail of hits does not become a roar.
class AudioSer : public Object {
public:
    static AudioSer* getInstance() { return service<AudioSer>(); }

    // Answers the sound's id, or sound::none. A volume below 0 means the effect's own.
    int playEffect(EffectType effect, bool stoppable = false, float volume = -1);
    void playEffect(std::string_view file, float volume = 1); // without any limit
    void stopEffect(EffectType effect);                       // its last stoppable start

    void preloadEffects();
    void clearData(); // at a change of scene: stops what is stoppable, lifts the limits

    static const AudioInfo& getEffectAudioInfo(EffectType effect);
    static const AudioInfo& getCacheEffectAudioInfo(EffectType effect) { return getEffectAudioInfo(effect); }

private:
    struct Playing {
        std::array<double, 5> placesFreeAt{}; // on the frame clock
        int stoppableId = sound::none;
    };
    std::array<Playing, effectTypeCount> m_playing;
};
