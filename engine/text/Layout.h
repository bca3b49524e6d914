#pragma once
#include "engine/text/Font.h"
#include "engine/text/TextStyle.h"

class SpriteFrame;

// A text broken into lines, with the place of each letter that can be seen.
struct TextLayout : Object {
    struct Letter {
        Font::Glyph glyph;
        int unit = 0; // its place in the text, in UTF-16 units
        Vec2 pen;     // on the base line, from the lower left corner of the text's size

        // Filled in by the label when it is first drawn: measuring draws no glyph.
        Strong<SpriteFrame> body;
        Strong<SpriteFrame> outline;
    };

    void build(std::string_view text, Font& font, const TextStyle& style, const TextSpacing& spacing);

    std::vector<Letter> letters;
    Size size;
    int lineCount = 0;
};

float lineHeightOf(const Font& font, const TextStyle& style, const TextSpacing& spacing);
