#pragma once
#include "Classes/Base/BaseLayer.h"

// The battle page's scenery outside the Christmas season: the mage on floating stones between the
// towers of the dessert building, before a turning swirl.
class HPBattleView : public BaseLayer {
public:
    HPBattleView();

private:
    Node* addPiece(const char* picture, Vec2 point, Vec2 anchor = {0.5f, 0.5f});
    void initBuildings();
    void initStonesAndCards();
    void initMagicBook();
    void initMonsterEyes();
};
