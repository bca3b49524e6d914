/*
 * Paints batches of quads with OpenGL ES and keeps account of the textures and programs they need.
 * draw() aims at the window or at a texture, uploads the vertices once, then sets the mixing and
 * issues the calls batch by batch. A graphics card gets a batch whole, while the processor gets it
 * in runs of quads that share one texture and one of its copies. The constructor binds both
 * buffers for good, and draw() and pointAtQuad() rely on that. The display's context must be
 * current throughout.
 */
#include "host/GlGraphics.h"
#include "engine/core/Log.h"
#include "host/Display.h"
#include "host/GlShaders.h"
#include "host/Overdraw.h"
#include <GLES2/gl2.h>
#include <algorithm>
#include <cmath>
#include <cstddef>
#include <malloc.h>
#include <unordered_map>
#include <utility>

namespace {

constexpr int quadsPerCall = 65536 / 4;     // indices have 16 bits
constexpr int smallerCopies = 2;            // more would mix the neighbours in an atlas
constexpr GLenum textureBaseLevel = 0x813C; // of version 3
constexpr GLenum textureMaxLevel = 0x813D;

std::string_view glText(GLenum name)
{
    const GLubyte* text = glGetString(name);
    return text ? reinterpret_cast<const char*>(text) : "";
}

// Two triangles to a quad, split from corner 0 to corner 2, so the corners must run around it: the
// second quad gets 4, 5, 6 and 4, 6, 7. The last one starts at 65532 and ends at 65535, so the
// cast loses nothing.
std::vector<GLushort> quadIndices()
{
    std::vector<GLushort> indices;
    indices.reserve(6 * quadsPerCall);
    for (int first = 0; first < 4 * quadsPerCall; first += 4)
        for (const int corner : {0, 1, 2, 0, 2, 3})
            indices.push_back(GLushort(first + corner));
    return indices;
}

// Averages blocks of two by two pixels, channel by channel. Both sides must be even, since in[4]
// and in[row] reach for the neighbours in the next column and row. Adding 2 rounds to the nearest:
// 0, 0, 255 and 255 give 512 / 4 = 128.
std::vector<std::uint8_t> halved(std::span<const std::uint8_t> rgba, int width, int height)
{
    std::vector<std::uint8_t> half(rgba.size() / 4);
    std::uint8_t* out = half.data();
    const int row = 4 * width;
    for (int y = 0; y < height; y += 2)
        for (int x = 0; x < width; x += 2)
            for (const std::uint8_t* in = rgba.data() + y * row + 4 * x, *end = in + 4; in != end; ++in)
                *out++ = std::uint8_t((in[0] + in[4] + in[row] + in[row + 4] + 2) / 4);
    return half;
}

// Moves the start of the attributes to the given quad, in bytes from the start of the bound vertex
// buffer, because version 2 cannot add an offset to the indices instead. Only the colour bytes are
// normalised: 255 reaches the shader as 1.0.
void pointAtQuad(int quad)
{
    const auto point = [&](shaders::Attribute attribute, int count, GLenum type, std::size_t offset) {
        glVertexAttribPointer(attribute, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                              reinterpret_cast<const void*>(4 * sizeof(Vertex) * quad + offset));
    };
    point(shaders::place, 2, GL_FLOAT, offsetof(Vertex, place));
    point(shaders::texCoord, 2, GL_FLOAT, offsetof(Vertex, texture));
    point(shaders::color, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
    point(shaders::unit, 1, GL_FLOAT, offsetof(Vertex, unit));
}

// Each call starts again at index 0 while pointAtQuad() moves the vertices under it. Of 20000
// quads the first call draws 16384 and the second 3616.
void drawQuads(int first, int count)
{
    for (int done = 0; done < count; done += quadsPerCall) {
        pointAtQuad(first + done);
        glDrawElements(GL_TRIANGLES, 6 * std::min(count - done, quadsPerCall), GL_UNSIGNED_SHORT, nullptr);
    }
}

// The copy of its texture that a graphics card would read a quad from, to the nearest: 0 is the full one.
int copyFor(const Vertex* corners, Size texels, float pixelsPerPoint)
{
    // At 2.38 texels to a pixel the level is log2(2.38) - 0.75 = 0.5, halfway between the full
    // texture and its first copy.
    constexpr float firstLimit = 2.5f; // texels to a pixel; about where the bias of the shaders puts it
    const Vec2 across = corners[1].place - corners[0].place;
    const Vec2 up = corners[3].place - corners[0].place;
    const Vec2 alongAcross = corners[1].texture - corners[0].texture;
    const Vec2 alongUp = corners[3].texture - corners[0].texture;
    const auto texelsOf = [&](Vec2 share) {
        return std::max(std::abs(share.x) * texels.width, std::abs(share.y) * texels.height);
    };
    // Texels per point would be this divided by the quad's area. Keeping the area on both sides of
    // the comparison avoids a division by zero. 300 x 300 texels on 100 x 100 points, at one pixel
    // per point, give a stride of 30000 against a limit of 25000, so copy 1; the doubled limit of
    // 50000 ends the loop.
    const float stride =
        std::max(texelsOf(alongAcross * up.y - alongUp * across.y), texelsOf(alongUp * across.x - alongAcross * up.x));
    float limit = firstLimit * std::abs(across.x * up.y - across.y * up.x) * pixelsPerPoint;
    // There are no more copies than halvings down to one texel: ilogb() gives 0 for a side of 1
    // and 1 for a side of 2.
    const int smallest = std::min(smallerCopies, std::ilogb(std::max(texels.width, texels.height)));
    int copy = 0;
    for (; copy < smallest && stride > limit; limit *= 2)
        ++copy;
    return copy;
}

void setMixing(const Batch& batch)
{
    // Brightening adds the product of both colours to what is there and leaves its alpha alone:
    // 0.5 on 0.4 gives 0.4 + 0.2 = 0.6. The other mode expects colours already multiplied by their
    // alpha.
    if (batch.brightens)
        glBlendFuncSeparate(GL_DST_COLOR, GL_ONE, GL_ZERO, GL_ONE);
    else
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    const bool paints = batch.mark == 0;
    glColorMask(paints, paints, paints, paints);
    if (paints && batch.clip == 0)
        return glDisable(GL_STENCIL_TEST);
    glEnable(GL_STENCIL_TEST);
    // The stencil counts how deep clips are nested. A positive mark at clip 0 raises pixels from 0
    // to 1, and a batch with clip 1 then paints only there. Overlapping quads of one mark do not
    // count twice, because the second finds 1 where it needs 0.
    glStencilFunc(GL_EQUAL, batch.clip, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, paints ? GL_KEEP : batch.mark > 0 ? GL_INCR : GL_DECR);
}

} // namespace

// The order of the members matters: textureUnits needs software, and the programs need
// textureUnits. Building one already calls OpenGL.
struct GlGraphics::Inside {
    struct Texture {
        Size size;
        GLuint framebuffer = 0; // once it has been drawn on
        GLuint stencil = 0;
        int copy = 0; // the one that the processor reads
    };

