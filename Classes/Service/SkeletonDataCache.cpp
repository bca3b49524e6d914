/*
 * Looks skeletons up by name and reads them on a miss. The scale is no part of the key: a name
 * cached at scale 1 is returned as it is when asked for at scale 2.
 */
#include "Classes/Service/SkeletonDataCache.h"
#include "Classes/Util/LogUtil.h"
#include "engine/skeleton/Skeleton.h"

Skeleton* SkeletonDataCache::getSkeletonData(std::string_view name, float scale)
{
    if (const auto cached = m_skeletons.find(name); cached != m_skeletons.end())
        return cached->second;
    LogUtil::log("skelton:%.*s 无缓存，新创建", int(name.size()), name.data());
    return createSkeletonData(name, scale);
}

Skeleton* SkeletonDataCache::createSkeletonData(std::string_view name, float scale)
{
    // emplace would leave an old entry in place, so it has to go first.
    removeSkeletonData(name);
    Skeleton* skeleton = skeletons::get(name, scale);
    // A failed reading is not kept, so the next request tries again.
    if (skeleton)
        m_skeletons.emplace(name, skeleton);
    return skeleton;
}

void SkeletonDataCache::removeSkeletonData(std::string_view name)
{
    m_skeletons.erase(std::string(name));
    skeletons::drop(name); // with its texture
}
