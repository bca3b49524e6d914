/*
 * Makes nodes as large as the stage unless told otherwise, and fills them with a colour.
 */
#include "engine/node/Layer.h"
#include "engine/node/Stage.h"
#include "engine/picture/Painter.h"

Layer::Layer() { setSize(stage::size()); }

ColorLayer::ColorLayer(Color4B color) : ColorLayer(color, stage::size()) {}

ColorLayer::ColorLayer(Color4B color, Size size)
{
    setSize(size);
    setColor({color.r, color.g, color.b});
    // The alpha lives on as the node's opacity, and draw() joins the two again.
    setOpacity(color.a);
}

void ColorLayer::draw(Painter& painter)
{
    painter.addRect({{}, getSize()}, getWorldMatrix(), withAlpha(getColor(), getOpacity()));
}
