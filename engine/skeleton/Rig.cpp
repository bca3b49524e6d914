/*
 * Looks up animations, bones and slots by name, with null or -1 for a missing one, and computes a
 * track's value at a time.
 */
#include "engine/skeleton/Rig.h"
#include <algorithm>

namespace {

template <class Named>
int indexOf(const std::vector<Named>& list, std::string_view name)
{
    const auto found = std::ranges::find(list, name, &Named::name);
    return found == list.end() ? -1 : int(found - list.begin());
}

} // namespace

float Rig::Track::valueAt(float time) const
{
    // next is the first key later than time, so the divisor below is above 0 even at a jump. Keys
    // (0, 10) and (2, 30) give 15 at 0.5.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin())
        return next->value;
    const Key& last = next[-1];
    if (next == keys.end())
        return last.value;
    return last.value + (next->value - last.value) * (time - last.time) / (next->time - last.time);
}

const Rig::Animation* Rig::findAnimation(std::string_view name) const
{
    const auto found = animations.find(name);
    return found == animations.end() ? nullptr : &found->second;
}

int Rig::findBone(std::string_view name) const { return indexOf(bones, name); }

int Rig::findSlot(std::string_view name) const { return indexOf(slots, name); }
