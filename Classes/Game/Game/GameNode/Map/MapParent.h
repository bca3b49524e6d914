#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "engine/core/TextMap.h"

// Carries all that lies on the map: floor, obstacles, characters, bullets, effects. It is also the room's camera, for
// it moves so that the mage stays where the player looks.
class MapParent : public BaseNode {
public:
    // Each answers the node.
    template <class T>
    T* addChildWithZorderTag(T* node, int z)
    {
        return add(node, {.z = z});
    }
    template <class T>
    T* addSpecEffectChild(T* node)
    {
        return add(node, {.z = mapZ::specialEffects});
    }
    template <class T>
    T* addChildWithPoint(T* node, Vec2 point) // as something that stands there
    {
        return add(node, {.at = point, .z = mapZ::obstacleAt(point)});
    }
    // Skeletons of one name are drawn together, at the z of the first.
    void addChildWithSkeletonAnimFactor(std::string_view name, Node* node, int z);

    void start();             // the mage's place on the screen is the one to keep
    void adjustMapPosition(); // upward without end; sideways only as far as a wide room reaches beyond the screen

private:
    Vec2 m_playerStart;
    Vec2 m_start;
    float m_sidewaysReach = 0;
    TextMap<Node*> m_skeletonHolders;
};
