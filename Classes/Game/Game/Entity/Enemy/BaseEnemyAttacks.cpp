// Which attack of its own an enemy starts when a step of its loop asks for one by number.
#include "Classes/Game/Game/Battle/EnemyAction/BadRowLog.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BossClockCobweb.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BossDonutFollowRotateCircle.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BossDonutSwirl.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/BossTeapotBarrageMortar.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyAutoBlast.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyEggBarrageCircleSPath.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyHeartSplit.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/DoupengEnemy.h"
#include "Classes/Game/Game/Entity/Enemy/EnemyAnimController.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Util/RandUtil.h"

namespace {

using Done = Function<void()>;
using OwnAttacks = EnemyTraits::OwnAttacks;
using enum OwnAttacks;

// Spread evenly from the first angle on. The first ring reports for all.
void showDonutRings(BaseEnemy* donut, int count, float firstAngle, Done done)
{
    // The braces make one shared constexpr description, so rings differ only in their starting
    // angle.
    constexpr BDCircleInfo ring = {.time = 3, .radius = 100, .bulletCount = 10};
    // The exchange gives the callback to ring 0 and leaves null for the rest, so completion is
    // reported once. Three rings from angle 0 start at 0, 2*pi/3 and 4*pi/3.
    for (int i = 0; i < count; ++i)
        BossDonutFollowRotateCircle::show(donut, ring, std::exchange(done, nullptr),
                                          firstAngle + 2 * pi * float(i) / float(count));
}

// One ring after another, all around it in random order. The last one reports.
void uniqueAttackForEgg(BaseEnemy* egg, Done done)
{
    constexpr float secondsBetweenRings = 0.25f;

    // Chapter 1 gives 6 rings and chapter 3 gives 10. The same count sizes the list of angles, so
    // the loop below can index it directly.
    const int count = (CommonData::getInstance()->getEnemyLoopChapter() + 2) * 2;
    std::vector<float> angles = CommonHelper::createDisAngles(0, count, 0);
    RandUtil::shuffle(angles);

    EnemyAnimController* skeleton = egg->getEnemyAnimController();
    Action rings;
    // The whole volley is built as one sequence before it runs. A ring leaves only after the
    // attack delay of the animation, so two rings are that delay plus 0.25 seconds apart. Only the
    // last index carries the real callback, the others an empty one.
    for (int i = 0; i < count; ++i)
        rings += {
            call([skeleton] { skeleton->setCharacterState(CharacterState::attack); }),
            wait(skeleton->getCharacterStateAttackDelay(CharacterState::attack)),
            call([egg, angle = angles[i], report = i == count - 1 ? done : Done()] {
                egg->playNormalAttackSound();
                EnemyEggBarrageCircleSPath::show(egg, report, angle);
            }),
            wait(secondsBetweenRings),
        };
    egg->runActionWithPauseTag(rings);
}

// Only a row may hold this. It matches whatever number the step asks for.
constexpr int anyNumber = -1;

// One row ties a set of attacks and a number to the function that starts the attack.
struct UniqueAttack {
    OwnAttacks set;
    int number;
    // A plain function pointer, so the lambdas in the table must not capture anything. Extra
    // settings such as bullet counts are written into their bodies.
    void (*start)(BaseEnemy*, Done);
};

// The first row that fits is taken. The gears' attacks are DoupengEnemy's.
constexpr UniqueAttack uniqueAttacks[] = {
    {selfBlast, anyNumber, [](BaseEnemy* enemy, Done) { EnemyAutoBlast::show(enemy); }},
    {mortar, 1, [](BaseEnemy* enemy, Done done) { BossTeapotBarrageMortar::show(enemy, 8, 0.5f, done); }},
    {mortar, 2, [](BaseEnemy* enemy, Done done) { BossTeapotBarrageMortar::show(enemy, 10, 0.45f, done); }},
    {mortar, 3, [](BaseEnemy* enemy, Done done) { BossTeapotBarrageMortar::show(enemy, 12, 0.4f, done); }},
    {cobweb, 1, [](BaseEnemy* enemy, Done done) { BossClockCobweb::show(enemy, 3, done); }},
    {cobweb, 2, [](BaseEnemy* enemy, Done done) { BossClockCobweb::show(enemy, 4, done); }},
    {icing, 1, BossDonutSwirl::show},
    {icing, 2, [](BaseEnemy* enemy, Done done) { showDonutRings(enemy, 2, pi / 2, done); }},
    {icing, anyNumber, [](BaseEnemy* enemy, Done done) { showDonutRings(enemy, 3, 0, done); }},
    {eggRings, anyNumber, uniqueAttackForEgg},
    {heartSplit, anyNumber, EnemyHeartSplit::show},
};

// The order of rows matters, because a row with anyNumber hides every later row of its set. For
// icing, 1 and 2 find their own rows and 3 falls through to the general one. For mortar, 4 finds
// nothing and gives null.
const UniqueAttack* findAttack(OwnAttacks set, int number)
{
    for (const UniqueAttack& attack : uniqueAttacks)
        if (attack.set == set && (attack.number == number || attack.number == anyNumber))
            return &attack;
    return nullptr;
}

} // namespace

// Works from the configuration alone, without an enemy. Gears have no rows in the table, so their
// question goes to DoupengEnemy.
bool BaseEnemy::hasUniqueAttack(const EnemyConfig& config, int type)
{
    const OwnAttacks set = config.traits.ownAttacks;
    return set == gears ? DoupengEnemy::hasGearAttack(config, type) : findAttack(set, type) != nullptr;
}

void BaseEnemy::uniqueAttack(int type, Function<void()> onComplete)
{
    // The callback is handed over with the attack, which from here on is responsible for
    // reporting.
    if (const UniqueAttack* attack = findAttack(m_config->traits.ownAttacks, type))
        return attack->start(this, std::move(onComplete));
    // An unknown number is logged and then reported as finished at once, so that whoever waits for
    // the attack can go on.
    logBadRow("Enemy %d has no attack %d of its own.", m_enemyId, type);
    onComplete();
}
