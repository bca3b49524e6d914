/*
 * Spares the graphics the pixels that would not be seen: those under something solid and those
 * where a texture is empty. study() charts a texture once, so that trim() can ask quickly whether
 * a part of it is empty or solid. trim() takes the quads from the front to the back and keeps in
 * m_tiles one bit for each screen pixel that is already covered. addQuad() drops a quad, keeps it
 * whole or replaces it by the pieces that findShownParts() leaves. The frame that trim() returns
 * is overwritten by its next call.
 */
#include "host/Overdraw.h"
#include <algorithm>
#include <cmath>
#include <cstring>
#include <utility>

namespace {

// The chart reads a line of a cell as two 64-bit words, that is 4 texels of 4 bytes, so this
// cannot change alone.
constexpr int cellSide = 4;                          // texels
constexpr float filterReach = 1.6f;                  // pixels around its centre from which texels are mixed into one
constexpr float longestFilterReach = 8;              // texels, from the smallest copy of a texture
constexpr float rounding = 0.02f;                    // pixels by which the driver may move an edge
constexpr int smallestWorthCutting = 48 * 48;        // pixels; more triangles would cost more than they spare
constexpr std::uint64_t alphas = 0xFF000000FF000000; // of two texels

// Of the pixels from `first` up to `end`, which lie in one tile.
std::uint16_t bitsOf(int first, int end, int tileSide)
{
    // With a side of 16, the pixels 35 to 37 (first 35, end 38) give 0b111 shifted by 3, the bits
    // 3 to 5. A row is 16 bits, so a tile can be no wider.
    return std::uint16_t(((1u << (end - first)) - 1) << first % tileSide);
}

// Where the tile of this pixel ends.
int nextTile(int pixel, int tileSide) { return (pixel / tileSide + 1) * tileSide; }

// The first pixel whose centre lies beyond an edge.
int pixelBeyond(float edge, int end) { return edge > 0 ? int(std::ceil(std::min(edge, float(end)) - 0.5f)) : 0; }

// The comparisons are exact: a quad that is turned even slightly, or whose texture lies turned by
// a quarter, does not pass. The sides must not be zero, because Upright divides by them, and one
// colour is needed so that the pieces can take it over unchanged.
bool isUpright(const Vertex* c)
{
    const auto isBox = [&](Vec2 Vertex::*of) {
        return (c[0].*of).y == (c[1].*of).y && (c[1].*of).x == (c[2].*of).x && (c[2].*of).y == (c[3].*of).y &&
               (c[3].*of).x == (c[0].*of).x;
    };
    return isBox(&Vertex::place) && isBox(&Vertex::texture) && c[0].place.x != c[2].place.x &&
           c[0].place.y != c[2].place.y && c[0].color == c[1].color && c[0].color == c[2].color &&
           c[0].color == c[3].color;
}

} // namespace

// A table of running sums: each entry counts the cells above and to the left of it, so that any
// rectangle is counted from four entries. The extra first row and column stay zero and spare the
// lookups a special case. A width of 10 texels gives 3 columns.
Overdraw::Chart::Chart(std::span<const std::uint8_t> rgba, int width, int height)
    : m_texels(float(width), float(height)), m_columns((width + cellSide - 1) / cellSide),
      m_rows((height + cellSide - 1) / cellSide), m_counts(std::size_t(m_columns + 1) * (m_rows + 1))
{
    // Starts at the second row; the ++count in each row then skips the zero column.
    Count* count = m_counts.data() + m_columns + 1;
    for (int row = 0; row < m_rows; ++row) {
        Count inRow;
        ++count;
        for (int column = 0; column < m_columns; ++column, ++count) {
            // The last cells step back from the edge.
            const std::size_t x = std::min(column * cellSide, width - cellSide);
            // At a width of 10 the third cell starts at 6 instead of 8, so it reads within the row
            // and overlaps its neighbour. This needs at least cellSide texels each way, which
            // study() checks.
            const std::size_t y = std::min(row * cellSide, height - cellSide);
            const std::uint8_t* texels = rgba.data() + 4 * (y * width + x);
            // Colour bytes count as ink too, even where alpha is 0. Solid means that all 16 alphas
            // are 255.
            std::uint64_t any = 0;
            std::uint64_t all = alphas;
            for (int line = 0; line < cellSide; ++line) {
                std::uint64_t pairs[2];
                // Copied, since the texels need not be aligned for 64-bit reads.
                std::memcpy(pairs, texels + 4 * line * width, sizeof pairs);
                any |= pairs[0] | pairs[1];
                all &= pairs[0] & pairs[1];
            }
            inRow.inked += any != 0;
            inRow.solid += all == alphas;
            // The entry straight above, one table row of m_columns + 1 back. Adding this row's
            // cells so far completes the sum.
            const Count& above = count[-m_columns - 1];
            *count = {above.inked + inRow.inked, above.solid + inRow.solid};
        }
    }
}

