/*
 * Resolves names against the tool folder. Saving goes through the same lookup as reading, so a
 * tool finds again what another has written.
 */
#include "Classes/Util/Developer/ToolFolder.h"
#include "Classes/Util/QzFileUtil.h"
#include "engine/app/Window.h"
#include "engine/data/Files.h"
#include <filesystem>

std::string toolPath(std::string_view name)
{
    const std::string writable = files::writableFolder();
    return std::filesystem::absolute(window::setting("dev.toolFolder", writable)) / name;
}

bool saveToolFile(std::string_view name, std::string_view content)
{
    const std::filesystem::path path = toolPath(name);
    // This error needs no handling: without the folder, the write below gives false.
    std::error_code toldByTheWrite;
    std::filesystem::create_directories(path.parent_path(), toldByTheWrite);
    return QzFileUtil::saveFileWithPath(content, path.string());
}
