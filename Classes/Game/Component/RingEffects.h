#pragma once
#include "Classes/Base/BaseNode.h"

// A round picture with a round hole, each of which can grow by itself. Colour and opacity go to the picture.
class HollowCircle : public BaseNode {
public:
    BaseSprite* getCircleSp() const { return m_circle; }
    void setColor(Color3B color) override;

protected:
    HollowCircle(const std::string& picture, float radius, float holeRadius);

    BaseSprite* m_circle;
    Node* m_hole;
};

// A soft disc, 100 across, that hollows out into a ring and is gone: the splash of a bullet.
class CircleToRing : public HollowCircle {
public:
    CircleToRing() : HollowCircle("vague_circle.png", 50, 50) {}
    void runDisappearAction();
};

// A ring that keeps its thickness while its radius changes.
class RingNode : public HollowCircle {
public:
    RingNode(float radius, float thickness);
    static RingNode* create(float radius, float thickness) { return make<RingNode>(radius, thickness); }

    void runRadiusAction(float seconds, float fromRadius, float toRadius, bool fadeAndRemove);

private:
    float m_radius;
    float m_thickness;
};

// A blast of rings that spread to the rim and are gone. It needs no clipping, so a battle can afford many.
class EfficientCircleToRing : public BaseNode {
public:
    EfficientCircleToRing(Color3B color, float radius);
};
