#pragma once
#include "Classes/Base/BaseLayer.h"

// The picture behind the endless page: under twinkling stars the mage looks up a stair to the tower without a top.
class HPEBackground : public BaseLayer {
public:
    HPEBackground();

private:
    void createStarGroup();
};
