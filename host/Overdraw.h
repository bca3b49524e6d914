#pragma once
#include "engine/app/Machine.h"
#include <array>
#include <unordered_map>

// Cuts out of a frame what would change no pixel: the empty parts of large pictures, and whatever lies under something
// opaque. GlGraphics asks for this where the processor draws, which pays for every pixel of every layer.
class Overdraw {
public:
    // A texture that it has not studied may show anything anywhere, and hides nothing.
    void study(unsigned texture, std::span<const std::uint8_t> rgba, int width, int height);
    void forget(unsigned texture) { m_charts.erase(texture); }

    struct Frame {
        std::vector<Vertex> vertices;
        std::vector<Batch> batches;
    };
    // The same picture, for `view` points shown on `pixels`. Good until the next call.
    const Frame& trim(std::span<const Vertex> vertices, std::span<const Batch> batches, Size view, Size pixels);

private:
    enum class Ink { none, some, solid };

    // Where a texture is empty and where it is opaque, by small square cells.
    class Chart {
    public:
        Chart(std::span<const std::uint8_t> rgba, int width, int height);
        Ink inkBetween(Vec2 corner, Vec2 opposite, Vec2 sharePerPixel) const; // all as shares of the texture

    private:
        struct Count {
            int inked = 0;
            int solid = 0;
        };
        Size m_texels;
        int m_columns;
        int m_rows;
        std::vector<Count> m_counts; // for each corner of a cell, of all cells above and left of it
    };

    // Whole pixels; right and top lie outside.
    struct Box {
        int left, bottom, right, top;
    };
    struct Upright;

    static constexpr int s_tileSide = 16;
    using Tile = std::array<std::uint16_t, s_tileSide>; // a bit for each pixel that is hidden

    void addQuad(const Vertex* corners, const Batch& batch);
    void findShownParts(const Upright& quad, const Box& box, const Chart* chart, Ink unchartedInk, bool mayHide);
    void addPiece(const Box& piece);
    Box pixelsAround(const Vertex* corners) const;
    bool isHidden(const Box& box) const;
    void hide(const Box& withinOneTile);

    std::unordered_map<unsigned, Chart> m_charts;
    Vec2 m_pixelsPerPoint;
    Box m_screen = {};
    int m_tilesInRow = 0;
    std::vector<Tile> m_tiles;
    std::vector<Box> m_pieces; // of the quad at hand
    Frame m_frame;
};
