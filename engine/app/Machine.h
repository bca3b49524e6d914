#pragma once
#include "engine/app/Java.h"
#include "engine/math/Color.h"
#include "engine/math/Vec2.h"
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

struct HttpRequest;

struct Vertex {
    Vec2 place;    // in the window
    Vec2 texture;  // from its upper left corner, as a share of its size
    Color4B color; // premultiplied; with alpha 0 it only adds light
    float unit;    // which of the batch's textures; -1: none, the colour alone
};

// Quads that go to the graphics card in one call.
struct Batch {
    static constexpr int mostTextures = 8;
    unsigned textures[mostTextures] = {};
    int textureCount = 0;
    unsigned program = 0; // 0: the plain one; any other reads the first texture only
    float seconds = 0;    // the time that such a program is told
    bool brightens = false;
    std::uint8_t clip = 0;    // seen only where the stencil stands at this number
    std::int8_t mark = 0;     // 1 or -1: raises or lowers the stencil there, and draws nothing
    float alphaThreshold = 0; // of such marks
    int firstQuad = 0;
    int quadCount = 0;
};

// What the engine needs of the machine below it. host/ fills this in for a desktop; the silent ones
// in engine/test do nothing and remember what they were told.
class Graphics {
public:
    virtual ~Graphics() = default;
    virtual void openWindow(std::string_view title, const Rect& place, float scale) = 0;
    virtual void showKeyboard(bool shown) = 0;
    virtual int getTextureUnits() const = 0;               // for one batch: 8 on a card, 2 where the processor draws
    virtual bool needsAtlasPixels() const { return true; } // false: an atlas is made of its size alone
    virtual bool needsFrame() { return true; }             // asked once in each; false: the scene is not even walked
    // Premultiplied RGBA, the upper row first. An update's corner and size are multiples of 4.
    virtual unsigned createTexture(std::span<const std::uint8_t> rgba, int width, int height) = 0;
    virtual void updateTexture(unsigned texture, const Rect& pixels, std::span<const std::uint8_t> rgba) = 0;
    virtual void dropTexture(unsigned texture) = 0;
    virtual unsigned createProgram(std::string_view fragmentSource, std::string& complaint) = 0; // 0 when faulty
    virtual void dropProgram(unsigned program) = 0;
    virtual void setView(Size design, const Rect& viewport) = 0; // the window's vertices are in design points
    virtual void clear(unsigned target) = 0;                     // 0: the window; else a texture
    virtual void draw(unsigned target, std::span<const Vertex> vertices, std::span<const Batch> batches) = 0;
    virtual std::vector<std::uint8_t> read(unsigned target) = 0; // RGBA, the upper row first
};

class Speaker {
public:
    virtual ~Speaker() = default;
    virtual void preload(std::string_view path) = 0;
    virtual bool start(int id, std::string_view path, float volume, bool loop) = 0; // read as it plays unless preloaded
    virtual void stopAll() = 0;

    // These do nothing for a sound that is over.
    virtual void setVolume(int id, float volume) = 0;
    virtual void setPaused(int id, bool paused) = 0;
    virtual void stop(int id) = 0;
};

class Net {
public:
    virtual ~Net() = default;
    virtual void setTimeouts(float connectSeconds, float readSeconds) = 0;
    virtual void send(const HttpRequest& request, int ticket) = 0; // answered by host::answer()
};

class JavaSide {
public:
    virtual ~JavaSide() = default;

    // False when there is no such method. A bool is answered as an integer.
    virtual bool call(const char* method, const char* signature, java::Arguments arguments, java::Argument* answer) = 0;
    virtual std::string read(java::Text text) = 0;
    // Once a frame: what has come back meanwhile reaches the game now.
    virtual void deliver() = 0;
};

struct Machine {
    Graphics* graphics;
    Speaker* speaker;
    Net* net;
    JavaSide* java;
};

const Machine& machine(); // the one that the host gave; it outlives every object
