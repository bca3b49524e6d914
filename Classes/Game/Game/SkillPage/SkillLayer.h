#pragma once
#include "Classes/Base/BaseLayer.h"

// The skill page between two rooms, where the mage's bag is filled and sorted.
class SkillLayer : public BaseLayer {
public:
    SkillLayer();
};
