/*
 * Gathers one hurt info per elf until start() sizes the follow areas by their number and creates
 * the elves with indices from 0. A push after start() makes no elf. Places and targets are looked
 * up at each call.
 */
#include "Classes/Game/Game/Battle/FollowingElf/FollowingElfSystem.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/FollowingElf/ElfFollowAreaMgr.h"
#include "Classes/Game/Game/Battle/FollowingElf/ElfSpriteBase.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Util/Assertion.h"

// Read once: a later change of PDTypeElfShoot does not switch this system between dashes and
// lasers.
FollowingElfSystem::FollowingElfSystem() : m_rushes(runValue(PDTypeElfShoot) == 0)
{
    instanceFollowingElfSystem = this;
}

void FollowingElfSystem::pushElfHurtInfo(const SkillHurtInfo& info) { m_hurtInfos.push_back(info); }

void FollowingElfSystem::start()
{
    // With no requests, areas and group stay null.
    if (m_hurtInfos.empty())
        return;
    m_areas = add(make<ElfFollowAreaMgr>(int(m_hurtInfos.size())));
    m_group = make<ElfGroupMgr>();
    for (int index = 0; const SkillHurtInfo& info : m_hurtInfos)
        m_group->createElfSprite(index++, info);
}

void FollowingElfSystem::clear()
{
    if (m_group)
        m_group->removeAllElfSprites();
}

Vec2 FollowingElfSystem::getElfFollowingOffsetPoint(int index) const
{
    return expect(m_areas) ? m_areas->getElfFollowingOffsetPoint(index) : Vec2();
}

BaseEnemy* FollowingElfSystem::getTargetEnemy() const
{
    const GameLayerBattle* battle = current::battle();
    if (!battle)
        return nullptr;
    // The mage's own target wins only while PDTypeElfFollowAim is set; otherwise the pick is
    // random.
    if (BaseEnemy* aimedAt = battle->getPlayerAimEnemy(); aimedAt && runValue(PDTypeElfFollowAim) != 0)
        return aimedAt;
    return battle->getEnemyTargetFinder()->getRandEnemy(false);
}
