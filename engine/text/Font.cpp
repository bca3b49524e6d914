/*
 * Opens font files with FreeType and answers for measures, kerning and glyph bitmaps. The Fonts
 * service keeps what was opened, failures included, so that a file is tried once. find() asks the
 * font itself and then the system's font for that character, and remembers the answer. The Glyph
 * it returns names the font that has it; getKerning() and rasterise() must be called on that font,
 * with its index.
 */
#include "engine/text/Font.h"
#include "engine/core/Log.h"
#include "engine/core/TextMap.h"
#include "engine/data/Files.h"
#include "engine/text/SystemFonts.h"
#include <algorithm>
#include <cmath>
#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H

namespace {

struct Fonts : Object {
    TextMap<Strong<Font>> byName; // null: unusable
    std::unordered_map<const SystemFont*, Strong<Font>> ofSystem;
};

// Never null: without a file it makes a Font with an empty path, which is unusable but can still
// be asked. That one is kept under the null key.
Font* opened(const SystemFont* file)
{
    Strong<Font>& font = service<Fonts>()->ofSystem[file];
    if (!font)
        font = file ? make<Font>(file->path, file->faceNumber) : make<Font>("", 0);
    return font;
}

// FreeType counts in 64ths of a pixel: 1.5 becomes 96.
FT_F26Dot6 toFixed(float pixels) { return std::lround(pixels * 64); }

// FreeType replaces a glyph at each step of its way to a bitmap.
struct OwnedGlyph {
    FT_Glyph glyph = nullptr;
    ~OwnedGlyph() { FT_Done_Glyph(glyph); }
};

bool fatten(FT_Library library, FT_Glyph* glyph, float width)
{
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(library, &stroker))
        return false;
    FT_Stroker_Set(stroker, toFixed(width), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    // The first flag picks the outer border, which is filled and so contains the body too. The
    // second frees the glyph that is replaced, so the caller still owns exactly one.
    const FT_Error error = FT_Glyph_StrokeBorder(glyph, stroker, false, true);
    FT_Stroker_Done(stroker);
    return !error;
}

} // namespace

Font* Font::named(std::string_view file)
{
    auto& byName = service<Fonts>()->byName;
    // A null entry counts as known, so an unusable font is neither searched for nor logged again.
    if (const auto known = byName.find(file); known != byName.end())
        return known->second;

    const std::string name(file);
    const std::string path = files::findPath(name);
    Font* font = make<Font>(path, 0);
    if (!font->isUsable()) {
        writeLog("The font %s is %s; the system's stands in.", name.c_str(), path.empty() ? "missing" : "damaged");
        font = nullptr;
    }
    return byName[name] = font;
}

Font* Font::system() { return opened(findSystemFont(U'a')); }

Font::Font(std::string path, int faceNumber) : m_path(std::move(path))
{
    if (m_path.empty() || FT_Init_FreeType(&m_library) || FT_New_Face(m_library, m_path.c_str(), faceNumber, &m_face))
        return;
    // The measures are divided by units_per_EM, and a font of mere bitmaps has no outlines to
    // scale or fatten. Without a face the default ascent and descent stay in force.
    if (!FT_IS_SCALABLE(m_face) || m_face->units_per_EM == 0) {
        FT_Done_Face(std::exchange(m_face, nullptr));
        return;
    }
    m_ascent = float(m_face->ascender) / m_face->units_per_EM;
    // FreeType gives the descender as negative below the base line: -200 of 1000 units becomes
    // 0.2.
    m_descent = float(-m_face->descender) / m_face->units_per_EM;
}

Font::~Font() { FT_Done_FreeType(m_library); } // the face with it

Font::Glyph Font::find(char32_t character)
{
    const auto [known, isNew] = m_glyphs.try_emplace(character);
    if (isNew) {
        known->second = findOwn(character);
        // findOwn() leaves m_glyphs alone, so the iterator stays valid here even when the system's
        // font is this very one. If that font lacks the character as well, the empty Glyph is
        // remembered.
        if (!known->second.font)
            known->second = opened(findSystemFont(character))->findOwn(character);
    }
    return known->second;
}

Font::Glyph Font::findOwn(char32_t character)
{
    // Index 0 is FreeType's sign for a missing character; a font without a face answers the same
    // way.
    const unsigned index = m_face ? FT_Get_Char_Index(m_face, character) : 0;
    if (index == 0)
        return {};
    if (FT_Load_Glyph(m_face, index, FT_LOAD_NO_SCALE)) {
        reportDamage();
        return {};
    }
    // Unscaled, the advance is in font units: 600 of 1000 gives 0.6, which at size 40 is 24
    // pixels.
    return {this, index, float(m_face->glyph->metrics.horiAdvance) / m_face->units_per_EM};
}

float Font::getKerning(unsigned leftIndex, unsigned rightIndex) const
{
    FT_Vector kerning = {};
    if (!FT_HAS_KERNING(m_face) || FT_Get_Kerning(m_face, leftIndex, rightIndex, FT_KERNING_UNSCALED, &kerning))
        return 0;
    return float(kerning.x) / m_face->units_per_EM;
}

Font::Coverage Font::rasterise(unsigned index, float size, float outlineWidth)
{
    OwnedGlyph owned;
    // The steps build on each other, and the first error skips the rest. At 72 dots per inch a
    // point is a pixel, so the size can be given in pixels. Embedded bitmaps are refused because
    // fatten() needs an outline.
    if (FT_Set_Char_Size(m_face, 0, toFixed(size), 72, 72) ||
        FT_Load_Glyph(m_face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) ||
        FT_Get_Glyph(m_face->glyph, &owned.glyph) ||
        (outlineWidth > 0 && !fatten(m_library, &owned.glyph, outlineWidth)) ||
        FT_Glyph_To_Bitmap(&owned.glyph, FT_RENDER_MODE_NORMAL, nullptr, true)) {
        reportDamage();
        return {};
    }
    const FT_BitmapGlyphRec& drawn = *reinterpret_cast<FT_BitmapGlyph>(owned.glyph);
    Coverage coverage = {int(drawn.bitmap.width), int(drawn.bitmap.rows), {float(drawn.left), float(drawn.top)}};
    coverage.pixels.reserve(std::size_t(coverage.width) * coverage.height);
    for (int y = 0; y < coverage.height; ++y) {
        // Rows lie pitch bytes apart, which can be more than the width; the copy is packed without
        // gaps.
        const std::uint8_t* row = drawn.bitmap.buffer + y * drawn.bitmap.pitch;
        coverage.pixels.insert(coverage.pixels.end(), row, row + coverage.width);
    }
    return coverage;
}

void Font::reportDamage()
{
    if (!std::exchange(m_damageReported, true))
        writeLog("The font %s has damaged glyphs.", m_path.c_str());
}
