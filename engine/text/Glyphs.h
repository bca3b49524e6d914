#pragma once
#include "engine/text/Font.h"

class SpriteFrame;

// The white picture of a glyph, with the pen at its origin; null when it has no pixels. It is drawn once
// for each size and outline width, on pages that all labels share.
SpriteFrame* pictureOfGlyph(const Font::Glyph& glyph, float size, float outlineWidth);
