#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"

class GameData;

// Sheepify: the strongest enemies turn into harmless sheep for a while.
class PlayerSkillBianxingshu : public PlayerSkillEffectBase {
public:
    PlayerSkillBianxingshu(int count, float seconds);
    void play() override;

private:
    int m_count;
    float m_seconds;
};

// Power Surge: the mage's hits count double for a while.
class PlayerSkillNengliangyongdong : public PlayerSkillEffectBase {
public:
    explicit PlayerSkillNengliangyongdong(float seconds) : m_seconds(seconds) {}
    void play() override;

protected:
    void onLeaving() override;

private:
    void endSurge();

    float m_seconds;
    Weak<GameData> m_surgingRoom;
};

// Healing as a spell. The healing skill does without it and heals directly.
class PlayerSkillHuixue : public PlayerSkillEffectBase {
public:
    explicit PlayerSkillHuixue(int amount);
    void play() override;

private:
    int m_amount;
};

// The same for armour.
class PlayerSkillHuifuhujia : public PlayerSkillEffectBase {
public:
    explicit PlayerSkillHuifuhujia(int amount);
    void play() override;

private:
    int m_amount;
};
