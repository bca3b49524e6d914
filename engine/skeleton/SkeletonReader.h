#pragma once
#include <memory>
#include <string>

struct Rig;

// Reads NAME.json, NAME.atlas and NAME.png (see FORMATS.md). Null, and a line in the log, when one is unusable.
std::unique_ptr<const Rig> readRig(const std::string& name, float scale);
