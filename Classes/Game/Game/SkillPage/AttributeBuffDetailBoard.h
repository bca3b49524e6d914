#pragma once
#include "Classes/Base/BaseBoard.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Service/Types/StrategyType.h"

// Explains what a strategy's combo gives at a rank. A tag of the skill page opens it.
class AttributeBuffDetailBoard : public BaseBoard {
public:
    void show2(StrategyType strategy, int buffRank);
};

// A page of an element's three buff levels, on which all but the present one are dimmed. No screen opens it.
class AttributeBuffIns : public BaseLayer {
public:
    void initWithAttribute(SkillAttribute element, int level);
};
