#pragma once
#include "engine/core/Object.h"
#include "engine/math/Vec2.h"
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct FT_FaceRec_;
struct FT_LibraryRec_;

// One font file. Labels measure with it and glyph pages draw from it. Its measures are shares of the
// font size, so they hold for every size and need no window.
class Font : public Object {
public:
    struct Glyph {
        Font* font = nullptr; // this one, or the system's that stands in; null: nobody has the character
        unsigned index = 0;
        float advance = 0;
    };

    // How much of each pixel a glyph covers, the upper row first.
    struct Coverage {
        int width = 0;
        int height = 0;
        Vec2 upperLeft; // seen from the pen on the base line
        std::vector<std::uint8_t> pixels;
    };

    static Font* named(std::string_view file); // on the search paths; null when unusable, which is logged once
    static Font* system();                     // the sans serif; on a machine without fonts one that shows nothing

    Font(std::string path, int faceNumber);
    ~Font() override;
    bool isUsable() const { return m_face; }

    float getAscent() const { return m_ascent; }
    float getDescent() const { return m_descent; } // below the base line, positive
    Glyph find(char32_t character);
    float getKerning(unsigned leftIndex, unsigned rightIndex) const;
    Coverage rasterise(unsigned index, float size, float outlineWidth); // with an outline: that much fatter all round

private:
    Glyph findOwn(char32_t character);
    void reportDamage();

    std::string m_path;
    FT_LibraryRec_* m_library = nullptr;
    FT_FaceRec_* m_face = nullptr;
    float m_ascent = 0.9f;
    float m_descent = 0.25f;
    bool m_damageReported = false;
    std::unordered_map<char32_t, Glyph> m_glyphs;
};
