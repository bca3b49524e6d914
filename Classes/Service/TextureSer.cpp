/*
 * Makes brightened sprite frames and caches them by picture name. The constructor prepares the aim
 * line; a name that was not prepared is made when first asked for.
 */
#include "Classes/Service/TextureSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/KprCommon.h"
#include "engine/picture/Picture.h"
#include "engine/picture/Sprite.h"

namespace {

constexpr int brightening = 200;

} // namespace

TextureSer::TextureSer() { createLightSpriteFrameToCache("aim_line.png"); }

SpriteFrame* TextureSer::getLightSpriteFrame(std::string_view name)
{
    const auto cached = m_lightFrames.find(name);
    return expect(cached != m_lightFrames.end()) ? cached->second.get() : createLightSpriteFrameToCache(name);
}

SpriteFrame* TextureSer::createLightSpriteFrameToCache(std::string_view name)
{
    Texture* texture = KprCommon::graylightWithSprite(make<Sprite>(name), true, brightening);
    // Nothing is cached on failure, so the next request tries again.
    if (!texture)
        return nullptr;
    auto* frame = make<SpriteFrame>(texture, Rect({}, texture->getSize()));
    // The Strong in the map keeps the frame alive for callers, who get a plain pointer.
    m_lightFrames[std::string(name)] = frame;
    return frame;
}
