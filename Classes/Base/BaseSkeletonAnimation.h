#pragma once
#include "engine/skeleton/Skeleton.h"

// A skeleton on the screen: characters, chests, effects. An unreadable skeleton leaves it empty, and an
// animation that it lacks is over in the next frame, so that whoever waits for it goes on.
class BaseSkeletonAnimation : public SkeletonNode {
public:
    BaseSkeletonAnimation() = default;
    BaseSkeletonAnimation(const std::string& name, float scale) { initSkeleton(name, scale); }
    static BaseSkeletonAnimation* create(const std::string& name, float scale = 1);
    void initSkeleton(const std::string& name, float scale);

    Size getSkeletonSize() const { return m_skeletonSize; } // at the scale that it was made with
    Vec2 getBonePoint(std::string_view name) const;         // in its own space; (0, 0) when there is no such bone

    void setRepeatAnimation(std::string_view name);
    // At its end the function runs, then the next animation loops, if one is named. Answers its seconds.
    float setOnceAnimation(std::string_view name, const std::string& next = {}, Function<void()> onComplete = {});
    void setOnceAnimationAndRemove(std::string_view name);
    void removeSelfWithDelay(float seconds);

private:
    Size m_skeletonSize;
};
