/*
 * Turns the numbers of one skill into the effect object that casts it. Each function has the
 * signature of `Maker`, so a row of the skill table can name it. A function only constructs the
 * effect; it neither places it nor calls play(). Mostly `number`, `hurt`, `time` or the element's
 * record go straight to the constructor, and the remaining functions add what depends on the rank
 * or is fixed for the spell.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SkillEffectFactory.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Dark/PlayerSkillAnyingshexian.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Dark/PlayerSkillChaojifeidan.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Dark/PlayerSkillMultAnyingshexian.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Dark/PlayerSkillXinAoshufeidan.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Fire/PlayerSkillBaolieHuoQiu.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Fire/PlayerSkillChaojihouqiu.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Fire/PlayerSkillLongpozhan.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Ice/PlayerSkillBaofengxue.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Ice/PlayerSkillHanbingjian.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Ice/PlayerSkillXueHuaLenPan.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillBomb.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillIntermittentAttack/NecklaceEffects.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Poison/PlayerSkillDuyeyaoji.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Poison/PlayerSkillJingjidici.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Poison/PlayerSkillLiejiaduwu.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SupportEffects.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Thunder/PlayerSkillLeishenzhinu.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Thunder/PlayerSkillLiejiashandian.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Thunder/PlayerSkillShandianxingxing.h"
#include "Classes/Game/Main/SkillInfo.h"

namespace {

using Effect = PlayerSkillEffectBase*;
using Skill = const SkillDetails&;

// What one rank of the snowflake spell throws. The expected hits are an estimate used for sharing
// out the damage and do not limit how many arrows can hit.
struct Wheel {
    int snowflakes;
    int arrowsEach;
    int arrowsExpectedToHit; // they share the damage with the snowflakes
};

// Ranks count from 1, so rank 1 reads the first row and rank 3 the last.
Wheel wheelOfRank(int rank)
{
    constexpr Wheel wheels[] = {{3, 20, 6}, {4, 25, 10}, {6, 25, 15}};
    // A rank outside 1 to 3 gets three snowflakes without arrows. Its divisor in snowflakes() is
    // then 3 + 0 = 3, so the division there stays valid. A new row in the table widens the
    // accepted range by itself through std::size.
    return rank >= 1 && rank <= int(std::size(wheels)) ? wheels[rank - 1] : Wheel{3, 0, 0};
}

} // namespace

namespace spell {

// The bomb takes the whole record instead of one element's part, since the same maker serves bombs
// of different elements.
Effect bomb(Skill skill) { return make<PlayerSkillBomb>(skill); }

Effect fireBallRing(Skill skill) { return make<PlayerSkillBaolieHuoQiu>(skill.number, skill.getGameSkillFireInfo()); }

Effect bigFireBalls(Skill skill) { return make<PlayerSkillChaojihouqiu>(skill.number, skill.getGameSkillFireInfo()); }

// The number of balls is fixed here, so `number` has no influence on this spell. The rank goes to
// the effect and also picks the ending.
Effect fireBallLoops(Skill skill)
{
    constexpr int balls = 8;
    // The top rank alone lets the balls drop after their orbit. The comparison is for equality, so
    // the ending follows s_topRank if that constant changes.
    const LPZType ending = skill.rank == SkillInfo::s_topRank ? LPZType::orbitAndDrop : LPZType::orbit;
    return make<PlayerSkillLongpozhan>(skill.rank, balls, skill.getGameSkillFireInfo(), ending);
}

// All arrows leave together because the interval is 0. The last argument is the number of bounces,
// as in iceArrowVolley(), so here the rank itself is that number: rank 2 gives two bounces.
Effect iceArrowBurst(Skill skill)
{
    return make<PlayerSkillHanbingjian>(skill.number, skill.getGameSkillIceInfo(), 0.f, skill.rank);
}

// The same effect class as iceArrowBurst(), but with 0.1 seconds as the interval and one bounce
// whatever the rank.
Effect iceArrowVolley(Skill skill)
{
    constexpr float interval = 0.1f;
    constexpr int bounces = 1;
    return make<PlayerSkillHanbingjian>(skill.number, skill.getGameSkillIceInfo(), interval, bounces);
}

Effect iceRain(Skill skill) { return make<PlayerSkillBaofengxue>(skill.number, skill.getGameSkillIceInfo()); }

// Snowflakes and arrows share one amount of damage, so the record is copied and its hurt divided
// before the effect gets it.
Effect snowflakes(Skill skill)
{
    constexpr int cycles = 1;
    const Wheel wheel = wheelOfRank(skill.rank);
    GameSkillIceInfo ice = skill.getGameSkillIceInfo();
    // The divisor is 3 + 6 = 9 at rank 1, 4 + 10 = 14 at rank 2 and 6 + 15 = 21 at rank 3. A hurt
    // of 90 at rank 1 thus becomes 10 a hit. Change the wheel's numbers and the damage of a single
    // hit changes with them.
    ice.hurt /= wheel.snowflakes + wheel.arrowsExpectedToHit;
    return make<PlayerSkillXueHuaLenPan>(wheel.snowflakes, cycles, wheel.arrowsEach, ice);
}

Effect thornStar(Skill skill) { return make<PlayerSkillLiejiaduwu>(skill.number, skill.getGameSkillPoisonInfo()); }

Effect leapingLeaf(Skill skill) { return make<PlayerSkillDuyeyaoji>(skill.number, skill.getGameSkillPoisonInfo()); }

// Here `number` counts the enemies to turn and `time` is how long they stay sheep.
Effect sheep(Skill skill) { return make<PlayerSkillBianxingshu>(skill.number, skill.time); }

Effect thornField(Skill skill)
{
    constexpr int thornsPerRow = 6;
    // Rank 0 scatters 4 thorns, and each further rank adds 3, so rank 2 has 3 * 2 + 4 = 10.
    const int scattered = 3 * skill.rank + 4;
    return make<PlayerSkillJingjidici>(skill.number, thornsPerRow, scattered, skill.getGameSkillPoisonInfo());
}

Effect lightningLinks(Skill skill)
{
    // The links are set here and `number` is not read, so a change of that value in the skill's
    // data does nothing for this spell.
    constexpr int links = 3;
    return make<PlayerSkillLiejiashandian>(links, skill.getGameSkillThunderInfo());
}

Effect doubleDamage(Skill skill) { return make<PlayerSkillNengliangyongdong>(skill.time); }

Effect thunderBallRing(Skill skill)
{
    return make<PlayerSkillShandianxingxing>(skill.number, skill.getGameSkillThunderInfo());
}

Effect thunderStrikes(Skill skill)
{
    // At rank 0 the bolts strike and leave nothing behind; from rank 1 on they leave thunder
    // balls.
    const bool leavesBalls = skill.rank > 0;
    return make<PlayerSkillLeishenzhinu>(skill.number, skill.getGameSkillThunderInfo(), leavesBalls);
}

// The dark spells take a bare hurt instead of an element's record, here and in the other beam and
// bolt makers.
Effect holdingBeam(Skill skill) { return make<PlayerSkillAnyingshexian>(skill.hurt); }

Effect boltRing(Skill skill) { return make<PlayerSkillChaojifeidan>(skill.number, skill.hurt); }

Effect homingBolts(Skill skill) { return make<PlayerSkillXinAoshufeidan>(skill.number, skill.hurt); }

Effect sweepingBeams(Skill skill) { return make<PlayerSkillMultAnyingshexian>(skill.number, skill.hurt); }

Effect divingFireBalls(Skill skill)
{
    return make<PlayerSkillHuoxianglian>(skill.number, skill.getGameSkillFireInfo());
}

Effect fallingIce(Skill skill) { return make<PlayerSkillBingxianglian>(skill.number, skill.getGameSkillIceInfo()); }

Effect stabbingThorns(Skill skill)
{
    return make<PlayerSkillDuxianglian>(skill.number, skill.getGameSkillPoisonInfo());
}

Effect fallingBolts(Skill skill)
{
    return make<PlayerSkillLeixianglian>(skill.number, skill.getGameSkillThunderInfo());
}

Effect fallingBeams(Skill skill) { return make<PlayerSkillAnxianglian>(skill.number, skill.hurt); }

} // namespace spell