Overdraw::Ink Overdraw::Chart::inkBetween(Vec2 corner, Vec2 opposite, Vec2 sharePerPixel) const
{
    // How many texels go into one pixel. At half size that is 2, and the filter then mixes in
    // texels up to 3.2 away, so ink just outside the rectangle can still show inside it.
    const float shrunk =
        std::max(std::abs(sharePerPixel.x) * m_texels.width, std::abs(sharePerPixel.y) * m_texels.height);
    const float reach = std::clamp(filterReach * shrunk, 1.f, longestFilterReach);
    // Texels 10 to 20 with a reach of 1 touch the cells from 9 / 4 = 2 to 21 / 4 = 5, answered as
    // 2 and 6, the end being exclusive. Clamping leaves at least one cell.
    const auto cellsBetween = [&](float one, float other, int count) {
        const auto cell = [&](float texel) { return int(std::clamp(texel / cellSide, 0.f, float(count - 1))); };
        return std::pair(cell(std::min(one, other) - reach), cell(std::max(one, other) + reach) + 1);
    };
    const auto [left, right] = cellsBetween(corner.x * m_texels.width, opposite.x * m_texels.width, m_columns);
    const auto [top, bottom] = cellsBetween(corner.y * m_texels.height, opposite.y * m_texels.height, m_rows);
    const Count* upper = &m_counts[std::size_t(top) * (m_columns + 1)];
    const Count* lower = &m_counts[std::size_t(bottom) * (m_columns + 1)];
    // Takes the parts to the left and above from the whole, and adds back the corner that was
    // taken twice.
    const auto sum = [&](int Count::*of) {
        return lower[right].*of - lower[left].*of - upper[right].*of + upper[left].*of;
    };
    if (sum(&Count::inked) == 0)
        return Ink::none;
    return sum(&Count::solid) == (right - left) * (bottom - top) ? Ink::solid : Ink::some;
}

// A quad of one colour whose sides run along those of the screen and of its texture.
struct Overdraw::Upright {
    // The opposite corner may lie to the left or below, so least and most are sorted while the
    // share per pixel keeps its sign: a mirrored texture has a negative one. The corners must
    // outlive this object, which refers to the first.
    Upright(const Vertex* corners, Vec2 pixelsPerPoint) : first(corners[0])
    {
        const auto toPixels = [&](Vec2 point) { return Vec2(point.x * pixelsPerPoint.x, point.y * pixelsPerPoint.y); };
        origin = toPixels(first.place);
        const Vec2 opposite = toPixels(corners[2].place);
        const Vec2 share = corners[2].texture - first.texture;
        least = {std::min(origin.x, opposite.x), std::min(origin.y, opposite.y)};
        most = {std::max(origin.x, opposite.x), std::max(origin.y, opposite.y)};
        sharePerPixel = {share.x / (opposite.x - origin.x), share.y / (opposite.y - origin.y)};
    }

    // Holds a piece within the quad: if its edge is at 2.4 and the piece begins at pixel 2, the
    // corner stays at 2.4, and no texture beyond the quad is drawn.
    Vec2 nearestTo(int x, int y) const
    {
        return {std::clamp(float(x), least.x, most.x), std::clamp(float(y), least.y, most.y)};
    }
    Vec2 textureAt(Vec2 pixel) const
    {
        return first.texture + Vec2((pixel.x - origin.x) * sharePerPixel.x, (pixel.y - origin.y) * sharePerPixel.y);
    }
    Vec2 textureOf(int x, int y) const { return textureAt({float(x) + 0.5f, float(y) + 0.5f}); }

    const Vertex& first;
    Vec2 origin, least, most; // in pixels
    Vec2 sharePerPixel;
};

void Overdraw::study(unsigned texture, std::span<const std::uint8_t> rgba, int width, int height)
{
    // A texture without a chart counts as Ink::some: it is drawn where nothing covers it and hides
    // nothing.
    if (width >= cellSide && height >= cellSide && rgba.size() == std::size_t(4) * width * height)
        m_charts.insert_or_assign(texture, Chart(rgba, width, height));
}

