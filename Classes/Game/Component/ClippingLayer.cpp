/*
 * Cuts content with a clip node whose stencil collects the shapes. Shapes may be added before or
 * after the content, as the two are kept apart: the shapes in m_stencil, the content under
 * m_clipper.
 */
#include "Classes/Game/Component/ClippingLayer.h"
#include "engine/picture/Shapes.h"

ClippingLayer::ClippingLayer() : m_stencil(make<ShapeNode>()), m_clipper(add(make<ClipNode>(m_stencil)))
{
    setInverted(true);
}

ClippingLayer* ClippingLayer::createWindow(const Rect& rect)
{
    ClippingLayer* layer = create();
    layer->setInverted(false);
    layer->addInvisibleRect(rect);
    return layer;
}

// Hands on the z that the content already has, so an order set beforehand still holds among the
// clipped nodes.
void ClippingLayer::addNode(Node* content) { m_clipper->add(content, {.z = content->getZ()}); }

void ClippingLayer::addInvisibleRect(const Rect& rect) { m_stencil->addRect(rect, {}); }

void ClippingLayer::addInvisibleCircle(Vec2 center, float radius) { m_stencil->addCircle(center, radius, {}); }

void ClippingLayer::setInverted(bool inverted) { m_clipper->setInverted(inverted); }
