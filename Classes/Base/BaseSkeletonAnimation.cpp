/*
 * Loads skeletons through the shared cache and plays their animations: looping, once with a
 * follow-up, or once before removal. The one-time calls build on the engine's play(), using its
 * completion callback or the duration it answers.
 */
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Service/SkeletonDataCache.h"

BaseSkeletonAnimation* BaseSkeletonAnimation::create(const std::string& name, float scale)
{
    return make<BaseSkeletonAnimation>(name, scale);
}

void BaseSkeletonAnimation::initSkeleton(const std::string& name, float scale)
{
    Skeleton* skeleton = SkeletonDataCache::getInstance()->getSkeletonData(name, scale);
    setSkeleton(skeleton);
    // A skeleton that could not be loaded counts as size zero.
    m_skeletonSize = skeleton ? skeleton->getSize() * scale : Size::ZERO;
}

Vec2 BaseSkeletonAnimation::getBonePoint(std::string_view name) const
{
    const Bone* bone = getBone(name);
    return bone ? bone->point : Vec2();
}

void BaseSkeletonAnimation::setRepeatAnimation(std::string_view name) { play(name, {.loop = true}); }

float BaseSkeletonAnimation::setOnceAnimation(std::string_view name, const std::string& next,
                                              Function<void()> onComplete)
{
    // The name and the function are captured by value, because they are needed long after this
    // call has returned.
    const auto goOn = [this, next, onComplete] {
        onComplete();
        if (!next.empty())
            setRepeatAnimation(next);
    };
    return play(name, {.onComplete = {this, goOn}});
}

// The node stays a tenth of a second beyond the end: an animation of 1.5 seconds is removed after
// 1.6.
void BaseSkeletonAnimation::setOnceAnimationAndRemove(std::string_view name) { removeSelfWithDelay(play(name) + 0.1f); }

void BaseSkeletonAnimation::removeSelfWithDelay(float seconds)
{
    after(seconds, "removeSelfFunc", {this, &Node::removeSelf});
}
