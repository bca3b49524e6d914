/*
 * Draws glyph pictures once and packs them onto shared textures. get() looks for a picture by
 * font, index, size and outline width; on a miss the font rasterises the glyph, paste() gives it a
 * margin and reserve() finds its place on a shelf of the present page, turning to a new page when
 * there is no room. The shelves describe the present page alone; earlier pages are not written
 * again.
 */
#include "engine/text/Glyphs.h"
#include "engine/picture/Picture.h"
#include <algorithm>
#include <cstring>
#include <map>

namespace {

constexpr int pageSide = 1024;
constexpr int mostPages = 12; // then all is forgotten; labels keep the pages that they show
constexpr int grid = 4;       // places are multiples of it, so that the page's smaller copies can follow
constexpr int margin = 4;     // empty around each glyph, for the same copies
constexpr int softEdge = 2;   // the part of the margin that is drawn: a shrunken glyph spreads into it

// Rounds up: 13 becomes 16, and 16 stays.
int toGrid(int pixels) { return (pixels + grid - 1) / grid * grid; }

class GlyphPages : public Object {
public:
    SpriteFrame* get(const Font::Glyph& glyph, float size, float outlineWidth)
    {
        const Key key = {glyph.font, glyph.index, size, outlineWidth};
        if (const auto known = m_pictures.find(key); known != m_pictures.end())
            return known->second;
        SpriteFrame* picture = paste(glyph.font->rasterise(glyph.index, size, outlineWidth));
        // Looked up afresh, because paste() may have turned the page and emptied the map. A null
        // picture is stored too, so a blank glyph is rasterised once.
        return m_pictures[key] = picture;
    }

private:
    using Key = std::tuple<const Font*, unsigned, float, float>;

    // A row of glyphs of about the same height on the present page.
    struct Shelf {
        int top;
        int height;
        int filled;
    };

    SpriteFrame* paste(const Font::Coverage& glyph)
    {
        const int width = toGrid(glyph.width + 2 * margin);
        const int height = toGrid(glyph.height + 2 * margin);
        // With a margin of 4 on both sides, a glyph may be at most 1016 pixels wide or high: 1017
        // + 8 rounds up to 1028.
        if (glyph.pixels.empty() || width > pageSide || height > pageSide)
            return nullptr;

        std::vector<std::uint8_t> rgba(std::size_t(4) * width * height);
        // The same coverage in all four bytes is white already multiplied by its alpha, as the
        // page expects.
        for (int y = 0; y < glyph.height; ++y)
            for (int x = 0; x < glyph.width; ++x)
                std::memset(&rgba[4 * ((y + margin) * width + x + margin)], glyph.pixels[y * glyph.width + x], 4);
        // Must come before m_page is used, since it may replace the page or make the first one.
        const Vec2 corner = reserve(width, height);
        m_page->update({corner, Size(float(width), float(height))}, rgba);

        const Rect shown = {corner + Vec2(margin - softEdge, margin - softEdge),
                            Size(float(glyph.width + 2 * softEdge), float(glyph.height + 2 * softEdge))};
        // FreeType measures the top upwards from the base line, the picture downwards, hence the
        // changed sign. An upper left of (1, 12) becomes (-1, -14) with the soft edge.
        return make<SpriteFrame>(m_page, shown, Size(),
                                 Vec2(glyph.upperLeft.x - softEdge, -glyph.upperLeft.y - softEdge));
    }

    Vec2 reserve(int width, int height)
    {
        auto shelf = std::ranges::find_if(m_shelves, [&](const Shelf& s) {
            // A shelf takes glyphs from two thirds of its height up to all of it, so that little
            // is wasted: one of 24 takes 16 to 24, and a glyph of 12 goes elsewhere.
            return height <= s.height && 3 * height >= 2 * s.height && s.filled + width <= pageSide;
        });
        if (shelf == m_shelves.end()) {
            if (!m_page || nextTop() + height > pageSide)
                turnPage();
            shelf = m_shelves.insert(m_shelves.end(), {nextTop(), height, 0});
        }
        // Hands out the old right end of the shelf and moves it on by the width.
        return {float(std::exchange(shelf->filled, shelf->filled + width)), float(shelf->top)};
    }

    int nextTop() const { return m_shelves.empty() ? 0 : m_shelves.back().top + m_shelves.back().height; }

    void turnPage()
    {
        // The count restarts at 1 for the page made below. Forgotten glyphs are drawn again when
        // next asked for.
        if (++m_pageCount > mostPages) {
            m_pictures.clear();
            m_pageCount = 1;
        }
        const std::vector<std::uint8_t> empty(std::size_t(4) * pageSide * pageSide);
        m_page = make<Texture>(empty, pageSide, pageSide, Texture::Alpha::premultiplied);
        m_shelves.clear();
    }

    std::map<Key, Strong<SpriteFrame>> m_pictures;
    Strong<Texture> m_page;
    std::vector<Shelf> m_shelves;
    int m_pageCount = 0;
};

} // namespace

SpriteFrame* pictureOfGlyph(const Font::Glyph& glyph, float size, float outlineWidth)
{
    return service<GlyphPages>()->get(glyph, size, outlineWidth);
}
