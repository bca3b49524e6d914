#pragma once
#include "Classes/Game/Game/Entity/GameEntity.h"
#include "Classes/Service/AnimType.h"

class PlayerWeapon;

// A flickering bolt of lightning that is stretched from its own position to another point. With a body it hurts the
// enemies that it touches.
class LightingSprite : public GameEntity {
public:
    LightingSprite(AnimType animation, bool withBody);

    void setLightingInfo(float length, float angle);
    void setDiable(); // hidden and harmless
    PlayerWeapon* getWeapon() const { return m_weapon; }

private:
    PlayerWeapon* m_weapon;
    float m_bodyLength;
    float m_minWidthScale;
};
