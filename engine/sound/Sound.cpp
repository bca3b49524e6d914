#include "engine/sound/Sound.h"
#include "engine/app/Machine.h"
#include "engine/core/Object.h"
#include "engine/data/Files.h"
#include <algorithm>
#include <map>

namespace {

struct State {
    float volume;
    bool paused = false;
};

struct Sounds : Object {
    int lastId = 0;
    std::map<int, State> states;
};

float audible(float volume) { return volume > 0 ? std::min(volume, 1.0f) : 0; }

template <class Change>
void change(int id, Change apply)
{
    std::map<int, State>& states = service<Sounds>()->states;
    if (const auto found = states.find(id); found != states.end()) {
        apply(found->second);
        machine().speaker->change(id, found->second.volume, found->second.paused);
    }
}

} // namespace

int sound::play(std::string_view file, How how)
{
    const std::string path = files::findPath(file);
    Sounds& sounds = *service<Sounds>();
    if (path.empty() || !machine().speaker->start(++sounds.lastId, path, audible(how.volume), how.loop))
        return none;
    sounds.states[sounds.lastId] = {audible(how.volume)};
    return sounds.lastId;
}

void sound::preload(std::string_view file)
{
    if (const std::string path = files::findPath(file); !path.empty())
        machine().speaker->preload(path);
}

void sound::stop(int id)
{
    if (service<Sounds>()->states.erase(id))
        machine().speaker->stop(id);
}

void sound::pause(int id)
{
    change(id, [](State& state) { state.paused = true; });
}

void sound::resume(int id)
{
    change(id, [](State& state) { state.paused = false; });
}

void sound::setVolume(int id, float volume)
{
    change(id, [volume](State& state) { state.volume = audible(volume); });
}

void sound::shutDown()
{
    for (const auto& [id, state] : std::exchange(service<Sounds>()->states, {}))
        machine().speaker->stop(id);
}
