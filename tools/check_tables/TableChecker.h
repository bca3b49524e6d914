#pragma once
#include <string>
#include <vector>

// Loads the tables in a folder and in its "xml" with the game's own loaders, in every language, and follows each
// reference in them, also to the built pictures, skeletons and sounds. It answers one line for each fault, with table,
// row and column. It runs a stage of its own, so none may be open.
std::vector<std::string> checkTables(const std::string& resFolder, const std::string& builtFolder);