    Size aimAt(unsigned target);
    void useProgram(const Batch& batch, Size view);
    void chooseCopy(unsigned texture, int copy);
    void drawAtOnce(const Batch& batch, Size view);
    void drawInRuns(const Batch& batch, std::span<const Vertex> vertices, Size view, float pixelsPerPoint);

    const bool software = processorDraws();
    const bool keepsSmallerCopies = !glText(GL_VERSION).starts_with("OpenGL ES 2");
    const int textureUnits = software ? 1 : Batch::mostTextures; // the processor pays for each at every pixel
    const shaders::Linked plain = shaders::linkPlain(textureUnits);
    const shaders::Linked untextured = shaders::linkPlain(0);
    const shaders::Linked marking = shaders::linkMarking(textureUnits);
    std::unordered_map<unsigned, shaders::Linked> programs;
    std::unordered_map<unsigned, Texture> textures;
    Overdraw overdraw;
    GLuint buffers[2] = {}; // vertices, indices
    // In points; the viewport is in pixels and says where in the window they go.
    Size design;
    Rect viewport;
};

// Answers how many points the target shows.
Size GlGraphics::Inside::aimAt(unsigned target)
{
    if (target == 0) {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(int(viewport.minX()), int(viewport.minY()), int(viewport.size.width), int(viewport.size.height));
        return design;
    }
    // Level 0 is the one drawn on, so the texture must not stay at a smaller copy that
    // drawInRuns() chose.
    chooseCopy(target, 0);
    Texture& texture = textures.at(target);
    const int width = int(texture.size.width);
    const int height = int(texture.size.height);
    // Made at the first drawing and kept until dropTexture(). Forgetting once is enough, as only
    // createTexture() has a texture studied. Version 2 demands that the stencil be as large as the
    // texture.
    if (!texture.framebuffer) {
        overdraw.forget(target);
        glGenRenderbuffers(1, &texture.stencil);
        glBindRenderbuffer(GL_RENDERBUFFER, texture.stencil);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_STENCIL_INDEX8, width, height);
        glGenFramebuffers(1, &texture.framebuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, texture.framebuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target, 0);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_STENCIL_ATTACHMENT, GL_RENDERBUFFER, texture.stencil);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, texture.framebuffer);
    glViewport(0, 0, width, height);
    return texture.size;
}

