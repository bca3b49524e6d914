/*
 * Replaces a boss for a time by parts and carries their losses over to its HP. show() starts two
 * things side by side: a timer that ends in timeOver(), and the split animation that ends in
 * startSplitEnemy(). From then on update() settles the boss's HP, until the timer or the death of
 * the last part ends the split. Whichever end comes first sets m_merging and stops the updates,
 * which shuts out the other.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Attack/EnemyActionSplitToMultEnemy.h"
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"
#include <algorithm>

namespace {

constexpr int mostParts = 3;
constexpr float partDistance = 400;
constexpr float flightSeconds = 0.25f;

void playSplitSound() { AudioSer::getInstance()->playEffect(CommonSoundFilename::ENEMY_SPLIT); }

void flyBack(BaseEnemy* part, Vec2 home)
{
    part->disableBodyPhysics();
    part->pauseAll(false); // or its own walk would pull it off its way
    // The outward flight runs under this tag, so a part called back before it arrives neither
    // flies on nor starts its loop.
    part->stopActions(GameEntity::stopOnDeadTag);
    part->getCharacterShadowMgr()->setVisible(false);
    part->run({
        together({moveTo(flightSeconds, home), fadeOut(flightSeconds)}),
        call([part] { part->deadWithType(BaseEnemy::DeadType::removed); }),
    });
}

} // namespace

EnemyActionSplitToMultEnemy* EnemyActionSplitToMultEnemy::show(BaseEnemy* boss, float duration, int count, int enemyId,
                                                               Function<void()> onComplete)
{
    auto* split = make<EnemyActionSplitToMultEnemy>(boss, onComplete);
    split->setTargetEnemyAsParent();
    split->runFuncActionWithDelay({split, &EnemyActionSplitToMultEnemy::timeOver}, duration);
    boss->setCharacterStateWithCompleteFunc(
        CharacterState::split, {split, [=] { split->startSplitEnemy(std::min(count, mostParts), enemyId); }}, false);
    return split;
}

EnemyActionSplitToMultEnemy::EnemyActionSplitToMultEnemy(BaseEnemy* boss, Function<void()> onComplete)
    : EnemyActionBase(boss), m_onComplete(std::move(onComplete))
{
}

std::vector<BaseEnemy*> EnemyActionSplitToMultEnemy::getSplitEnemys() const { return {m_parts.begin(), m_parts.end()}; }

void EnemyActionSplitToMultEnemy::startSplitEnemy(int count, int enemyId)
{
    // With a duration shorter than the animation the timer has already begun the merge, and no
    // parts may appear any more.
    if (m_merging)
        return;
    BaseEnemy* boss = enemy();
    setBossShown(false);
    boss->disableBodyPhysics();
    playSplitSound();
    m_hpAtSplit = boss->getCurrentHP();

    // A share is a third whatever the count, and the third part takes the remainder: 100 HP gives
    // 33, 33 and 34, while two parts get 33 each.
    const int share = m_hpAtSplit / mostParts;
    const int chapter = CommonData::getInstance()->getEnemyLoopChapter();
    for (int n = 1; n <= count; ++n) {
        BaseEnemy* part =
            current::battle()->createEnemyForBattle(enemyId, boss->getMapPos(), boss->getPosition(), false, chapter);
        if (!part)
            continue;
        part->setEnablePause(false);
        part->initOrResetFullHP(n < mostParts ? share : m_hpAtSplit - (mostParts - 1) * share);
        part->setOpacity(0);
        // Spreads the parts evenly on a circle: three go to 210, 330 and 90 degrees, two to 270
        // and 90.
        const Vec2 way = Vec2::polar(float(n) * 2 * pi / float(count) + pi / 2, partDistance);
        part->run({together({moveBy(flightSeconds, way), fadeIn(flightSeconds)}), call([part] { part->startLoop(); })},
                  GameEntity::stopOnDeadTag);
        m_parts.push_back(part);
    }
    // An empty list would count as all dead in update() and kill the boss, so without parts it
    // merges at once.
    if (m_parts.empty())
        timeOver();
    else
        startUpdates();
}

void EnemyActionSplitToMultEnemy::update(float)
{
    if (std::ranges::all_of(m_parts, [](const BaseEnemy* part) { return part->isDead(); }))
        return bossHpLoseOut();
    // Counted from the HP at the split, since the losses are totals: 100 with losses of 33 and 10
    // leaves 57. The floor of 1 keeps the boss alive while a part still lives.
    int hp = m_hpAtSplit;
    for (const BaseEnemy* part : m_parts)
        hp -= part->getTotalHPLost();
    enemy()->setCurrentHp(std::max(hp, 1));
}

void EnemyActionSplitToMultEnemy::bossHpLoseOut()
{
    m_merging = true;
    stopUpdates();
    BaseEnemy* boss = enemy();
    boss->setCurrentHp(0);
    setBossShown(true);
    boss->setCharacterStateWithCompleteFunc(
        CharacterState::merge, [boss] { boss->deadWithType(BaseEnemy::DeadType::killed); }, false);
}

void EnemyActionSplitToMultEnemy::timeOver()
{
    if (std::exchange(m_merging, true))
        return;
    // Needed before the parts are removed at the end of their flight: update() would find them all
    // dead and take the boss for beaten.
    stopUpdates();
    for (BaseEnemy* part : m_parts)
        if (!part->isDead())
            flyBack(part, enemy()->getPosition());

    const auto merged = [this] {
        enemy()->recoverBodyPhysics();
        m_onComplete();
        removeSelf();
    };
    run({
        callAfter(flightSeconds / 2, playSplitSound),
        callAfter(flightSeconds / 2,
                  [=, this] {
                      setBossShown(true);
                      enemy()->setCharacterStateWithCompleteFunc(CharacterState::merge, {this, merged}, false);
                  }),
    });
}

void EnemyActionSplitToMultEnemy::setBossShown(bool shown)
{
    enemy()->setVisible(shown);
    enemy()->getCharacterShadowMgr()->setVisible(shown);
}
