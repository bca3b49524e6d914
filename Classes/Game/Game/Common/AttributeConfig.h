#pragma once
#include "Classes/Service/EffectType.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Service/Types/SkillType.h"
#include "engine/core/Object.h"
#include "engine/math/Color.h"
#include <string>
#include <vector>

class TableRow;

struct AttributeSoundTypes {
    EffectType triggerSound{};
    EffectType hitSound{};
    EffectType bigTriggerSound{};
};

// One element, a row of "attribute_config.xml". Skills, bullets and cards take their pictures, sounds and colour
// from it.
struct AttributeConfig : Object {
    AttributeConfig() = default;
    explicit AttributeConfig(const TableRow& row);

    SkillAttribute attribute = SkillAttribute::none;
    std::string name;
    std::vector<SkillType> skillTypes; // no column fills it
    std::string fileString;            // its word in the names of pictures and skins
    AttributeSoundTypes soundTypes;
    Color3B color{0, 0, 0};
    std::string buffDescription; // a format text that reads one int at most
};
