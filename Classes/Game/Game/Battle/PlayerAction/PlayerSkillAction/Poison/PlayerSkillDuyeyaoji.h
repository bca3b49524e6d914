#pragma once
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/GameSkillInfo.h"

// The poison leaf. Its trail is a sibling, so that it stays where the leaf has been.
class DuyeSprite : public BaseSprite {
public:
    DuyeSprite() : BaseSprite("rotation_ball_poison_1.png") {}

    void update(float dt) override;

protected:
    void onEntering() override;

private:
    Weak<Node> m_trail;
};

// Leaping Leaf: a leaf hops from enemy to enemy and poisons each. It has finished when the leaf is gone.
class PlayerSkillDuyeyaoji : public PlayerSkillEffectBase {
public:
    PlayerSkillDuyeyaoji(int hops, const GameSkillPoisonInfo& poison);

    void play() override;

private:
    void createDuyeSprite();

    int m_hops;
    GameSkillPoisonInfo m_poison;
};
