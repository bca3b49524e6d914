#pragma once
#include "Classes/Base/BaseSprite.h"

class CharacterEntity;

// A picture beside a character on the map that goes along with it. It leaves when the character is gone or when its
// test says so, which at first is when the character dies.
class CharacterAttachment : public BaseSprite {
public:
    using RemoveTest = Function<bool(CharacterEntity*)>;

    CharacterAttachment(const std::string& picture, CharacterEntity* character, Vec2 offset);

    bool getFollowCharacter() const { return m_follow; }
    void setFollowCharacter(bool follow) { m_follow = follow; }
    const RemoveTest& getCheckRemoveFunc() const { return m_shouldLeave; }
    void setCheckRemoveFunc(RemoveTest test) { m_shouldLeave = std::move(test); }

    void update(float dt) override;

private:
    Weak<CharacterEntity> m_character;
    Vec2 m_offset;
    RemoveTest m_shouldLeave;
    bool m_follow = true;
};
