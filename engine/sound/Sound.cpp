/*
 * Starts sounds through the machine's speaker and hands out the ids by which they are stopped,
 * paused or changed. play() and preload() first resolve the file with findSound(), which logs a
 * missing name once. Volumes are brought into the range 0 to 1 on the way.
 */
#include "engine/sound/Sound.h"
#include "engine/app/Machine.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/data/Files.h"
#include <algorithm>
#include <set>

namespace {

struct Sounds : Object {
    int lastId = 0;
    std::set<std::string, std::less<>> reportedMissing;
};

std::string findSound(std::string_view file)
{
    std::string path = files::findPath(file);
    // The set remembers names already logged, and its stored copy supplies the terminated text
    // that the log needs.
    auto& reported = service<Sounds>()->reportedMissing;
    if (path.empty() && !file.empty() && !reported.contains(file))
        writeLog("The sound %s is missing", reported.emplace(file).first->c_str());
    return path;
}

// NaN fails the comparison and becomes 0.
float withinRange(float volume) { return volume > 0 ? std::min(volume, 1.0f) : 0; }

} // namespace

int sound::play(std::string_view file, How how)
{
    const std::string path = findSound(file);
    // A sound that can't start uses up an id too, so the ids handed out may have gaps.
    const int id = ++service<Sounds>()->lastId;
    return !path.empty() && machine().speaker->start(id, path, withinRange(how.volume), how.loop) ? id : none;
}

void sound::preload(std::string_view file)
{
    if (const std::string path = findSound(file); !path.empty())
        machine().speaker->preload(path);
}

void sound::stop(int id) { machine().speaker->stop(id); }

void sound::pause(int id) { machine().speaker->setPaused(id, true); }

void sound::resume(int id) { machine().speaker->setPaused(id, false); }

void sound::setVolume(int id, float volume) { machine().speaker->setVolume(id, withinRange(volume)); }

void sound::shutDown()
{
    if (Speaker* speaker = machine().speaker) // the application may outlive its machine
        speaker->stopAll();
}
