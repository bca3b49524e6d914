/*
 * Keeps a picture at a fixed offset from a character, checking each frame whether to leave. Its
 * late update priority lets it read the position after the character has moved.
 */
#include "Classes/Game/Game/Entity/CharacterAttachment.h"
#include "Classes/Game/Game/Entity/CharacterEntity.h"

namespace {

constexpr int afterAllMoves = 100; // priority of its updates

} // namespace

CharacterAttachment::CharacterAttachment(const std::string& picture, CharacterEntity* character, Vec2 offset)
    : BaseSprite(picture), m_character(character), m_offset(offset),
      m_shouldLeave([](CharacterEntity* followed) { return followed->isDead(); })
{
    setPosition(character->getPosition() + offset);
    startUpdates(afterAllMoves);
}

void CharacterAttachment::update(float)
{
    CharacterEntity* character = m_character;
    // The null check comes first, so the test is not called without a character.
    if (!character || m_shouldLeave(character))
        removeSelf();
    else if (m_follow)
        setPosition(character->getPosition() + m_offset);
}
