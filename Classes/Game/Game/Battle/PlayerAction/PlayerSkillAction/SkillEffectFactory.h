#pragma once

class PlayerSkillEffectBase;
struct SkillDetails;

// Makes the effect of one use of a spell from the skill's numbers. The table of skills names one of these in each row
// that casts something; what a rank changes beyond "skill_config.xml" stands here.
namespace spell {

using Maker = PlayerSkillEffectBase*(const SkillDetails&);

Maker bomb; // of any element
Maker fireBallRing, bigFireBalls, fireBallLoops;
Maker iceArrowBurst, iceArrowVolley, iceRain, snowflakes;
Maker thornStar, leapingLeaf, sheep, thornField;
Maker lightningLinks, doubleDamage, thunderBallRing, thunderStrikes;
Maker holdingBeam, boltRing, homingBolts, sweepingBeams;
Maker divingFireBalls, fallingIce, stabbingThorns, fallingBolts, fallingBeams; // the necklaces

} // namespace spell
