/*
 * Lets a node tree be drawn into a texture and its pixels be read back. The constructor creates
 * the texture, whose name clear(), draw() and read() then hand to the graphics. Colours stay
 * premultiplied in it and become plain only in read().
 */
#include "engine/picture/RenderTarget.h"
#include "engine/picture/Image.h"
#include "engine/picture/Painter.h"
#include "engine/picture/Picture.h"
#include <algorithm>

RenderTarget::RenderTarget(int width, int height)
{
    // The buffer below is sized from these values, so a negative width must become 0 first.
    width = std::clamp(width, 0, Image::longestSide);
    height = std::clamp(height, 0, Image::longestSide);
    const std::vector<std::uint8_t> transparent(std::size_t(4) * width * height);
    m_texture = make<Texture>(transparent, width, height, Texture::Alpha::premultiplied);
}

void RenderTarget::clear() { machine().graphics->clear(m_texture->m_name); }

void RenderTarget::draw(Node* node)
{
    Painter painter;
    painter.beginOver(m_texture->m_name);
    painter.drawTree(node);
    painter.finish();
}

std::vector<std::uint8_t> RenderTarget::read() const
{
    std::vector<std::uint8_t> rgba = machine().graphics->read(m_texture->m_name);
    const Size size = m_texture->getSize();
    rgba.resize(4 * std::size_t(size.width) * std::size_t(size.height)); // also where the machine draws nothing
    unpremultiply(rgba);
    return rgba;
}
