/*
 * Holds spells that help the mage without shooting: turning enemies into sheep, doubling damage,
 * healing and restoring armour. Each play() calls the base first, applies its change at once and
 * then arranges for the effect to finish after a delay. Only the doubled damage has to be undone
 * here, so that effect remembers the room in which it set the ratio.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SupportEffects.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/LanguageService.h"
#include <algorithm>

PlayerSkillBianxingshu::PlayerSkillBianxingshu(int count, float seconds) : m_count(count), m_seconds(seconds)
{
    m_showPlayingHint = m_flashEnabled = false;
}

void PlayerSkillBianxingshu::play()
{
    PlayerSkillEffectBase::play();
    std::vector<BaseEnemy*> chosen; // one that hops becomes a sheep only when it has landed
    // The finder skips enemies for which this is true, so that one enemy does not use up two of
    // the count.
    const auto isChosen = [&](BaseEnemy* enemy) { return std::ranges::count(chosen, enemy) > 0; };
    // With fewer targets than `m_count` the finder returns null and the remaining rounds do
    // nothing.
    for (int i = 0; i < m_count; ++i)
        if (BaseEnemy* enemy = current::battle()->getEnemyTargetFinder()->getBianxingshuTargetEnemy(isChosen)) {
            enemy->turnSheep(m_seconds);
            chosen.push_back(enemy);
        }
    setActionFinishDelay(m_seconds);
}

void PlayerSkillNengliangyongdong::play()
{
    PlayerSkillEffectBase::play();
    GameEffectHelper::showPlayerCommonHint(LanguageService::getInstance()->getText("伤害翻倍"), {255, 255, 255});
    // The room is remembered so that the ratio is reset in the very room where it was raised, even
    // if another has become current.
    m_surgingRoom = current::roomData();
    current::roomData()->setTempHurtEnemyRatioBySkill(2);
    // The ratio goes back before the effect reports that it has finished.
    run({wait(m_seconds), call([this] { endSurge(); }), call([this] { onActionFinished(); })});
}

// A surge that is longer than the effect's life must not last for the rest of the room.
void PlayerSkillNengliangyongdong::onLeaving()
{
    PlayerSkillEffectBase::onLeaving();
    endSurge();
}

void PlayerSkillNengliangyongdong::endSurge()
{
    // Emptying the pointer makes a second call do nothing. After a normal end onLeaving() calls
    // this again, and that must not touch a ratio set since. A room that is already gone gives
    // null as well.
    if (GameData* room = std::exchange(m_surgingRoom, {}))
        room->setTempHurtEnemyRatioBySkill(1);
}

PlayerSkillHuixue::PlayerSkillHuixue(int amount) : m_amount(amount) { m_showPlayingHint = m_flashEnabled = false; }

void PlayerSkillHuixue::play()
{
    PlayerSkillEffectBase::play();
    current::player()->addCurrentHP(m_amount, true);
    setActionFinishDelay(1);
}

PlayerSkillHuifuhujia::PlayerSkillHuifuhujia(int amount) : m_amount(amount)
{
    // Unlike healing, armour also refuses the second play that a rune may get by chance in
    // playPlayerSkillEffect().
    m_showPlayingHint = m_flashEnabled = m_enablePlayTwoTimes = false;
}

void PlayerSkillHuifuhujia::play()
{
    PlayerSkillEffectBase::play();
    current::player()->addCurrentArmor(m_amount, true);
    setActionFinishDelay(1);
}
