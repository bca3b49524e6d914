#pragma once
#include "engine/core/Object.h"

class BaseEnemy;
class MarkLinkNodeMgr;

// Chain lightning: from an enemy that thunder has struck it jumps to those nearby, and no further. The battle room
// has one, which keeps a pair from being linked again for half a second.
class EnemyLightingMgr : public Object {
public:
    EnemyLightingMgr();

    void scatterLightingFromEnmey(BaseEnemy* enemy, int hurt);

private:
    void markEnemy(const BaseEnemy* enemy, const BaseEnemy* other);

    Strong<MarkLinkNodeMgr> m_links;
};
