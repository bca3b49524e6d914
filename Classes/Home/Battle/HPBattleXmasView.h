#pragma once
#include "Classes/Base/BaseLayer.h"

// The battle page's scenery at Christmas: the mage on a sleigh chair among firs, under stars, coloured
// lights and falling snow.
class HPBattleXmasView : public BaseLayer {
public:
    HPBattleXmasView();

private:
    void addChairShadow(Vec2 point);
    void initLights();
    void initStar();
    void initSnow();
};
