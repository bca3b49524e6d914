#pragma once
#include "engine/core/Object.h"
#include "engine/math/Vec2.h"
#include <vector>

class Node;

namespace robot {

// A turned box of the map in which the mage's feet must not be. It is taken to move straight on.
struct Threat {
    Vec2 middle;
    Vec2 axis = {1, 0};
    Vec2 reach; // from the middle: along the axis, and across it
    Vec2 velocity;
    float berth = 30; // how far he likes to keep from it
    float weight = 1;
    float harmlessFor = 0; // seconds
};

// Watches a fight for what a player would see coming: shots, beams, enemies, thorns and the warnings on the floor. It
// knows nothing of what enemies plan, and learns how a thing moves only by looking twice.
class Lookout {
public:
    const std::vector<Threat>& look(float secondsSinceLast);

private:
    struct Track {
        Weak<Node> node;
        Threat threat;
        float unseenFor = 0;
        float lingers = 0; // seconds for which it is still feared when it has gone
        bool hasMoved = false;
    };

    void seeShots();
    void seeLobs();
    void seeEnemies();
    void seeWarnings();
    void seeThorns();
    Track& see(Node* node, Threat threat);
    Track* findTrack(const Node* node);

    float m_interval = 0;
    float m_thornsDownFor = 0; // seconds
    std::vector<Track> m_tracks;
    std::vector<Threat> m_threats;
};

} // namespace robot
