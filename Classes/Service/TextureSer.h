#pragma once
#include "engine/core/Object.h"
#include "engine/core/TextMap.h"

class SpriteFrame;

// Brightened copies of pictures, for things that flash: the aim line swaps between its two frames.
// Making one reads pixels back from the graphics card, so it is done ahead of play.
class TextureSer : public Object {
public:
    static TextureSer* getInstance() { return service<TextureSer>(); }
    TextureSer();

    // Null when there is no such picture.
    SpriteFrame* getLightSpriteFrame(std::string_view name);
    SpriteFrame* createLightSpriteFrameToCache(std::string_view name);

private:
    TextMap<Strong<SpriteFrame>> m_lightFrames;
};
