/*
 * Puts shader sources together from pieces and links them into programs for GlGraphics. All share
 * one vertex shader and one numbering of attributes, so the vertex layout holds whichever program
 * is in use. A faulty program comes back with the name 0 and the first line of the complaint.
 */
#include "host/GlShaders.h"
#include "engine/app/Machine.h"
#include <GLES2/gl2.h>
#include <cstring>

namespace shaders {
namespace {

// Turns points into GL's range of -1 to 1, with the origin at the lower left: in a view of 540 x
// 960 the place (270, 960) becomes (0, 1).
constexpr std::string_view vertexSource = R"(
attribute vec2 a_place;
attribute vec2 a_texCoord;
attribute vec4 a_color;
attribute float a_unit;
uniform vec2 u_view;
varying vec2 v_texCoord;
varying vec4 v_color;
varying float v_unit;
void main()
{
    v_texCoord = a_texCoord;
    v_color = a_color;
    v_unit = a_unit;
    gl_Position = vec4(a_place / u_view * 2.0 - 1.0, 0.0, 1.0);
})";

// Left to itself the card reads a shrunken picture from copies smaller than it is shown, which
// blurs it. The bias takes the next larger one.
constexpr std::string_view prelude = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec2 v_texCoord;
varying vec4 v_color;
#define CRISPLY -0.75
)";

// u_texture is never set and so keeps GL's initial 0, the first texture unit. The #line directive
// restarts the count, so that complaints give lines of the custom source.
constexpr std::string_view customPrelude = R"(
uniform sampler2D u_texture;
uniform vec2 u_texelSize;
uniform float u_time;
vec4 texel(vec2 at) { return texture2D(u_texture, at, CRISPLY); }
#line 1
)";

// This language cannot index samplers by a varying, so each unit has its line.
std::string paintSource(int textureUnits)
{
    if (textureUnits == 0)
        return "vec4 paint() { return v_color; }\n";
    std::string source = "varying float v_unit;\nuniform sampler2D u_textures[" + std::to_string(textureUnits) +
                         "];\nvec4 paint() {\nif (v_unit < -0.5) return v_color;\n";
    // For two units this writes a test for below 0.5, then a plain return for unit 1. The halves
    // leave room for inexact interpolation. With a single unit there is no test, and every
    // textured quad reads it, as drawInRuns() needs.
    for (int unit = 0; unit < textureUnits; ++unit) {
        if (unit + 1 < textureUnits)
            source += "if (v_unit < " + std::to_string(unit) + ".5) ";
        source += "return v_color * texture2D(u_textures[" + std::to_string(unit) + "], v_texCoord, CRISPLY);\n";
    }
    return source + "}\n";
}

std::string firstComplaint(GLuint object, decltype(&glGetShaderInfoLog) getLog)
{
    char text[256] = {};
    getLog(object, sizeof text, nullptr, text);
    return {text, std::strcspn(text, "\n")};
}

bool attach(GLuint program, GLenum kind, std::string_view source, std::string& complaint)
{
    const GLuint shader = glCreateShader(kind);
    const char* text = source.data();
    // The length is passed along because a string_view need not end in a zero.
    const GLint length = GLint(source.size());
    glShaderSource(shader, 1, &text, &length);
    glCompileShader(shader);
    GLint compiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled)
        glAttachShader(program, shader);
    else
        complaint = firstComplaint(shader, glGetShaderInfoLog);
    glDeleteShader(shader); // an attached one goes with its program
    return compiled;
}

Linked link(const std::string& fragmentSource)
{
    const GLuint program = glCreateProgram();
    GLint linked = GL_FALSE;
    std::string complaint;
    if (attach(program, GL_VERTEX_SHADER, vertexSource, complaint) &&
        attach(program, GL_FRAGMENT_SHADER, std::string(prelude) + fragmentSource, complaint)) {
        // Locations count only if bound before linking.
        glBindAttribLocation(program, place, "a_place");
        glBindAttribLocation(program, texCoord, "a_texCoord");
        glBindAttribLocation(program, color, "a_color");
        glBindAttribLocation(program, unit, "a_unit");
        glLinkProgram(program);
        glGetProgramiv(program, GL_LINK_STATUS, &linked);
        if (!linked)
            complaint = firstComplaint(program, glGetProgramInfoLog);
    }
    if (!linked) {
        glDeleteProgram(program);
        return {.complaint = complaint};
    }

    const auto uniform = [&](const char* name) { return glGetUniformLocation(program, name); };
    constexpr GLint units[Batch::mostTextures] = {0, 1, 2, 3, 4, 5, 6, 7};
    // glUniform1iv() acts on the program in use. It stays in use afterwards, which does no harm,
    // as useProgram() chooses anew for each batch.
    glUseProgram(program);
    glUniform1iv(uniform("u_textures"), Batch::mostTextures, units); // those beyond the array are ignored
    return {program, uniform("u_view"), uniform("u_threshold"), uniform("u_texelSize"), uniform("u_time")};
}

} // namespace

Linked linkPlain(int textureUnits)
{
    return link(paintSource(textureUnits) + "void main() { gl_FragColor = paint(); }");
}

// A discarded pixel never reaches the stencil, so only the visible shape is marked: at a threshold
// of 0.5 an alpha of 0.5 is left out. The colour does not matter, since setMixing() closes the
// colour mask.
Linked linkMarking(int textureUnits)
{
    return link(paintSource(textureUnits) + R"(
uniform float u_threshold;
void main()
{
    if (paint().a <= u_threshold)
        discard;
    gl_FragColor = vec4(0.0);
})");
}

Linked linkCustom(std::string_view source) { return link(std::string(customPrelude).append(source)); }

} // namespace shaders
