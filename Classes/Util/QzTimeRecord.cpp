/*
 * Counts, per probe, the frames in which time was measured, and builds probe keys from file and
 * function names.
 */
#include "Classes/Util/QzTimeRecord.h"

void QzTimeRecord::refreshFrameRecordInfo()
{
    for (auto& [key, info] : s_dicTimeRecordInfo) {
        if (info.timeInFrame > 0) {
            info.timeInFrame = 0;
            ++info.frames;
        }
    }
}

std::string createKeyWithFile(std::string_view file, std::string_view function)
{
    // A path that ends in a slash stays whole.
    if (const std::size_t slash = file.rfind('/'); slash != file.npos && !file.ends_with('/'))
        file.remove_prefix(slash + 1);
    return std::string(file).append("_").append(function).append("()");
}
