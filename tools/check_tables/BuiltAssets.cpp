/*
 * Walks the folder of built assets once, loads atlases and skeletons by the engine's own readers,
 * and afterwards answers from what was found.
 */
#include "tools/check_tables/BuiltAssets.h"
#include "engine/data/Files.h"
#include "engine/picture/Picture.h"
#include "engine/skeleton/Skeleton.h"
#include <filesystem>

BuiltAssets::BuiltAssets(const std::string& folder)
{
    std::error_code missing; // every reference will say so
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, missing)) {
        const std::filesystem::path& file = entry.path();
        const std::string name = file.stem();
        m_files.insert(file.filename());
        // The loaders below find files by bare name, so the search path must be the file's own
        // folder. The last folder stays set afterwards, and the caller has to set its own.
        files::setSearchPaths({file.parent_path()});
        if (file.extension() == ".plist" && files::exists(name + ".tex"))
            pictures::loadAtlas(name);
        else if (file.extension() == ".json" && file.parent_path().parent_path().filename() == "skeleton")
            if (Skeleton* skeleton = skeletons::get(name, 1))
                m_skeletons[name] = skeleton;
    }
}

// A picture is either a frame of a loaded atlas or a file by itself.
bool BuiltAssets::hasPicture(const std::string& name) const { return pictures::find(name) || m_files.contains(name); }

bool BuiltAssets::hasAnimation(std::string_view skeleton, std::string_view animation) const
{
    const auto found = m_skeletons.find(skeleton);
    return found != m_skeletons.end() && found->second->hasAnimation(animation);
}
