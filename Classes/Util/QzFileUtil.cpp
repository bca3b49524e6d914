/*
 * Reads, writes and lists files for callers that work with whole contents. The two readers differ
 * in what they split at: readLines() at any white space, readLinesWithSpace() at line ends only.
 */
#include "Classes/Util/QzFileUtil.h"
#include "engine/data/Files.h"
#include <fstream>

bool QzFileUtil::saveFileWithPath(std::string_view data, std::string_view path) { return files::write(path, data); }

std::string QzFileUtil::getFileDirectory(std::string_view name)
{
    const std::string path = files::findPath(name);
    // A path without a slash has no folder part and gives an empty text.
    const std::size_t slash = path.rfind('/');
    return slash != path.npos ? path.substr(0, slash) : "";
}

std::vector<std::string> QzFileUtil::readLines(const std::string& path)
{
    std::vector<std::string> words;
    std::ifstream file(path);
    for (std::string word; file >> word;)
        words.push_back(word);
    return words;
}

std::vector<std::string> QzFileUtil::readLinesWithSpace(const std::string& path)
{
    std::vector<std::string> lines;
    // The stream is still good after the last line break, so "a" with a line break gives "a" and
    // an empty line. An empty file gives one empty line, a missing one none.
    for (std::ifstream file(path); file.good();)
        std::getline(file, lines.emplace_back());
    return lines;
}

std::vector<std::string> QzFileUtil::getDirectoryFiles(std::string_view folder, bool withFolders)
{
    std::vector<std::string> names;
    // A folder that does not exist gets no "." and "..".
    if (withFolders && files::folderExists(folder))
        names = {".", ".."};
    for (const files::Entry& entry : files::list(folder))
        if (withFolders || !entry.isFolder)
            names.push_back(entry.name);
    return names;
}
