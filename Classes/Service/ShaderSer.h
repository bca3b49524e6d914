#pragma once
#include "Classes/Service/ShaderType.h"
#include "engine/core/Object.h"
#include <string_view>

class Program;

// The game's fragment shaders. All are compiled when the service is made, during loading, so that the
// first frozen enemy does not stall a fight.
class ShaderSer : public Object {
public:
    static ShaderSer* getInstance() { return service<ShaderSer>(); }
    ShaderSer();

    Program* getGLProgram(ShaderType type);        // null, the plain look, for an unknown type
    Program* addGLProgramToCache(ShaderType type); // compiles it anew
};

std::string_view getShaderInfo(ShaderType type); // its file; empty for an unknown type
