#pragma once
#include <string>
#include <string_view>
#include <vector>

// Files outside the assets: the downloaded level table, and what the developer's tools read and write.
class QzFileUtil {
public:
    // False when it failed; an earlier file is then untouched.
    [[nodiscard]] static bool saveFileWithPath(std::string_view data, std::string_view path);

    static std::string getFileDirectory(std::string_view name); // of an asset, without the last "/"

    // Both are empty when the file cannot be opened.
    static std::vector<std::string> readLines(const std::string& path);          // its words
    static std::vector<std::string> readLinesWithSpace(const std::string& path); // a last line end adds an empty line

    static std::vector<std::string> getDirectoryFiles(std::string_view folder, bool withFolders); // "." and ".." too
};
