#pragma once
#include "Classes/Game/Game/Battle/FollowingElf/SkillHurtInfo.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Service/Types/SkillType.h"
#include <optional>

struct SkillConfig;
struct SkillInfo;

// The numbers of one held skill at its rank, with all bonuses counted in. They are worked out when a room loads its
// skills and copied into whatever acts later, so a skill that is discarded meanwhile leaves nothing dangling.
struct SkillDetails {
    int rank = 0;
    SkillAttribute attribute = SkillAttribute::none;
    SkillType skillType{};
    int attackCount = 0;  // shots between two uses
    float timeCount = 0;  // seconds between two uses
    int hurt = 0;         // of one hit
    int additionHurt = 0; // burn, chain lightning or poison layers
    int number = 0;       // of the things that it makes; for armour and healing, the amount
    float chance = 0;
    float time = 0; // seconds of a freeze, a shield, a sheep

    int getRank() const { return rank; }
    GameSkillFireInfo getGameSkillFireInfo() const { return {hurt, additionHurt}; }
    GameSkillThunderInfo getGameSkillThunderInfo() const { return {hurt, additionHurt}; }
    GameSkillPoisonInfo getGameSkillPoisonInfo() const { return {hurt, additionHurt}; }
    GameSkillIceInfo getGameSkillIceInfo() const { return {hurt, chance, time}; }
    SkillHurtInfo getSkillHurtInfo() const;
};

std::optional<SkillDetails> getSkillDetails(const SkillInfo& skill); // nothing for a skill that the table lacks
float getSkillHurtRatio(const SkillConfig& config);                  // 1, plus the bonuses of its groups
void adjustSkillHurt(const SkillConfig& config, SkillDetails& details);
bool isInstantUpdateSkill(SkillType type); // shows as soon as it is taken, not only from the next room on
