#pragma once
#include "engine/core/TextMap.h"

// What assets/list.tsv names: every picture, skeleton and sound that the game has or is going to have.
class AssetList {
public:
    explicit AssetList(std::string_view tsv);

    bool hasPicture(std::string_view name) const { return m_pictures.contains(name); }
    bool hasSound(std::string_view name) const { return m_sounds.contains(name); }
    bool hasSkeleton(std::string_view name) const { return m_skeletons.contains(name); }
    bool hasAnimation(std::string_view skeleton, std::string_view animation) const;

private:
    // Each with the list's description of it.
    TextMap<std::string> m_pictures;
    TextMap<std::string> m_sounds;
    TextMap<std::string> m_skeletons;
};
