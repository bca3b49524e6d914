#include "Classes/Game/Game/SkillPage/SkillLayer.h"

SkillLayer::SkillLayer() = default;
void SkillLayer::onEntered() {}
void SkillLayer::onLeft() {}
