#pragma once
#include <string>
#include <string_view>

// The developer's tools read and write in the folder of the setting "dev.toolFolder", or else in the
// writable folder.
std::string toolPath(std::string_view name);

// Makes the folders on the way; false, with a log line, when it cannot write.
bool saveToolFile(std::string_view name, std::string_view content);
