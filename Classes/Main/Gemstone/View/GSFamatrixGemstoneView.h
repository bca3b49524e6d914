#pragma once
#include "Classes/Base/BaseNode.h"
#include <vector>

class GSFAMatrixGemstoneInfo;

// A magic array around its own origin: the last gemstone in the middle, the others in a ring, each with a pip for
// every rank. One that is not held yet is a shadow. A tap on a gemstone tells what it gives.
class GSFamatrixGemstoneView : public BaseNode {
public:
    explicit GSFamatrixGemstoneView(GSFAMatrixGemstoneInfo* info);
    static GSFamatrixGemstoneView* create(GSFAMatrixGemstoneInfo* info) { return make<GSFamatrixGemstoneView>(info); }

    GSFAMatrixGemstoneInfo* getFAMatrixGemstoneInfo() const;
    Vec2 getHolePoint(int hole) const;
    void updateHoleGemstone(int hole); // it swells, and tells its new value

private:
    void fillHole(int hole);
    void describe(int hole) const;

    Strong<GSFAMatrixGemstoneInfo> m_info;
    std::vector<Node*> m_holes; // what lies in each
    Node* m_caption;
};