void GlGraphics::Inside::useProgram(const Batch& batch, Size view)
{
    // A mark goes before the batch's own program, so a batch with both only marks.
    const shaders::Linked& program = batch.mark           ? marking
                                     : batch.program      ? programs.at(batch.program)
                                     : batch.textureCount ? plain
                                                          : untextured;
    glUseProgram(program.name);
    // GL ignores a location of -1, so these need no check.
    glUniform2f(program.view, view.width, view.height);
    glUniform1f(program.threshold, batch.alphaThreshold);
    glUniform1f(program.time, batch.seconds);
    // This one is checked because textures[0] must then be a known texture, or at() throws.
    if (program.texelSize >= 0) {
        const Size size = textures.at(batch.textures[0]).size;
        glUniform2f(program.texelSize, 1 / size.width, 1 / size.height);
    }
}

void GlGraphics::Inside::chooseCopy(unsigned texture, int copy)
{
    // exchange() notes the new choice and gives back the old one, so GL hears only of changes.
    // Without smaller copies the choice stays 0, and a context of version 2 never meets this
    // parameter, which it does not know.
    if (std::exchange(textures.at(texture).copy, copy) == copy)
        return;
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexParameteri(GL_TEXTURE_2D, textureBaseLevel, copy);
}

void GlGraphics::Inside::drawAtOnce(const Batch& batch, Size view)
{
    useProgram(batch, view);
    // Idle units are emptied too: one of them might still hold the texture that is drawn on.
    for (int unit = 0; unit < textureUnits; ++unit) {
        // The last unit stays active. Other methods may bind textures to it freely, since the next
        // draw binds its units afresh.
        glActiveTexture(GL_TEXTURE0 + unit);
        glBindTexture(GL_TEXTURE_2D, batch.textures[unit]);
    }
    drawQuads(batch.firstQuad, batch.quadCount);
}

// The processor would choose the texture and its copy anew at every pixel, which costs more than the painting. So it
// gets the quads in runs that need no choice.
void GlGraphics::Inside::drawInRuns(const Batch& batch, std::span<const Vertex> vertices, Size view,
                                    float pixelsPerPoint)
{
    // The first corner's unit speaks for the whole quad. The names come from batch, not from run,
    // whose first texture is overwritten below.
    const auto sourceOf = [&](int quad) {
        const Vertex* corners = &vertices[4 * std::size_t(quad)];
        const unsigned name = corners->unit < 0 ? 0 : batch.textures[int(corners->unit)];
        return std::pair(name,
                         name && keepsSmallerCopies ? copyFor(corners, textures.at(name).size, pixelsPerPoint) : 0);
    };
    const int end = batch.firstQuad + batch.quadCount;
    // The order of the quads is kept: textures A, A, B, A make runs of 2, 1 and 1.
    for (Batch run = batch; run.firstQuad < end; run.firstQuad += run.quadCount) {
        const auto source = sourceOf(run.firstQuad);
        for (run.quadCount = 1; run.firstQuad + run.quadCount < end; ++run.quadCount)
            if (sourceOf(run.firstQuad + run.quadCount) != source)
                break;
        const auto [name, copy] = source;
        // With one texture unit the built-in shaders read unit 0 for every textured quad, whatever
        // its number, so its texture has to stand first.
        run.textures[0] = name;
        run.textureCount = name ? 1 : 0;
        if (name)
            chooseCopy(name, copy);
        drawAtOnce(run, view);
    }
}

