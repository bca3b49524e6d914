#pragma once
#include "engine/app/Machine.h"
#include "engine/math/Matrix.h"
#include "engine/picture/Blend.h"
#include <vector>

class Node;
class Program;
class SpriteFrame;
class Texture;

// How a picture is painted.
struct Look {
    Color4B color = {}; // tint and opacity, straight alpha
    const Program* program = nullptr;
    Blend blend = Blend::normal;
};

// Turns the tree into few draw calls. Nodes hand over their corners in drawing order. A quad joins
// the last batch, unless it wears another program or clip or would bring one texture too many.
// Textures and programs must live until finish().
class Painter {
public:
    void begin(unsigned target);     // cleared; 0: the window
    void beginOver(unsigned target); // what is there stays
    void drawTree(Node* root);
    void finish(); // hands all that was added to the graphics card
    int getDrawCalls() const { return int(m_batches.size()); }

    // The picture with its lower left corner on the origin of `space`, one pixel to a point.
    void addPicture(const SpriteFrame& frame, const Matrix& space, const Look& look);
    // A part of the untrimmed picture, stretched over `place`.
    void addPart(const SpriteFrame& frame, const Rect& part, const Rect& place, const Matrix& space, const Look& look);
    void addRect(const Rect& place, const Matrix& space, Color4B color);
    // Corners in the window, in order around the quad, with premultiplied colours. No texture: the colours alone.
    void addQuad(const Vertex (&corners)[4], const Texture* texture, const Program* program, Blend blend);

    void pushClip(Node* stencil, bool inverted, float alphaThreshold);
    void popClip();

private:
    void addBox(const Rect& place, const Rect& share, const Matrix& space, const Texture* texture, const Look& look);
    float join(const Texture* texture, const Program* program, Blend blend);
    Vertex* nextQuad();
    void markRect(const Rect& inWindow, int mark);
    void setStencil(int level, int mark, float alphaThreshold);

    std::vector<Vertex> m_vertices; // kept from frame to frame, so that they need no memory
    int m_quadCount = 0;
    std::vector<Batch> m_batches;
    Batch m_stencil;            // clip, mark and threshold of what is added now
    bool m_batchIsOpen = false; // the last one has them too
    std::vector<Rect> m_clips;  // for each open clip, where it may have raised the stencil
    int m_clipsInStencil = 0;   // open ones inside a stencil, which clip nothing
    unsigned m_target = 0;
    int m_textureUnits = 1;
};

constexpr Color4B withAlpha(Color3B color, int alpha) { return {color.r, color.g, color.b, std::uint8_t(alpha)}; }

// Of two values from 0 to 255, the first dimmed by the second.
constexpr std::uint8_t dimmed(int value, int by) { return std::uint8_t((value * by + 127) / 255); }

constexpr Color4B faded(Color4B color, int opacity) { return {color.r, color.g, color.b, dimmed(color.a, opacity)}; }

constexpr Color4B premultiplied(Color4B c) { return {dimmed(c.r, c.a), dimmed(c.g, c.a), dimmed(c.b, c.a), c.a}; }
