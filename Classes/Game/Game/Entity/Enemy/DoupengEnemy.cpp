/*
 * Builds rings of gears around the enemy when its loop starts, sized by its type and chapter, and
 * keeps them in m_gears for its attacks. Normal enemies then swell their ring over and over, each
 * round starting the next. The numbered attacks either swell the rings or pass their weapons on to
 * be thrown, and numbers that are not gear attacks go to BaseEnemy. onLoopStart has to run before
 * an attack, as until then there are no rings and the attack is only logged and reported as done.
 */
#include "Classes/Game/Game/Entity/Enemy/DoupengEnemy.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/DoupengGearAttack.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyWeapon/EnemyComponentRotateGear.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

// These values are the numbers by which a loop step asks for an attack, so they must match the
// configured ones.
enum Attack { swell = 1, scatter = 2, pillar = 3 };

constexpr float ringSpacing = 100;
constexpr float shareOfCurse = 0.3f; // of the one that makes enemies act more often
constexpr float breathingRatio = 0.35f;

// The tables below fill these fields by position: rings, gears in each, period, inner radius.
struct GearInfo {
    int rings = 0;
    int gearsOfRing = 0;
    float period = 0;
    float radius = 0; // of the innermost
};

// By chapter.
constexpr GearInfo normalGears[] = {{1, 2, 4, 120}, {1, 3, 4, 135}, {1, 4, 4, 150}};
constexpr GearInfo eliteGears[] = {{2, 2, 4, 120}, {2, 3, 4, 120}, {2, 4, 4, 120}};
constexpr GearInfo bossGears = {2, 5, 3, 150};

// Types other than normal and elite get bossGears whatever the chapter. For the rest, chapter 1
// reads index 0, and a chapter outside 1 to 3 gives an empty description with no rings.
GearInfo getRotateGearInfo(EnemyType type, int chapter)
{
    if (type != EnemyType::normal && type != EnemyType::elite)
        return bossGears;
    if (!expect(chapter >= 1 && chapter <= std::ssize(normalGears)))
        return {};
    return (type == EnemyType::normal ? normalGears : eliteGears)[chapter - 1];
}

bool isGearAttack(int attack) { return attack == swell || attack == scatter || attack == pillar; }
// Swelling works with one ring; the other two attacks combine an inner and an outer one.
int ringsNeededFor(int attack) { return attack == swell ? 1 : 2; }

int getChapter() { return CommonData::getInstance()->getEnemyLoopChapter(); }

} // namespace

void DoupengEnemy::onLoopStart()
{
    BaseEnemy::onLoopStart();
    GearInfo info = getRotateGearInfo(getEnemyConfig()->type, getChapter());
    // Has to come before the loop, since each ring takes the period when it is made.
    BattleHelper::adjustEnemyLoopFrequence(info.period, shareOfCurse);
    // Drawn once, so all rings are given the same value. Radii grow by 100 from the inside out: a
    // boss gets 150 and 250.
    const bool clockwise = RandUtil::randInt(0, 1);
    for (int i = 0; i < info.rings; ++i) {
        auto* ring = make<EnemyComponentRotateGear>(info.gearsOfRing, info.period, getEnemyConfig()->contactHurt,
                                                    info.radius + ringSpacing * float(i), info.rings > 1, clockwise);
        ring->followEnemy(this);
        ring->setOpacity(0);
        ring->run(fadeIn(0.2f));
        m_gears.emplace_back(ring);
    }
    if (getEnemyConfig()->isNormal() && !m_gears.empty())
        runRepeatExpandAction();
}

void DoupengEnemy::runRepeatExpandAction()
{
    // Passing itself as the callback makes the breathing endless. Binding it to this object ties
    // the callback to its owner.
    expandGears(breathingRatio, {this, &DoupengEnemy::runRepeatExpandAction});
}

// The first ring reports for all.
void DoupengEnemy::expandGears(float ratio, Function<void()> onComplete)
{
    // With no rings the callback is never called, so callers must make sure that there is at least
    // one.
    for (EnemyComponentRotateGear* ring : m_gears)
        ring->expandGear(ratio, std::exchange(onComplete, nullptr));
}

bool DoupengEnemy::hasGearAttack(const EnemyConfig& config, int type)
{
    // Asking for chapter 1 is enough, because the number of rings depends on the type only: 1 for
    // normal, 2 for the others. A table whose ring count changed by chapter would break this.
    return isGearAttack(type) && getRotateGearInfo(config.type, 1).rings >= ringsNeededFor(type);
}

void DoupengEnemy::uniqueAttack(int type, Function<void()> onComplete)
{
    if (!isGearAttack(type))
        return BaseEnemy::uniqueAttack(type, onComplete);
    // Counts the rings that really exist, which protects the access to m_gears[1] below. The
    // callback still runs, so the loop goes on.
    if (std::ssize(m_gears) < ringsNeededFor(type)) {
        writeLog("Enemy %d has too few rings of gears for its attack %d.", getEnemyId(), type);
        return onComplete();
    }
    if (type == swell)
        return expandGears(getEnemyConfig()->isBoss() ? 1.25f : 1, onComplete);

    const std::vector<EnemyWeapon*> inner = m_gears[0]->getWeapons();
    const std::vector<EnemyWeapon*> outer = m_gears[1]->getWeapons();
    if (type == scatter) {
        std::vector<EnemyWeapon*> mixed;
        // Alternates the rings: inner 0, outer 0, inner 1, outer 1. Stopping at the shorter ring
        // keeps both indexes valid.
        for (std::size_t i = 0; i < std::min(inner.size(), outer.size()); ++i)
            mixed.insert(mixed.end(), {inner[i], outer[i]});
        DoupengEnemyLuandanfantan::show(this, mixed, getChapter() + 2, onComplete);
    } else {
        const float turns = 1 + 0.2f * float(getChapter());
        // The two rings get angles half a turn apart and the same turns, 1.4 in chapter 2. Only
        // the outer one carries the callback, so completion is reported once.
        DoupengEnemyQingtianzhu::show(this, inner, pi, turns, {});
        DoupengEnemyQingtianzhu::show(this, outer, 0, turns, onComplete);
    }
}