// Goes from front to back, so that each quad knows what will be painted over it.
const Overdraw::Frame& Overdraw::trim(std::span<const Vertex> vertices, std::span<const Batch> batches, Size view,
                                      Size pixels)
{
    // The view must have a size, as it divides here.
    m_pixelsPerPoint = {pixels.width / view.width, pixels.height / view.height};
    m_screen = {0, 0, int(pixels.width), int(pixels.height)};
    m_tilesInRow = m_screen.right / s_tileSide + 1;
    // Each frame starts with nothing covered. The added tile in a row and column takes the rest
    // when the screen is no multiple of the tile.
    m_tiles.assign(std::size_t(m_tilesInRow) * (m_screen.top / s_tileSide + 1), {});
    m_frame.vertices.clear();
    m_frame.batches.clear();

    for (auto batch = batches.rbegin(); batch != batches.rend(); ++batch) {
        const std::size_t before = m_frame.vertices.size();
        for (int quad = batch->firstQuad + batch->quadCount - 1; quad >= batch->firstQuad; --quad)
            addQuad(&vertices[4 * std::size_t(quad)], *batch);
        // A batch that lost all its quads is left out.
        if (m_frame.vertices.size() > before)
            m_frame.batches.emplace_back(*batch).quadCount = int(m_frame.vertices.size() - before) / 4;
    }

    // Restores the order of quads and of corners at once: B3 B2 B1 B0 A3 A2 A1 A0 becomes A0 to
    // A3, then B0 to B3.
    std::ranges::reverse(m_frame.vertices);
    std::ranges::reverse(m_frame.batches);
    int quads = 0;
    // Batches of 3 and 2 quads start at 0 and 3.
    for (Batch& batch : m_frame.batches)
        batch.firstQuad = std::exchange(quads, quads + batch.quadCount);
    return m_frame;
}

// Corners are added backwards, like everything else.
void Overdraw::addQuad(const Vertex* corners, const Batch& batch)
{
    const auto addWhole = [&] {
        m_frame.vertices.insert(m_frame.vertices.end(), {corners[3], corners[2], corners[1], corners[0]});
    };
    if (batch.mark)
        return addWhole();
    const Box box = pixelsAround(corners);
    // A quad outside the screen has an empty box, which counts as hidden, so it goes here too.
    if (isHidden(box))
        return;
    if (!isUpright(corners))
        return addWhole();

    const bool isTextured = corners->unit >= 0;
    // With a program of its own, a batch is not judged by the chart, and its textured quads count
    // as Ink::some.
    const auto chart =
        isTextured && !batch.program ? m_charts.find(batch.textures[int(corners->unit)]) : m_charts.end();
    const Upright quad(corners, m_pixelsPerPoint);
    // Only full, plain paint may hide what lies behind: a translucent colour or a brightening
    // batch lets it through, and a clipped one may not paint its whole area.
    findShownParts(quad, box, chart == m_charts.end() ? nullptr : &chart->second, isTextured ? Ink::some : Ink::solid,
                   corners->color.a == 255 && !batch.brightens && !batch.clip);

    // Comes after the search for parts, because a small quad is not cut but must still hide what
    // is behind it. A box of 40 x 50 is 2000 pixels, less than 2304, and stays whole.
    if ((box.right - box.left) * (box.top - box.bottom) < smallestWorthCutting)
        return addWhole();
    for (const Box& piece : m_pieces) {
        // Also backwards, from the upper left to the lower left corner, to suit the reversal in
        // trim(). Place and texture come from the same pixel, so the picture does not shift.
        for (const Vec2 pixel : {quad.nearestTo(piece.left, piece.top), quad.nearestTo(piece.right, piece.top),
                                 quad.nearestTo(piece.right, piece.bottom), quad.nearestTo(piece.left, piece.bottom)})
            m_frame.vertices.push_back({{pixel.x / m_pixelsPerPoint.x, pixel.y / m_pixelsPerPoint.y},
                                        quad.textureAt(pixel),
                                        corners->color,
                                        corners->unit});
    }
}

