#pragma once
#include "engine/core/Object.h"

// How much HP enemies have in this room: their row's, times the ratio that the mode gives for lap and room. The battle
// room owns it, and refreshes it before its enemies get ready.
class EnemyHPManager : public Object {
public:
    void refresh();
    int getEnemyRealHP(int enemyId) const; // 0 for an id that the table lacks

private:
    float m_hpRatio = 0;
};
