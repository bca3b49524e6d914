/*
 * Draws the shadow apart from its character by sharing out one skeleton's slots between two
 * copies. The constructor hides the shadow slots on the character's own skeleton and the remaining
 * slots on this copy, then starts the updates that keep it at the character's position. A travel
 * of its own suspends that following until it arrives.
 */
#include "Classes/Game/Game/Entity/CharacterShadowMgr.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/CharacterEntity.h"

namespace {

constexpr int travelTag = 1;

} // namespace

CharacterShadowMgr::CharacterShadowMgr(CharacterEntity* character) : m_character(character)
{
    const BaseAnimController* body = character->getAnimController();
    m_skeleton = add(BaseSkeletonAnimation::create(body->getAnimName(), body->getAnimScale()));
    adjustAnimations(character);
    setPosition(character->getPosition());
    startUpdates();
}

void CharacterShadowMgr::setAnimation(std::string_view name, bool loop) { m_skeleton->play(name, {.loop = loop}); }

void CharacterShadowMgr::moveShadow(float seconds, Vec2 to)
{
    // Dropping an unfinished travel also drops its closing call, which would otherwise switch the
    // following on again halfway through the new one.
    stopActions(travelTag);
    m_follow = false;
    run({moveTo(seconds, to), call([this] { m_follow = true; })}, travelTag);
}

void CharacterShadowMgr::update(float)
{
    const CharacterEntity* character = m_character;
    if (!character)
        removeSelf();
    else if (m_follow)
        setPosition(character->getPosition());
}

void CharacterShadowMgr::adjustAnimations(CharacterEntity* character)
{
    if (!m_skeleton->getSkeleton())
        return;
    std::vector<std::string> shadowSlots;
    std::vector<std::string> bodySlots;
    for (const std::string& slot : m_skeleton->getSkeleton()->getSlots())
        (slot.find("shadow") != std::string::npos ? shadowSlots : bodySlots).push_back(slot);
    character->getAnimController()->setHiddenSlots(shadowSlots);
    m_skeleton->setHiddenSlots(bodySlots);
}
