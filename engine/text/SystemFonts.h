#pragma once
#include <string>

// A font that is installed on this machine.
struct SystemFont {
    std::string path;
    int faceNumber = 0;
};

// The sans serif that the system would take for this character; null when no font has it.
const SystemFont* findSystemFont(char32_t character);
