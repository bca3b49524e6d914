#pragma once
#include "engine/core/TextMap.h"
#include <string>

// What the program finds out about the place where it runs.
namespace settings {

constexpr const char* fileName = "settings.txt"; // in the data folder

using Map = TextMap<std::string>;

// Lines of NAME = VALUE; "#" begins a comment line. A missing file holds none. Other lines are left out
// and reported by their number, never by their text, which may hold a key.
Map read(const std::string& path);
bool addLine(Map& settings, std::string_view line); // false when it is no NAME = VALUE

std::string usualDataFolder(); // the user's own; ends in a separator

// The game's number for the setting "language", else for the user's locale.
int deviceLanguage(const Map& settings);
int languageNumber(std::string_view name); // "zh_TW.UTF-8", "ja" or a number; English for all it does not know

} // namespace settings
