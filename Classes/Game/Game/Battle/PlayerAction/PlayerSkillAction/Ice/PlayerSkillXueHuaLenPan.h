#pragma once
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// A snowflake of four ice arrows that hurts, and may freeze, what it touches.
class XueHuaSprite : public PlayerWeapon {
public:
    explicit XueHuaSprite(const GameSkillIceInfo& ice);
};

// Snowflake Wheel: snowflakes spiral out from the mage and back, spraying ice arrows the way they fly, and shatter.
class PlayerSkillXueHuaLenPan : public PlayerSkillEffectBase {
public:
    PlayerSkillXueHuaLenPan(int snowflakes, int cycles, int arrowsEach, const GameSkillIceInfo& ice)
        : m_snowflakes(snowflakes), m_cycles(cycles), m_arrowsEach(arrowsEach), m_ice(ice)
    {
    }

    void play() override;

private:
    void createXueHua(int index);
    void shootIceArrow(const XueHuaSprite* flake);
    void createXuehuaBlastEffect(const XueHuaSprite* flake);

    int m_snowflakes;
    int m_cycles; // out and back
    int m_arrowsEach;
    GameSkillIceInfo m_ice;
    Node* m_center = nullptr; // goes where the mage goes
};
