/*
 * Makes a uniquely named folder among the system's temporary files, reads and writes files in it,
 * and removes it with its contents on destruction.
 */
#include "tests/support/ScratchFolder.h"
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace fs = std::filesystem;

ScratchFolder::ScratchFolder() : m_path(fs::temp_directory_path() / "sugarspell-test-XXXXXX")
{
    if (!mkdtemp(m_path.data()))
        throw std::runtime_error("cannot make " + m_path);
    // Only now, because mkdtemp needs the X's at the very end of the name.
    m_path += '/';
}

ScratchFolder::~ScratchFolder()
{
    std::error_code ignored;
    fs::remove_all(m_path, ignored);
}

std::string ScratchFolder::write(std::string_view name, std::string_view content) const
{
    fs::create_directories(fs::path(path(name)).parent_path());
    std::ofstream(path(name), std::ios::binary) << content;
    return path(name);
}

std::string ScratchFolder::read(std::string_view name) const
{
    // A file that cannot be opened reads as an empty string.
    return (std::ostringstream() << std::ifstream(path(name), std::ios::binary).rdbuf()).str();
}
