/*
 * Ties each look to a shader file and keeps the compiled programs in the engine's program cache
 * under the file's name. The constructor compiles the whole table; after that getGLProgram
 * normally just finds the program, and compiles it only when the cache does not have it.
 */
#include "Classes/Service/ShaderSer.h"
#include "Classes/Util/Assertion.h"
#include "engine/data/Files.h"
#include "engine/picture/Program.h"

namespace {

struct Shader {
    ShaderType type;
    std::string_view file;
};

// The order of the rows is free, as they are searched by type. A new ShaderType needs a row here,
// or it gets no program.
constexpr Shader shaders[] = {
    {ShaderType::gray, "gray.fsh"},        {ShaderType::bloom, "bloom_2.fsh"},
    {ShaderType::poison, "poison.fsh"},    {ShaderType::fire, "fire.fsh"},
    {ShaderType::frozen, "frozen.fsh"},    {ShaderType::gold, "gold.fsh"},
    {ShaderType::test, "test_shader.fsh"}, {ShaderType::bulletShadow, "bullet_shadow.fsh"},
    {ShaderType::outline, "outline.fsh"},  {ShaderType::solidColor, "solid_color.fsh"},
    {ShaderType::loseHp, "lose_hp.fsh"},   {ShaderType::white, "white.fsh"},
    {ShaderType::danger, "danger.fsh"},
};

} // namespace

ShaderSer::ShaderSer()
{
    for (const Shader& shader : shaders)
        addGLProgramToCache(shader.type);
}

Program* ShaderSer::getGLProgram(ShaderType type)
{
    Program* program = programs::find(getShaderInfo(type));
    return expect(program) ? program : addGLProgramToCache(type);
}

Program* ShaderSer::addGLProgramToCache(ShaderType type)
{
    const std::string_view file = getShaderInfo(type);
    if (file.empty())
        return nullptr;
    auto* program = make<Program>(files::readText(file), file);
    // The key must be the same text that getGLProgram looks for, or each request would compile the
    // shader again.
    programs::add(file, program);
    return program;
}

std::string_view getShaderInfo(ShaderType type)
{
    for (const Shader& shader : shaders)
        if (shader.type == type)
            return shader.file;
    return {};
}
