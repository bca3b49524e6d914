/*
 * Finds, reads, writes and lists files. Relative names are looked up in the search folders in
 * order, and hits are remembered until the folders change; absolute names go straight to the disk.
 * Reading goes through that lookup, while writing puts relative names under the writable folder
 * and replaces the target by a rename. Failures are answered with empty results or false, and
 * failed reads of a found file and failed writes are logged too.
 */
#include "engine/data/Files.h"
#include "engine/app/Host.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <memory>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

struct CloseFile {
    void operator()(std::FILE* file) const { std::fclose(file); }
};
using File = std::unique_ptr<std::FILE, CloseFile>;

struct SearchPaths : Object {
    std::vector<std::string> folders = {host::setup().assetFolder}; // each ends in a separator
    TextMap<std::string> found;
};

bool isAbsolute(std::string_view name) { return name.starts_with('/'); }

// The first place at which the name stands for a thing of this type, or "".
std::string search(std::string_view name, fs::file_type type)
{
    const auto fits = [type](const std::string& path) {
        // With an error code, a missing path simply doesn't fit instead of throwing.
        std::error_code missing;
        return fs::status(path, missing).type() == type;
    };
    if (name.empty())
        return {};
    if (std::string path(name); isAbsolute(name))
        return fits(path) ? path : "";
    // Works on a copy of the folder, as the name is appended to it.
    for (std::string path : service<SearchPaths>()->folders)
        if (fits(path += name))
            return path;
    return {};
}

template <class Content>
Content readWhole(std::string_view name)
{
    const std::string path = files::findPath(name);
    if (path.empty())
        return {};
    std::error_code error;
    const std::uintmax_t size = fs::file_size(path, error);
    const File file(std::fopen(path.c_str(), "rb"));
    Content content(error ? 0 : size, 0);
    // An empty file skips the read, since its buffer may have no address. To the caller it looks
    // the same as a failed read.
    if (error || !file || (size > 0 && std::fread(content.data(), 1, size, file.get()) != size)) {
        writeLog("Cannot read %s", path.c_str());
        return {};
    }
    return content;
}

bool writeToDisk(const std::string& path, std::string_view text)
{
    const File file(std::fopen(path.c_str(), "wb"));
    // The text must have reached the disk before write() renames the file; otherwise a crash could
    // leave the new name with missing content.
    return file && (text.empty() || std::fwrite(text.data(), 1, text.size(), file.get()) == text.size()) &&
           std::fflush(file.get()) == 0 && fsync(fileno(file.get())) == 0;
}

} // namespace

void files::setSearchPaths(std::vector<std::string> folders)
{
    const std::string& root = host::setup().assetFolder;
    // With the root /game/, "maps" becomes /game/maps/. The closing slash matters because search()
    // appends names directly.
    for (std::string& folder : folders) {
        if (!isAbsolute(folder))
            folder.insert(0, root);
        if (!folder.ends_with('/'))
            folder += '/';
    }
    // Comes last, so the given folders take precedence over the root.
    folders.push_back(root);

    SearchPaths& paths = *service<SearchPaths>();
    paths.folders = std::move(folders);
    // Remembered paths may be wrong under the new order.
    paths.found.clear();
}

std::string files::findPath(std::string_view name)
{
    TextMap<std::string>& found = service<SearchPaths>()->found;
    // Misses are not remembered, so a file that turns up later is found.
    if (const auto known = found.find(name); known != found.end())
        return known->second;

    std::string path = search(name, fs::file_type::regular);
    if (!path.empty() && !isAbsolute(name)) // assets stay where they are; other files come and go
        found.emplace(name, path);
    return path;
}

bool files::exists(std::string_view name) { return !findPath(name).empty(); }

bool files::folderExists(std::string_view name) { return !search(name, fs::file_type::directory).empty(); }

std::string files::readText(std::string_view name) { return readWhole<std::string>(name); }

std::vector<std::uint8_t> files::readBytes(std::string_view name) { return readWhole<std::vector<std::uint8_t>>(name); }

std::string files::writableFolder() { return host::setup().writableFolder; }

bool files::write(std::string_view path, std::string_view text)
{
    const std::string target = (isAbsolute(path) ? "" : writableFolder()).append(path);
    // Lies in the target's folder, so the rename stays within one file system and swaps the files
    // in one step. Until then the old content remains whole.
    const std::string beside = target + ".new";
    if (writeToDisk(beside, text) && std::rename(beside.c_str(), target.c_str()) == 0)
        return true;

    writeLog("Cannot write %s: %s", target.c_str(), std::strerror(errno));
    unlink(beside.c_str());
    return false;
}

std::vector<files::Entry> files::list(std::string_view folder)
{
    std::vector<Entry> entries;
    std::error_code error;
    // A folder that isn't found gives an empty path, which sets the error, and the list stays
    // empty.
    for (fs::directory_iterator entry(search(folder, fs::file_type::directory), error), end; !error && entry != end;
         entry.increment(error)) {
        // An entry that goes away meanwhile is listed as no folder.
        std::error_code vanished;
        entries.push_back({entry->path().filename().string(), entry->is_directory(vanished)});
    }
    // The system promises no order of its own.
    std::ranges::sort(entries, {}, &Entry::name);
    return entries;
}
