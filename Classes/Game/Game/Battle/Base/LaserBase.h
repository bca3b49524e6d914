#pragma once
#include "Classes/Base/BaseNode.h"

class WeaponBase;

// A pulsing beam from its own origin, with a glowing head at each end. Its owner may set length and angle in every
// frame; with a weapon it hurts along its whole length.
class LaserBase : public BaseNode {
public:
    // The body's picture reaches half of `headExtra` beyond each end.
    LaserBase(const std::string& bodyPicture, const std::string& headPicture, float width, float headExtra);

    void setLengthAndAngle(float length, float angle);
    float getLength() const { return m_length; }
    float getAngle() const { return m_angle; }
    Node* getStartHead() const { return m_startHead; }

    void createPhysicsWeapon(WeaponBase* weapon); // it lies on the beam from the next setLengthAndAngle() on
    WeaponBase* getPhysicsWeapon() const { return m_weapon; }

    void runDisappearAction(Function<void()> onGone = {}); // shrinks for 0.2 s, calls, and leaves its parent

private:
    Node* m_body;
    Node* m_startHead;
    Node* m_endHead;
    WeaponBase* m_weapon = nullptr;
    float m_width;
    float m_headExtra;
    float m_length = 0;
    float m_angle = pi / 2;
    bool m_tooShort = false; // to hurt
};
