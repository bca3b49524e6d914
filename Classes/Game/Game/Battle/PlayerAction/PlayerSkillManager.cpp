/*
 * Turns the player's skills into what runs in battle: orbs, elves, armour, timed actions, actions
 * on certain shots, and runes on the floor. refreshSkills() rebuilds the first three, passing each
 * skill to its handler, which can hand its parts back through the push functions. Timers, the shot
 * counter and the death of enemies later set off what was stored. Spell effects are played here
 * too, with their casting hint and, for runes, a possible second play.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Battle/FollowingElf/FollowingElfSystem.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/PlayerRotationCircle.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SkillPlayingHint.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/PlayerSkillRuneMgr.h"
#include "Classes/Game/Game/Battle/PlayerAction/SkillDetails.h"
#include "Classes/Game/Game/Battle/PlayerAction/SkillHandlers.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/RandUtil.h"
#include "engine/core/Log.h"

namespace {

constexpr float orbRadius = 280;
constexpr float wideOrbRadius = 420;
constexpr float pauseBeforeSecondPlay = 0.5f;

// An effect leaves the map after ten seconds, whether it has finished or not.
bool isOnMap(const PlayerSkillEffectBase* effect) { return effect && effect->getParent(); }

void playWithHint(PlayerSkillEffectBase* effect, SkillAttribute element)
{
    effect->play();
    effect->checkPlayEffect(element);
    // The hint watches the effect and goes when that has finished or has no parent. So the effect
    // must already be on the map when its hint first updates.
    if (effect->getShowPlayingHint())
        PlayerSkillManager::showSkillPlayingHint(
            element, [watched = Weak(effect)] { return !isOnMap(watched) || watched.get()->getActionFinished(); });
}

// All waits share one key: while one spell waits for its echo, no other gets one.
void playAgainWhenFinished(Weak<PlayerSkillEffectBase> watched, SkillAttribute element)
{
    constexpr std::string_view key = "playAgain0";
    BaseNode* executor = current::battle()->getEffectActionExecutor();
    // The check runs on the battle's executor and not on the effect, so it can still stop itself
    // once the effect is gone.
    executor->everyFrame(key, [=] {
        PlayerSkillEffectBase* effect = watched;
        if (isOnMap(effect) && !effect->getActionFinished())
            return;
        executor->stopTimer(key);
        // An effect that has left the map gets no echo. The second play goes through
        // playWithHint() and not playPlayerSkillEffect(), so an echo cannot bring another.
        if (isOnMap(effect))
            executor->runFuncActionWithDelay({effect, [=] { playWithHint(effect, element); }}, pauseBeforeSecondPlay);
    });
}

// A chance of 0 needs its own test, since a draw of exactly 0 would pass the comparison.
bool happensWith(float chance) { return chance > 0 && chance >= RandUtil::randFloat(0, 1); }

// A rune that the player has never seen comes at once, so that he learns what he has taken.
float drawFirstRuneDelay(const SkillDetails& details, bool isRune)
{
    // Bombs come through here too, so a new bomb also appears at once. The mark is saved as soon
    // as the delay is drawn, before the rune has appeared.
    LocalDataSer* saved = LocalDataSer::getInstance();
    const bool isNew = !saved->isRuneSKillVisited(details.skillType);
    if (isNew)
        saved->setRuneSKillVisited(details.skillType, true);
    if (isNew || (isRune && roomValue(PDTypeRuneInBattle) != 0))
        return 0;
    // A random start keeps runes with equal periods from coming together: with a timeCount of 8
    // the first one comes somewhere within 8 seconds.
    return RandUtil::randFloat(0, details.timeCount);
}

} // namespace

PlayerSkillManager::PlayerSkillManager() : m_timers(add(make<PlayerTimeCountSkillMgr>())) {}

PlayerSkillManager::~PlayerSkillManager() = default;

// Orbs, elves and armour are built anew here, while timed actions, shot actions and the runes for
// kills keep their entries. A further call with `all` set would therefore let skills that push to
// those lists enter them twice.
void PlayerSkillManager::refreshSkills(bool all)
{
    stopRotateBallsIfNeed();
    m_ballInfos.clear();
    if (m_elves) {
        m_elves->clear();
        m_elves->removeSelf();
    }
    // The new system must stand before loadSkills(), because pushElfHurtInfo() uses it without a
    // check, and it starts once all elves are known.
    m_elves = add(make<FollowingElfSystem>());

    // The sum begins at 0 for the reload and the player gets just the difference. With 30 before
    // and 50 after he gains 20; an unchanged sum adds nothing.
    const int armorBefore = std::exchange(m_armor, 0);
    loadSkills(all);
    current::player()->addArmorCountValue(m_armor - armorBefore);
    showRotateBalls();
    m_elves->start();
}

void PlayerSkillManager::loadSkills(bool all)
{
    for (const SkillInfo* skill : current::player()->getGameSkillInfos()) {
        // A partial refresh has already cleared orbs, elves and the armour sum. A skill that
        // supplies one of them must therefore count as an instant update, or its share is lost.
        if (!all && !isInstantUpdateSkill(skill->type))
            continue;
        if (const std::optional<SkillDetails> details = getSkillDetails(*skill))
            runSkillHandler(*this, *details);
    }
    current::roomData()->setOnEnemyDeadFunc({this, &PlayerSkillManager::checkCreateRuneOnEnemyDead});
}

void PlayerSkillManager::pushElfHurtInfo(const SkillHurtInfo& elf) { m_elves->pushElfHurtInfo(elf); }

void PlayerSkillManager::pushRotationBallInfo(RotationBallInfo orbs) { m_ballInfos.push_back(std::move(orbs)); }

void PlayerSkillManager::showRotateBalls()
{
    if (m_ballInfos.empty())
        return;
    // This changes the stored counts themselves, so a second call without clearing the list would
    // add yet another orb to each.
    if (roomValue(PDTypeRotationBallAddOne) > 0)
        for (RotationBallInfo& orbs : m_ballInfos)
            ++orbs.count;
    const PRCActionInfo normal = {orbRadius, current::player()->getRotationBallCircleCycle(true)};
    const PRCActionInfo wide = {wideOrbRadius, current::player()->getRotationBallCircleCycle(false)};
    m_rotationCircle = current::mapParent()->add(make<PlayerRotationCircle>(m_ballInfos, normal, wide));
}

void PlayerSkillManager::stopRotateBallsIfNeed()
{
    // The member is emptied first, so a repeated call finds null and does nothing.
    if (PlayerRotationCircle* ring = std::exchange(m_rotationCircle, {})) {
        ring->removeAllBalls();
        ring->removeSelf();
    }
}

void PlayerSkillManager::changeRotationCircleTrackIfNeed(bool moving)
{
    PlayerRotationCircle* ring = m_rotationCircle;
    // There is no ring while the player has no orbs, and without the wide track the ring keeps its
    // normal one.
    if (!ring || runValue(PDTypeRotationCircleWide) == 0)
        return;
    if (moving)
        ring->changeToBigTrack();
    else
        ring->recoverToNormalTrack();
}

void PlayerSkillManager::onBattleStart()
{
    if (!CommonData::getInstance()->getRecoverGuankia())
        m_timers->start();
}

void PlayerSkillManager::pushTimeCountAction(Function<void()> action, float period, TimeCountType type,
                                             float firstDelay)
{
    // A negative first delay means one whole period: with a period of 8 and a delay of -1 the
    // first action comes after 8 seconds. A delay of 0 is kept as it is. Periods of 0 or less are
    // logged and dropped.
    if (period > 0)
        m_timers->pushTimeCountAction({std::move(action), period, firstDelay < 0 ? period : firstDelay, type});
    else
        writeLog("An action that would come every %g seconds is left out.", period);
}

void PlayerSkillManager::pushAttackCountAction(Function<void()> action, int shots)
{
    // Zero must not get into the list, since shootAttackCountAction() takes the remainder by this
    // number.
    if (shots > 0)
        m_attackCountActions.push_back({std::move(action), shots});
    else
        writeLog("An action that would come every %d shots is left out.", shots);
}

void PlayerSkillManager::shootAttackCountAction(int shotNumber)
{
    // An action for 3 shots runs on shots 3, 6, 9 and so on. The loop walks the list itself, so an
    // action must not push another shot action while it runs.
    for (const AttackCountAction& counted : m_attackCountActions)
        if (shotNumber % counted.shots == 0)
            counted.action();
}

void PlayerSkillManager::onCommonRuneSkill(const SkillDetails& details, Function<void()> effect)
{
    const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(details.skillType);
    const bool isRune = config->containsStrategyType(StrategyType::rune);
    const bool isBomb = config->containsStrategyType(StrategyType::bomb);

    // The lambdas copy the details and the effect, because they run long after the caller's
    // `details` has gone.
    const auto placeAt = [=](MapPos cell) {
        // With PDTypeRuneKeep set, runes get a stay time of 0, but bombs do not. Otherwise the
        // stay time equals the period, timeCount.
        const float stayTime = isRune && roomValue(PDTypeRuneKeep) != 0 ? 0 : details.timeCount;
        current::battle()->getPlayerSkillRuneMgr()->createSkillRune({details.skillType, effect, cell, stayTime});
    };
    const auto placeNearMage = [=] {
        // If no free cell is found, this round passes without a rune and the next period tries
        // again.
        if (const std::optional<MapPos> cell = current::battle()->getPlayerSkillRuneMgr()->createNewRunePos())
            placeAt(*cell);
    };
    pushTimeCountAction(placeNearMage, details.timeCount, isBomb ? TimeCountType::bomb : TimeCountType::rune,
                        drawFirstRuneDelay(details, isRune));
    // Runes are also offered to checkCreateRuneOnEnemyDead(), which brings its own cell; bombs are
    // not.
    if (isRune)
        m_runesOnEnemyDead.push_back(placeAt);
}

void PlayerSkillManager::checkCreateRuneOnEnemyDead(BaseEnemy* enemy)
{
    // What breeds without end must not be farmed, and after the last enemy a rune is of no use.
    GameLayerBattle* battle = current::battle();
    if (enemy->getCreatedOnBattle() || enemy->getEnemyConfig()->traits.cheapKill || battle->getLiveEnemyies().empty())
        return;
    if (!happensWith(roomValue(PDTypeKillCreateRune)) || m_runesOnEnemyDead.empty())
        return;
    // The chance has been drawn by now, so a success on an unsuitable cell is lost and not moved
    // elsewhere. Both bounds of the draw can come up, hence the size minus 1.
    if (battle->getPlayerSkillRuneMgr()->isRunePosActive(enemy->getMapPos()))
        m_runesOnEnemyDead[RandUtil::randInt(0, int(m_runesOnEnemyDead.size()) - 1)](enemy->getMapPos());
}

void PlayerSkillManager::playPlayerSkillEffect(PlayerSkillEffectBase* effect, SkillType type)
{
    const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(type);
    playWithHint(effect, config->attribute);
    // Only skills of the rune class can be played twice, and the chance is drawn last, after the
    // effect itself has allowed it.
    if (config->skillClass == SkillClass::rune && effect->getEnablePlayTwoTimes() &&
        happensWith(runValue(PDTypeSkillRecastChance)))
        playAgainWhenFinished(effect, config->attribute);
}

void PlayerSkillManager::showSkillPlayingHint(SkillAttribute attribute, Function<bool()> isOver)
{
    current::mapParent()->addSpecEffectChild(make<SkillPlayingHint>(attribute, std::move(isOver)));
}

void PlayerSkillManager::showSkillPlayingHint(SkillAttribute attribute, float seconds)
{
    current::mapParent()->addSpecEffectChild(make<SkillPlayingHint>(attribute, seconds));
}