bool GlGraphics::processorDraws()
{
    const std::string_view renderer = glText(GL_RENDERER);
    return renderer.starts_with("llvmpipe") || renderer.starts_with("softpipe");
}

GlGraphics::GlGraphics(Display& display) : m_display(display), m_inside(std::make_unique<Inside>())
{
    for (const shaders::Linked* own : {&m_inside->plain, &m_inside->untextured, &m_inside->marking})
        if (!own->name)
            writeLog("The graphics driver refuses a built-in shader: %s", own->complaint.c_str());
    // Until the first setView() a point is a pixel and the whole window is in view.
    setView(display.getSize(), {{}, display.getSize()});
    const std::vector<GLushort> indices = quadIndices();
    glGenBuffers(2, m_inside->buffers);
    glBindBuffer(GL_ARRAY_BUFFER, m_inside->buffers[0]);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_inside->buffers[1]);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(GLushort), indices.data(), GL_STATIC_DRAW);
    for (const auto attribute : {shaders::place, shaders::texCoord, shaders::color, shaders::unit})
        glEnableVertexAttribArray(attribute);
    glEnable(GL_BLEND);
    glDisable(GL_DITHER);
}

GlGraphics::~GlGraphics()
{
    // A program in use would only be marked for deletion, so none is left in use.
    glUseProgram(0);
    glDeleteProgram(m_inside->plain.name);
    glDeleteProgram(m_inside->untextured.name);
    glDeleteProgram(m_inside->marking.name);
    glDeleteBuffers(2, m_inside->buffers);
}

void GlGraphics::openWindow(std::string_view title, const Rect& place, float scale)
{
    m_display.show(title, place.size * scale);
}

void GlGraphics::showKeyboard(bool shown) { m_display.showKeyboard(shown); }

// The processor's shaders read one texture, yet batches may use two: drawInRuns() takes them
// apart.
int GlGraphics::getTextureUnits() const { return m_inside->software ? 2 : Batch::mostTextures; }

unsigned GlGraphics::createTexture(std::span<const std::uint8_t> rgba, int width, int height)
{
    GLuint name = 0;
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    GLint shrinking = GL_LINEAR;
    if (m_inside->keepsSmallerCopies) {
        // This comes before glGenerateMipmap(), which then stops at the quarter size.
        glTexParameteri(GL_TEXTURE_2D, textureMaxLevel, smallerCopies);
        glGenerateMipmap(GL_TEXTURE_2D);
        // A card blends between copies by itself. The processor stays within the one that
        // chooseCopy() sets.
        shrinking = m_inside->software ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR;
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, shrinking);
    m_inside->textures[name] = {Size(float(width), float(height))};
    if (m_inside->software)
        m_inside->overdraw.study(name, rgba, width, height);
    return name;
}

