#pragma once
#include "Classes/Game/Game/Effect/BombBlastNew.h"

// Earlier looks of blasts. The game shows none of them.

// The bomb's blast as a thick band of tinted rings, always around the mage.
class BombBlast : public BaseGameEffect {
public:
    BlastGrowth show(float radius, SkillAttribute attribute);

    // Trimmings that show() leaves out.
    void showVagueCircle();
    void showMist();
    void showBlastFragment(float fadeSeconds, float radius);

private:
    void showBlast();

    BlastGrowth m_growth = {.startRadius = 80, .endRadius = 80, .seconds = 0.3465f};
    Color3B m_tint;
};

// A bullet's end as a disc that hollows out among six splinters. The caller adds it where it belongs.
class BulletBlastEffect : public BaseGameEffect {
public:
    void show(Color3B color);
};

// The same as six dots that are thrown upward.
class BulletBlastEffect02 : public BaseGameEffect {
public:
    void show(Color3B color);
};

// Large discs that fly apart in waves.
class ExplosiveCircle : public BaseGameEffect {
public:
    void show(int count, float seconds, const Function<Color3B()>& drawColor, Vec2 point);
};

// Flames that shoot out of a glow.
class FireBlastEffect : public BaseGameEffect {
public:
    void show(Vec2 point);
};
