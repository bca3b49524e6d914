#pragma once
#include "Classes/Base/BaseNode.h"

// An artifact's aura that lays poison on every living enemy once a second. Its maker adds it to the battle; made in a
// room without enemies, it stays idle.
class PlayerWanouxia : public BaseNode {
public:
    explicit PlayerWanouxia(int layers);

private:
    void updatePoison();

    int m_layers;
};
