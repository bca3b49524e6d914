#pragma once
#include <string>
#include <string_view>

// The shader programs of GlGraphics: their sources, and how they are built.
namespace shaders {

enum Attribute : unsigned { place, texCoord, color, unit };

// A linked program and where its uniforms are; -1 for those that it does not use.
struct Linked {
    unsigned name = 0; // 0: faulty
    int view = -1;
    int threshold = -1;
    int texelSize = -1;
    int time = -1;
    std::string complaint; // the compiler's first, about a faulty one
};

Linked linkPlain(int textureUnits);         // 0: colours alone
Linked linkMarking(int textureUnits);       // for stencils: leaves out what is not above the threshold
Linked linkCustom(std::string_view source); // a fragment shader as engine/FORMATS.md describes it

} // namespace shaders
