#pragma once
#include "Classes/Base/BaseNode.h"

class ClipNode;
class ShapeNode;

// Hides its content under rectangles and circles or, no longer inverted, shows it only there. Boards,
// backgrounds, doors and the map cut their pictures with it.
class ClippingLayer : public BaseNode {
public:
    ClippingLayer();
    static ClippingLayer* create() { return make<ClippingLayer>(); }
    static ClippingLayer* createWindow(const Rect& rect); // shows its content only inside the rectangle

    void addNode(Node* content);
    void addInvisibleRect(const Rect& rect);
    void addInvisibleCircle(Vec2 center, float radius);
    void setInverted(bool inverted);
    ClipNode* getCliper() const { return m_clipper; } // its children are the content

private:
    ShapeNode* m_stencil;
    ClipNode* m_clipper;
};
