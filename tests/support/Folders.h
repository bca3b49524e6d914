#pragma once
#include <string>

// Where tests find things. Each path ends in a separator.
namespace folders {

std::string source(); // the checkout
std::string build();  // the programs
std::string assets(); // what the pipeline made

} // namespace folders
