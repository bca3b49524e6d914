#pragma once
#include <string>

// An empty folder that goes with the object: for files that must outlive a TestStage, or exist before it.
class ScratchFolder {
public:
    ScratchFolder();
    ScratchFolder(const ScratchFolder&) = delete;
    ~ScratchFolder();

    std::string path(std::string_view name = "") const { return m_path + std::string(name); } // "": with a separator
    std::string write(std::string_view name, std::string_view content) const; // makes its folders; answers the path
    std::string read(std::string_view name) const;

private:
    std::string m_path;
};