void GlGraphics::updateTexture(unsigned texture, const Rect& pixels, std::span<const std::uint8_t> rgba)
{
    m_inside->overdraw.forget(texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    std::vector<std::uint8_t> smaller;
    // Place and size halve along with the pixels: 12 wide at 8 becomes 6 at 4, then 3 at 2. Where
    // smaller copies are kept, place and size must therefore divide by 4.
    for (int level = 0;; ++level) {
        const int width = int(pixels.size.width) >> level;
        const int height = int(pixels.size.height) >> level;
        glTexSubImage2D(GL_TEXTURE_2D, level, int(pixels.minX()) >> level, int(pixels.minY()) >> level, width, height,
                        GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
        if (level == smallerCopies || !m_inside->keepsSmallerCopies)
            return;
        // halved() has finished reading the old buffer before smaller lets go of it.
        rgba = smaller = halved(rgba, width, height);
    }
}

void GlGraphics::dropTexture(unsigned texture)
{
    // This refers into the map, so it is read before erase(). Framebuffer and stencil are 0 if
    // nothing was drawn on the texture, and GL ignores deleting 0.
    const Inside::Texture& dropped = m_inside->textures.at(texture);
    const bool large = dropped.size.width * dropped.size.height >= 1024 * 1024;
    glDeleteFramebuffers(1, &dropped.framebuffer);
    glDeleteRenderbuffers(1, &dropped.stencil);
    glDeleteTextures(1, &texture);
    m_inside->textures.erase(texture);
    m_inside->overdraw.forget(texture);
    if (large) // or the C library keeps the holes that atlas pages leave, 200 MB after a few runs
        malloc_trim(0);
}

unsigned GlGraphics::createProgram(std::string_view fragmentSource, std::string& complaint)
{
    const shaders::Linked program = shaders::linkCustom(fragmentSource);
    complaint = program.complaint;
    if (program.name)
        m_inside->programs[program.name] = program;
    return program.name;
}

void GlGraphics::dropProgram(unsigned program)
{
    glDeleteProgram(program);
    m_inside->programs.erase(program);
}

void GlGraphics::setView(Size design, const Rect& viewport)
{
    // Nothing goes to GL yet: aimAt() applies both at the next use of the window.
    m_inside->design = design;
    m_inside->viewport = viewport;
}

void GlGraphics::clear(unsigned target)
{
    if (target == 0 && !m_fillsWindow)
        return;
    m_inside->aimAt(target);
    // A marking batch may have closed the colour mask, which glClear() obeys. It ignores the
    // viewport, so the window's borders turn black too.
    glColorMask(true, true, true, true);
    glClearColor(0, 0, 0, target == 0 ? 1 : 0);
    glClear(GL_COLOR_BUFFER_BIT);
}

void GlGraphics::draw(unsigned target, std::span<const Vertex> vertices, std::span<const Batch> batches)
{
    if (target == 0 && !m_fillsWindow)
        return;
    const Size view = m_inside->aimAt(target);
    // Trimming may change vertices and batches, so it comes before the stencil check and the
    // upload.
    if (target == 0 && m_inside->software) {
        const Overdraw::Frame& trimmed = m_inside->overdraw.trim(vertices, batches, view, m_inside->viewport.size);
        vertices = trimmed.vertices;
        batches = trimmed.batches;
    }
    // Marks start from zero in each call. Without marks and clips the stencil test is off, and old
    // contents do not matter.
    if (std::ranges::any_of(batches, [](const Batch& batch) { return batch.mark || batch.clip; }))
        glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT); // both at once is the quick way
    glBufferData(GL_ARRAY_BUFFER, vertices.size_bytes(), vertices.data(), GL_STREAM_DRAW);
    // A viewport 1080 pixels wide over 540 points gives 2. In a texture a point is a texel.
    const float pixelsPerPoint = target == 0 ? m_inside->viewport.size.width / view.width : 1;
    for (const Batch& batch : batches) {
        setMixing(batch);
        if (m_inside->software)
            m_inside->drawInRuns(batch, vertices, view, pixelsPerPoint);
        else
            m_inside->drawAtOnce(batch, view);
    }
}

std::vector<std::uint8_t> GlGraphics::read(unsigned target)
{
    const Size view = m_inside->aimAt(target);
    // For the window aimAt() answers points, so the pixels are asked of the display.
    const Size size = target == 0 ? m_display.getSize() : view;
    const std::size_t row = 4 * std::size_t(size.width);
    const std::size_t height = std::size_t(size.height);
    std::vector<std::uint8_t> rgba(row * height);
    glReadPixels(0, 0, int(size.width), int(height), GL_RGBA, GL_UNSIGNED_BYTE, rgba.data());
    for (std::size_t y = 0; y < height / 2; ++y) // GL gives the lowest row first
        std::swap_ranges(rgba.data() + y * row, rgba.data() + (y + 1) * row, rgba.data() + (height - 1 - y) * row);
    return rgba;
}
