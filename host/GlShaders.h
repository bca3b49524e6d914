#pragma once
#include <string>
#include <string_view>

// The shader programs of GlGraphics: their sources, and how they are built.
namespace shaders {

enum Attribute : unsigned { place, texCoord, color, unit };

// A linked program and where its uniforms are; -1 for those that it does not use.
struct Linked {
    unsigned name = 0; // 0: faulty, and the compiler's words are in the log
    int view = -1;
    int threshold = -1;
    int texelSize = -1;
    int time = -1;
};

Linked linkPlain(int textureUnits);
Linked linkMarking(int textureUnits);       // for stencils: leaves out what is not above the threshold
Linked linkCustom(std::string_view source); // a fragment shader as engine/FORMATS.md describes it

} // namespace shaders
