#pragma once

class PlayerSkillManager;
struct SkillDetails;

// Registers what one held skill does in this room. Each kind of skill has its handler in the table behind this.
void runSkillHandler(PlayerSkillManager& manager, const SkillDetails& skill);
