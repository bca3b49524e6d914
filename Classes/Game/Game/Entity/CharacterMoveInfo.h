#pragma once
#include "engine/core/Object.h"
#include "engine/math/Vec2.h"

class CharacterEntity;

// A character's last recorded move. A knock-back or a freeze interrupts it, and afterwards the rest is walked; the
// mage's aim asks it where the character will be.
class CharacterMoveInfo : public Object {
public:
    explicit CharacterMoveInfo(CharacterEntity* character) : m_character(character) {}

    void startRecord(Vec2 way, float seconds);
    void clear();
    void pause();
    void resume();
    bool getPause() const { return m_paused; }
    Vec2 prejudgeMovePointWithTime(float seconds) const;

private:
    CharacterEntity* m_character; // owns this
    Vec2 m_way;
    float m_duration = 0;
    float m_secondsLeft = 0;
    float m_shareLeft = 0; // at the pause
    bool m_paused = false;
};