// Collects the runs of tiles in which the quad shows, and hides what lies under its solid ones.
void Overdraw::findShownParts(const Upright& quad, const Box& box, const Chart* chart, Ink unchartedInk, bool mayHide)
{
    // The edges move inwards here and outwards in pixelsAround(), so a doubtful pixel is drawn but
    // hides nothing. With a left edge at 2.51, the box begins at pixel 2, whose centre is 2.5, and
    // the filled part at pixel 3.
    const Box filled = {
        pixelBeyond(quad.least.x + rounding, m_screen.right), pixelBeyond(quad.least.y + rounding, m_screen.top),
        pixelBeyond(quad.most.x - rounding, m_screen.right), pixelBeyond(quad.most.y - rounding, m_screen.top)};
    m_pieces.clear();
    for (int y = box.bottom; y < box.top; y = nextTile(y, s_tileSide)) {
        const int top = std::min(nextTile(y, s_tileSide), box.top);
        int runStart = box.left;
        for (int x = box.left; x < box.right; x = nextTile(x, s_tileSide)) {
            const Box part = {x, y, std::min(nextTile(x, s_tileSide), box.right), top};
            // The cover is asked first, then the chart between the centres of the part's first and
            // last pixels.
            const Ink ink = isHidden(part) ? Ink::none
                            : chart ? chart->inkBetween(quad.textureOf(x, y), quad.textureOf(part.right - 1, top - 1),
                                                        quad.sharePerPixel)
                                    : unchartedInk;
            // An empty tile ends the run before it. With tiles of 16 and a box from 0 to 64, an
            // empty third tile leaves the runs 0 to 32 and 48 to 64.
            if (ink == Ink::none) {
                addPiece({runStart, y, x, top});
                runStart = part.right;
            } else if (ink == Ink::solid && mayHide) {
                // May turn out empty at the quad's rim, which hide() accepts.
                hide({std::max(x, filled.left), std::max(y, filled.bottom), std::min(part.right, filled.right),
                      std::min(top, filled.top)});
            }
        }
        addPiece({runStart, y, box.right, top});
    }
}

// A run that stands on one just as wide makes that one higher.
void Overdraw::addPiece(const Box& piece)
{
    // Two empty tiles in a row, or one at the start, leave a run without width.
    if (piece.left == piece.right)
        return;
    // Searched from the end, where the runs of the tile row just below are.
    const auto below = std::find_if(m_pieces.rbegin(), m_pieces.rend(), [&](const Box& other) {
        return other.top == piece.bottom && other.left == piece.left && other.right == piece.right;
    });
    if (below == m_pieces.rend())
        m_pieces.push_back(piece);
    else
        below->top = piece.top;
}

// All those of the screen that the quad might paint.
Overdraw::Box Overdraw::pixelsAround(const Vertex* c) const
{
    const auto [left, right] = std::minmax({c[0].place.x, c[1].place.x, c[2].place.x, c[3].place.x});
    const auto [bottom, top] = std::minmax({c[0].place.y, c[1].place.y, c[2].place.y, c[3].place.y});
    // Left and bottom are the first pixel, right and top the one after the last. Edges at 2.6 and
    // 5.4 give 3 and 5, the pixels 3 and 4. Being kept within the screen, the numbers can index
    // the tiles.
    return {pixelBeyond(left * m_pixelsPerPoint.x - rounding, m_screen.right),
            pixelBeyond(bottom * m_pixelsPerPoint.y - rounding, m_screen.top),
            pixelBeyond(right * m_pixelsPerPoint.x + rounding, m_screen.right),
            pixelBeyond(top * m_pixelsPerPoint.y + rounding, m_screen.top)};
}

// True only if each pixel of the box has its bit set; a single open one ends the search. An empty
// box is hidden.
bool Overdraw::isHidden(const Box& box) const
{
    for (int x = box.left; x < box.right; x = nextTile(x, s_tileSide)) {
        const std::uint16_t bits = bitsOf(x, std::min(nextTile(x, s_tileSide), box.right), s_tileSide);
        for (int y = box.bottom; y < box.top; ++y)
            if (bits & ~m_tiles[y / s_tileSide * m_tilesInRow + x / s_tileSide][y % s_tileSide])
                return false;
    }
    return true;
}

void Overdraw::hide(const Box& box)
{
    // Without this, bitsOf() would shift by a negative number. The box must lie within one tile,
    // since only the tile of its left edge is marked.
    if (box.left >= box.right)
        return;
    const std::uint16_t bits = bitsOf(box.left, box.right, s_tileSide);
    for (int y = box.bottom; y < box.top; ++y)
        m_tiles[y / s_tileSide * m_tilesInRow + box.left / s_tileSide][y % s_tileSide] |= bits;
}
