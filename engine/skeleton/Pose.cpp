/*
 * Turns a moment of an animation into placed bones and draws the slots' pictures on them. start()
 * and advance() move the clock and mark the bones stale through changed(). placeBones() then
 * samples the tracks, blends in the animation that is fading out and combines each bone with its
 * parent. It runs in draw(), or straight away once a bone is watched.
 */
#include "engine/skeleton/Pose.h"
#include "engine/picture/Painter.h"
#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float radiansPerDegree = std::numbers::pi_v<float> / 180;

// Scales, leans, turns, moves.
Matrix matrixOf(const Rig::Channels& bone)
{
    const Matrix upright = {bone[Rig::scaleX], 0,           bone[Rig::lean] * bone[Rig::scaleY], bone[Rig::scaleY],
                            bone[Rig::x],      bone[Rig::y]};
    if (bone[Rig::rotation] == 0)
        return upright;
    const float sine = std::sin(bone[Rig::rotation] * radiansPerDegree);
    const float cosine = std::cos(bone[Rig::rotation] * radiansPerDegree);
    return Matrix{cosine, sine, -sine, cosine, upright.x, upright.y} * Matrix{upright.a, 0, upright.c, upright.d};
}

void blend(Rig::Channels& bone, const Rig::Channels& other, float share)
{
    for (int channel = 0; channel < Rig::channelCount; ++channel) {
        // An angle takes the short way round: from 350 to 10 the difference is -340, which becomes
        // 20.
        const float way = other[channel] - bone[channel];
        bone[channel] += share * (channel == Rig::rotation ? std::remainder(way, 360.f) : way);
    }
}

} // namespace

Pose::Pose(const Rig& rig)
    : m_rig(rig), m_skin(&rig.defaultSkin), m_hiddenSlots(rig.slots.size()), m_channels(rig.bones.size()),
      m_bones(rig.bones.size())
{
}

void Pose::start(const Rig::Animation* animation, bool loop, float speed)
{
    m_held = !animation;
    if (m_held)
        return;

    // m_now still holds the old animation here and must be copied before it is overwritten. Stored
    // pairs never contain null, so m_fading has an animation whenever its share is above 0.
    m_fadingShare = 0;
    for (const CrossFade& fade : m_crossFades) {
        if (fade.from == m_now.animation && fade.to == animation) {
            m_fading = m_now;
            m_fadingShare = 1;
            m_fadeSeconds = fade.seconds;
        }
    }
    m_now = {animation, 0, loop, speed};
    changed();
}

void Pose::advance(float seconds, float timeInAnimation)
{
    // While the pose is held, a cross-fade stands still too.
    if (m_held || (timeInAnimation == m_now.time && m_fadingShare <= 0))
        return;
    m_now.time = timeInAnimation;
    if (m_fadingShare > 0) {
        // A step of 0.05 takes a quarter off the share of a 0.2 second fade. setCrossFade() stores
        // only times above 0, so the divisor is never 0.
        m_fadingShare -= seconds / m_fadeSeconds;
        m_fading.time += seconds * m_fading.speed;
        if (m_fading.loop && m_fading.animation->duration > 0)
            m_fading.time = std::fmod(m_fading.time, m_fading.animation->duration);
    }
    changed();
}

void Pose::setCrossFade(const Rig::Animation* from, const Rig::Animation* to, float seconds)
{
    std::erase_if(m_crossFades, [&](const CrossFade& fade) { return fade.from == from && fade.to == to; });
    // Zero seconds or a null animation just removes the pair.
    if (from && to && seconds > 0) {
        m_crossFades.push_back({from, to, seconds});
        m_fadingChannels.resize(m_channels.size());
    }
}

const Bone* Pose::watch(int bone)
{
    if (bone < 0)
        return nullptr;
    // The returned pointer lasts as long as the Pose, because m_bones never changes its size.
    // Placing at once fills in the bone before the caller reads it.
    if (!m_bones[bone].watched) {
        m_watched = m_bones[bone].watched = true;
        placeBones();
    }
    return &m_bones[bone].shown;
}

void Pose::setHiddenSlots(const std::vector<std::string>& names)
{
    for (std::size_t slot = 0; slot < m_hiddenSlots.size(); ++slot)
        m_hiddenSlots[slot] = std::ranges::find(names, m_rig.slots[slot].name) != names.end();
}

void Pose::draw(Painter& painter, const Matrix& space, const Look& look)
{
    if (!m_placed)
        placeBones();
    for (std::size_t index = 0; index < m_rig.slots.size(); ++index) {
        const Rig::Slot& slot = m_rig.slots[index];
        const Rig::Picture& picture = (*m_skin)[index];
        const PlacedBone& bone = m_bones[slot.bone];
        if (m_hiddenSlots[index] || !picture.frame || bone.alpha == 0)
            continue;
        // Rounds to the nearest step: alpha 0.5 gives 128.
        const Look own = {faded(look.color, int(bone.alpha * 255 + 0.5f)), look.program,
                          slot.adds ? Blend::add : look.blend};
        painter.addPicture(*picture.frame, space * bone.space * picture.place, own);
    }
}

void Pose::changed()
{
    m_placed = false;
    if (m_watched)
        placeBones();
}

void Pose::placeBones()
{
    sample(m_now, m_channels);
    if (m_fadingShare > 0) {
        sample(m_fading, m_fadingChannels);
        for (std::size_t index = 0; index < m_channels.size(); ++index)
            blend(m_channels[index], m_fadingChannels[index], m_fadingShare);
    }

    // Parents stand earlier in the list, so their space and alpha are already final when a child
    // multiplies by them.
    for (std::size_t index = 0; index < m_bones.size(); ++index) {
        PlacedBone& bone = m_bones[index];
        bone.space = matrixOf(m_channels[index]);
        bone.alpha = std::clamp(m_channels[index][Rig::alpha], 0.f, 1.f);
        if (const int parent = m_rig.bones[index].parent; parent >= 0) {
            bone.space = m_bones[parent].space * bone.space;
            bone.alpha *= m_bones[parent].alpha;
        }
        if (bone.watched)
            bone.shown = {{bone.space.x, bone.space.y}, std::atan2(bone.space.b, bone.space.a) / radiansPerDegree};
    }
    m_placed = true;
}

void Pose::sample(const Moment& moment, std::vector<Rig::Channels>& channels) const
{
    // Going back to the setup pose wipes the last sample and its blending; a channel without a
    // track would otherwise keep stale values.
    for (std::size_t index = 0; index < channels.size(); ++index)
        channels[index] = m_rig.bones[index].setup;
    if (moment.animation)
        for (const Rig::Track& track : moment.animation->tracks)
            channels[track.bone][track.channel] = track.valueAt(moment.time);
}
