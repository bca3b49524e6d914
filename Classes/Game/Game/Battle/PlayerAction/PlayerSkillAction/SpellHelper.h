#pragma once
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/Helper/HurtEnemy.h"
#include <vector>

class BaseEnemy;
class LightingSprite;
class Node;
class PlayerWeapon;
struct GameSkillIceInfo;

// What several spells do alike. Points are the map's, and `Element` is one of the GameSkill...Info records.
namespace spell {

constexpr float beamWidth = 35;

inline HurtEnemyInfo plainHit(int hurt) { return {.hurt = hurt, .repelType = RepelType::normal}; }
float anyAngle();   // for a knock-back that has no side to come from
float defaultAim(); // at the skills' target, or across the room

template <class Element>
void strike(BaseEnemy* enemy, const Element& element, float angle)
{
    HurtEnemy::hurtEnemyWithAngle(enemy, plainHit(element.hurt), angle);
    element.applyTo(enemy);
}

template <class Element>
void strikeFrom(Vec2 point, BaseEnemy* enemy, const Element& element)
{
    HurtEnemy::hurtEnemyWithContactPoint(enemy, plainHit(element.hurt), point);
    element.applyTo(enemy);
}

template <class Element>
void strikeArea(Vec2 point, float radius, const Element& element)
{
    BattleHelper::hurtAreaEnemys(point, radius, [&](BaseEnemy* enemy) { strikeFrom(point, enemy, element); });
}

// Where an area spell strikes: first on the enemies near the mage, then on `count` free cells.
std::vector<Vec2> findStrikePoints(int count, int cellsAway = 10);
// In a row outward from the mage's feet, without those that would stand on an obstacle or off the map.
std::vector<Vec2> findThornPoints(float angle, int count, float spacing);

// A plain child that stays on the mage's middle, for whatever circles him. stopTimers() leaves it where it is.
Node* addMageFollower(Node* parent);
void throwAtWall(PlayerWeapon* weapon, float angle, float speed); // over obstacles; there it bursts

// A harmless bolt that reaches from the point to above the screen, and how long it is.
struct SkyBolt {
    LightingSprite* sprite;
    float length;
};
SkyBolt addSkyBolt(Vec2 point);

// An ice arrow comes down from the upper left and shatters. The hit is the caller's.
constexpr float fallingIceAngle = -pi / 4;
constexpr float fallingIceRadius = 150;
constexpr float fallingIceDistance = 2208;
void dropIceArrow(Node* parent, const GameSkillIceInfo& ice, Vec2 from, Vec2 to, float seconds,
                  Function<void()> onImpact);

} // namespace spell
