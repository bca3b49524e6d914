#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"

class CharacterEntity;
class LightingSprite;

// A bolt that stays stretched between two moving points for a while. Add it to the map at the origin.
class EnemyLinkLighting : public BaseGameEffect {
public:
    EnemyLinkLighting(Function<Vec2()> from, Function<Vec2()> to, float seconds, bool withBody);
    EnemyLinkLighting(CharacterEntity* from, CharacterEntity* to, float seconds, bool withBody); // both crackle

private:
    void stretch();

    Function<Vec2()> m_from;
    Function<Vec2()> m_to;
    LightingSprite* m_bolt;
};
