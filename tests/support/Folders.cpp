/*
 * Joins each folder macro, a string literal from the build, with a slash.
 */
#include "tests/support/Folders.h"

std::string folders::source() { return SOURCE_FOLDER "/"; }
std::string folders::build() { return BUILD_FOLDER "/"; }
std::string folders::assets() { return ASSET_FOLDER "/"; }
