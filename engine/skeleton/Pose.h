#pragma once
#include "engine/skeleton/Rig.h"
#include "engine/skeleton/Skeleton.h"

class Painter;
struct Look;

// One node's own state of a rig: which moment of which animation it shows, in which skin, and where that
// puts the bones. They are placed only when somebody looks. For the engine alone.
class Pose {
public:
    explicit Pose(const Rig& rig);

    // Goes to the start of the animation. Null: what is shown now stays.
    void start(const Rig::Animation* animation, bool loop, float speed);
    void advance(float seconds, float timeInAnimation);
    void setCrossFade(const Rig::Animation* from, const Rig::Animation* to, float seconds);

    const Bone* watch(int bone); // from now on it follows every change at once; null for -1
    void setHiddenSlots(const std::vector<std::string>& names);
    void setSkin(const Rig::Skin& skin) { m_skin = &skin; }
    void draw(Painter& painter, const Matrix& space, const Look& look);

private:
    struct Moment {
        const Rig::Animation* animation = nullptr; // null: the setup pose
        float time = 0;
        bool loop = false;
        float speed = 0;
    };
    struct CrossFade {
        const Rig::Animation* from;
        const Rig::Animation* to;
        float seconds;
    };
    struct PlacedBone {
        Matrix space;
        float alpha = 1;
        bool watched = false;
        Bone shown;
    };

    void changed();
    void placeBones();
    void sample(const Moment& moment, std::vector<Rig::Channels>& channels) const;

    const Rig& m_rig;
    const Rig::Skin* m_skin;
    std::vector<bool> m_hiddenSlots;
    std::vector<CrossFade> m_crossFades;

    Moment m_now;
    Moment m_fading; // the animation before, which runs on while its share falls
    float m_fadingShare = 0;
    float m_fadeSeconds = 0;
    bool m_held = false;

    std::vector<Rig::Channels> m_channels;
    std::vector<Rig::Channels> m_fadingChannels;
    std::vector<PlacedBone> m_bones;
    bool m_placed = false;
    bool m_watched = false;
};
