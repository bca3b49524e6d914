/*
 * Caches skeletons by name and plays their animations on nodes. A SkeletonNode keeps the clock and
 * the callback, while its Pose owns the bones. update() moves the clock, passes it to the pose and
 * only then reports completed rounds. play(), a new skeleton and a new life each raise
 * m_playNumber, by which update() notices that a callback has replaced the play it is reporting.
 */
#include "engine/skeleton/Skeleton.h"
#include "engine/picture/Painter.h"
#include "engine/skeleton/Pose.h"
#include "engine/skeleton/SkeletonReader.h"
#include <algorithm>
#include <cmath>

namespace {

// Thirty frames make half a second, although their sum in floats falls short of it.
constexpr float timeTolerance = 1e-4f;
constexpr float mostRoundsPerFrame = 16; // so that no speed, however absurd, hangs a frame

struct SkeletonCache : Object {
    TextMap<Strong<Skeleton>> byName;
};

} // namespace

Skeleton::Skeleton(std::unique_ptr<const Rig> rig) : m_rig(std::move(rig)) {}

Skeleton::~Skeleton() = default;

Size Skeleton::getSize() const { return m_rig->size; }

bool Skeleton::hasAnimation(std::string_view name) const { return m_rig->findAnimation(name); }

float Skeleton::getDuration(std::string_view animation) const
{
    const Rig::Animation* found = m_rig->findAnimation(animation);
    return found ? found->duration : 0;
}

std::vector<std::string> Skeleton::getSlots() const
{
    std::vector<std::string> names;
    for (const Rig::Slot& slot : m_rig->slots)
        names.push_back(slot.name);
    return names;
}

Skeleton* skeletons::get(std::string_view name, float scale)
{
    // The scale counts only when the name isn't cached yet, since the cache goes by name alone. A
    // failed read isn't stored, so the next call tries again.
    auto& cached = service<SkeletonCache>()->byName;
    if (const auto found = cached.find(name); found != cached.end())
        return found->second;
    std::unique_ptr<const Rig> rig = readRig(std::string(name), scale);
    if (!rig)
        return nullptr;
    return cached[std::string(name)] = make<Skeleton>(std::move(rig));
}

void skeletons::drop(std::string_view name)
{
    if (service<SkeletonCache>()->byName.erase(std::string(name)))
        pictures::dropTexture(std::string(name) + ".png");
}

SkeletonNode::SkeletonNode(Skeleton* skeleton) { setSkeleton(skeleton); }

SkeletonNode::~SkeletonNode() = default;

void SkeletonNode::startNewLife()
{
    PictureNode::startNewLife();
    m_play.onComplete = nullptr;
    ++m_playNumber;
}

void SkeletonNode::setSkeleton(Skeleton* skeleton)
{
    m_skeleton = skeleton;
    m_pose = skeleton ? std::make_unique<Pose>(rig()) : nullptr;
    m_play = {};
    m_playing = false;
    ++m_playNumber;
}

float SkeletonNode::play(std::string_view name, Play how)
{
    // An unknown name holds the shown pose and lasts 0 seconds, so the next update() completes it
    // once, even with loop set.
    const Rig::Animation* animation = m_pose ? rig().findAnimation(name) : nullptr;
    if (m_pose)
        m_pose->start(animation, how.loop, how.speed);
    // The pose must take loop and speed before this, as how is moved from here.
    m_play = std::move(how);
    m_time = 0;
    m_duration = animation ? animation->duration : 0;
    m_playing = true;
    ++m_playNumber;
    updateWhileInScene();
    return m_duration;
}

void SkeletonNode::setCrossFade(std::string_view from, std::string_view to, float seconds)
{
    if (m_pose)
        m_pose->setCrossFade(rig().findAnimation(from), rig().findAnimation(to), seconds);
}

const Bone* SkeletonNode::getBone(std::string_view name) const
{
    return m_pose ? m_pose->watch(rig().findBone(name)) : nullptr;
}

const Bone* SkeletonNode::getBoneOfSlot(std::string_view name) const
{
    const int slot = m_pose ? rig().findSlot(name) : -1;
    return slot < 0 ? nullptr : m_pose->watch(rig().slots[slot].bone);
}

std::vector<std::string> SkeletonNode::getSlotNames() const
{
    std::vector<std::string> names;
    if (m_pose)
        for (const Rig::Slot& slot : rig().slots)
            names.push_back(slot.name);
    return names;
}

void SkeletonNode::setHiddenSlots(const std::vector<std::string>& names)
{
    if (m_pose)
        m_pose->setHiddenSlots(names);
}

void SkeletonNode::setSkin(std::string_view name)
{
    if (!m_pose)
        return;
    // An unknown name leaves the present skin.
    if (const auto skin = rig().skins.find(name); skin != rig().skins.end())
        m_pose->setSkin(skin->second);
}

void SkeletonNode::update(float dt)
{
    const float seconds = std::max(0.f, dt * m_speed);
    int rounds = 0;
    if (m_playing) {
        if (m_duration > 0)
            m_time += std::max(0.f, seconds * m_play.speed);
        if (m_play.loop && m_duration > 0) {
            // With a duration of 0.5, a time of 1.2 makes two rounds and leaves 0.2. Beyond 16
            // rounds the time restarts at 0 and just 16 are reported.
            const float whole = std::floor((m_time + timeTolerance) / m_duration);
            rounds = int(std::min(whole, mostRoundsPerFrame));
            m_time = whole > mostRoundsPerFrame ? 0 : m_time - whole * m_duration;
        } else if (m_time + timeTolerance >= m_duration) {
            rounds = 1;
            // The pose rests exactly on the last moment, not past it.
            m_time = m_duration;
            m_playing = false;
        }
    }
    // Runs even when nothing plays, so that a cross-fade can finish, and before the callbacks, so
    // that they find the new bones.
    if (m_pose)
        m_pose->advance(seconds, m_time);
    if (rounds == 0)
        return;

    // A callback may release this node or start another play, which overwrites m_play; hence the
    // strong reference and the local callback.
    const Strong<SkeletonNode> held = this;
    const Function<void()> onComplete = m_playing ? m_play.onComplete : std::move(m_play.onComplete);
    // A new play inside the callback ends the loop, as the remaining rounds belong to the old one.
    for (const unsigned play = m_playNumber; rounds > 0 && play == m_playNumber; --rounds)
        onComplete();
}

void SkeletonNode::draw(Painter& painter)
{
    if (m_pose)
        m_pose->draw(painter, getWorldMatrix(), getLook());
}
