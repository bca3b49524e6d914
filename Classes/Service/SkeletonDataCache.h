#pragma once
#include "engine/core/Object.h"
#include "engine/core/TextMap.h"

class Skeleton;

// Reads each skeleton once for all the characters and props that show it. A scene's resource set
// removes its skeletons when it is left; nodes that still show one keep it until they go.
class SkeletonDataCache : public Object {
public:
    static SkeletonDataCache* getInstance() { return service<SkeletonDataCache>(); }

    // Null when the files cannot be read. The scale of the first reading stays.
    Skeleton* getSkeletonData(std::string_view name, float scale = 1);
    Skeleton* createSkeletonData(std::string_view name, float scale = 1); // reads it anew
    void removeSkeletonData(std::string_view name);

private:
    TextMap<Strong<Skeleton>> m_skeletons;
};
