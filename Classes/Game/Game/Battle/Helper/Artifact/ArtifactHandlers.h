#pragma once
#include "Classes/Game/Game/Battle/Helper/Artifact/ArtifactDetails.h"

using ArtifactHandler = void (*)(const ArtifactDetails&);

// What each artifact does when it is granted. Null for a number that is no artifact.
// The table is in ArtifactHandlers.cpp; the handlers that are more than one numbered value have names.
ArtifactHandler findArtifactHandler(ArtifactType type);

namespace onArtifact {

// MageArtifacts.cpp: HP, armour, and what buys attack, speed and crits for the arrows.
void raiseHP(const ArtifactDetails& details);
void raiseArmor(const ArtifactDetails& details);
void healFully(const ArtifactDetails& details);
void loseHP(const ArtifactDetails& details);
void buyAttack(const ArtifactDetails& details);
void buyAttackSpeed(const ArtifactDetails& details);
void buyAttackAndSpeed(const ArtifactDetails& details);
void buyCritChance(const ArtifactDetails& details);
void buyCritDamage(const ArtifactDetails& details);
void buyCritChanceAndDamage(const ArtifactDetails& details);
void buySideStreams(const ArtifactDetails& details);
void growArmorFromHits(const ArtifactDetails& details);
void growHPFromHits(const ArtifactDetails& details);
void growAttackFromKills(const ArtifactDetails& details);
void growAttackUntilHit(const ArtifactDetails& details);

// BattleStartArtifacts.cpp: what each battle from the next one on begins with.
void poisonAura(const ArtifactDetails& details);
void leakArmor(const ArtifactDetails& details);
void showAbsorbArea(const ArtifactDetails& details);
void armorByWalking(const ArtifactDetails& details);
void armorByTime(const ArtifactDetails& details);
void armorByShots(const ArtifactDetails& details);
void shieldByTime(const ArtifactDetails& details);

// OneTimeArtifacts.cpp: coins, ranks and skills.
void payCoins(const ArtifactDetails& details);
void payHeldCoins(const ArtifactDetails& details);
void addRevive(const ArtifactDetails& details);
void openBagSlot(const ArtifactDetails& details);
void rebuildOrbs(const ArtifactDetails& details);
void upgradeOneSkill(const ArtifactDetails& details);
void rollDie(const ArtifactDetails& details, int pips);

} // namespace onArtifact
