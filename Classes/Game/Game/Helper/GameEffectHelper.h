#pragma once
#include "Classes/Service/Types/SkillAttribute.h"
#include "engine/math/Color.h"
#include "engine/math/Vec2.h"
#include <string>

class BaseBullet;
class BaseEnemy;
class CharacterEntity;

// One call for each of a room's short effects. It chooses the effect and its numbers; the effect removes itself.
// Points are in the map's space. Outside a room nothing is shown.
struct GameEffectHelper {
    // On the map.
    static void showBulletBlast(BaseBullet* bullet, Vec2 point); // whichever its row asks for
    static void showCommonAttributeBlastMist(Vec2 point, SkillAttribute attribute, float angle);
    static void showCommonAttributeBlastParticle(Vec2 point, SkillAttribute attribute);
    static void createDust(Vec2 point, float size);
    static void showAttributeDustBlast(Vec2 point, float scale); // the same dust for every element
    static void showSuperFireBallBlast(Vec2 point, float scale) { showAttributeDustBlast(point, scale); }
    static void showGroundCrack(Vec2 point);
    static void showThunderBallBlast(Vec2 point);
    static void showShadow(float seconds, Vec2 from, Vec2 to, float width, float peakFactor); // of something thrown
    static void showEnemyHitGlowEffect(Vec2 point, BaseEnemy* enemy);
    static void showPlayerHitGlowEffect(Vec2 point);

    // Over the mage's head. An amount of 0 shows nothing.
    static void showPlayerAddHPHint(int amount, bool maximumRaised);
    static void showPlayerSubHPHint(int amount);
    static void showPlayerAddArmorHint(int amount);
    static void showPlayerCommonHint(const std::string& text, Color3B color);
    static void showPlayerDodgeBulletHint();

    static void createBodyLightingOnCharacter(CharacterEntity* character, float seconds);

    // A tint over the whole window.
    static void createAtmosphere(float seconds, const std::string& picture);
    static void createIceAtmosphere(float seconds);
    static void createLoseHPAtmosphere();
};
