#pragma once
#include "engine/core/Object.h"
#include "engine/core/TextMap.h"
#include <set>

class Skeleton;

// The pictures, skeletons and sounds that the pipeline has built, read as the game reads them. It needs a stage,
// whose search paths it changes.
class BuiltAssets {
public:
    explicit BuiltAssets(const std::string& folder);

    bool hasPicture(const std::string& name) const;
    bool hasSound(const std::string& name) const { return m_files.contains(name); }
    bool hasSkeleton(std::string_view name) const { return m_skeletons.contains(name); }
    bool hasAnimation(std::string_view skeleton, std::string_view animation) const;

private:
    std::set<std::string> m_files;
    TextMap<Strong<Skeleton>> m_skeletons;
};
