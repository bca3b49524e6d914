/*
 * Sends a poison leaf from the mage to hop between enemies. play() queues createDuyeSprite(),
 * which puts the leaf on the map and gives a BonuceBetweenEnemy in the battle two callbacks: one
 * to poison each enemy hit, one to remove the leaf and finish the spell. The leaf itself only
 * drags its ribbon along.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Poison/PlayerSkillDuyeyaoji.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/BonuceBetweenEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "engine/picture/Effects.h"

namespace {

constexpr float hopRange = 700;
constexpr int trailZ = mapZ::flying + 1;
constexpr int leafZ = mapZ::flying + 2;

} // namespace

void DuyeSprite::onEntering()
{
    const Ribbon::Style style = {.fadeSeconds = 0.2f,
                                 .shortestSegment = 5,
                                 .width = 60 * getScale(),
                                 .color = {100, 235, 0},
                                 .picture = "bullet_tail.png"};
    // Made on entering and not in the constructor, because it needs the leaf's parent.
    m_trail = getParent()->add(make<Ribbon>(style), {.z = trailZ});
    appendBoundObjectOnDead(m_trail);
    startUpdates(-1);
}

void DuyeSprite::update(float)
{
    // Leaf and trail share a parent, so the position can be copied as it is.
    if (Node* trail = m_trail)
        trail->setPosition(getPosition());
}

PlayerSkillDuyeyaoji::PlayerSkillDuyeyaoji(int hops, const GameSkillPoisonInfo& poison) : m_hops(hops), m_poison(poison)
{
    m_showPlayingHint = false;
}

void PlayerSkillDuyeyaoji::play()
{
    PlayerSkillEffectBase::play();
    run(call([this] { createDuyeSprite(); }));
}

// A long chain of hops outlasts this effect, so the leaf needs nothing of it.
void PlayerSkillDuyeyaoji::createDuyeSprite()
{
    auto* leaf =
        current::mapParent()->add(make<DuyeSprite>(), {.at = current::mage()->getBodyCenterPoint(), .z = leafZ});
    // Captures a copy of the poison and not this effect, which may be gone when a late hop lands.
    const auto onHit = [poison = m_poison](BaseEnemy* enemy, float) {
        spell::strike(enemy, poison, spell::anyAngle());
    };
    const auto onFinish = [finish = Function<void()>(this, &PlayerSkillDuyeyaoji::onActionFinished)](Node* sprite) {
        sprite->removeSelf();
        finish();
    };
    // Added to the battle and not to this effect, whose removal or next play() would otherwise cut
    // the hops short.
    current::battle()->add(make<BonuceBetweenEnemy>(leaf, m_hops, hopRange, onHit, onFinish));
}
