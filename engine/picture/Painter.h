#pragma once
#include "engine/app/Machine.h"
#include "engine/picture/Blend.h"
#include <vector>

class Node;
class Program;
class Texture;

// Turns the tree into few draw calls. Nodes hand over their corners in drawing order. A quad joins
// the last batch, unless it wears another program or clip or would bring one texture too many.
class Painter {
public:
    void begin(unsigned target); // cleared; 0: the window
    void drawTree(Node* root);
    void finish(); // hands all that was added to the graphics card
    int getDrawCalls() const { return int(m_batches.size()); }

    void addQuad(const Vertex (&corners)[4], const Texture* texture, const Program* program, Blend blend);
    void pushClip(Node* stencil, bool inverted, float alphaThreshold);
    void popClip();

private:
    std::vector<Vertex> m_vertices; // kept from frame to frame, so that they need no memory
    std::vector<Batch> m_batches;
};
