#pragma once
#include "Classes/Base/BaseNode.h"

class BaseSkeletonAnimation;
class CharacterEntity;

// An enemy's shadow: a second copy of its skeleton that shows only the shadow slots. It lies on the floor below all
// characters, and travels on its own while the enemy is in the air.
class CharacterShadowMgr : public BaseNode {
public:
    explicit CharacterShadowMgr(CharacterEntity* character);

    void setAnimation(std::string_view name, bool loop);
    void moveShadow(float seconds, Vec2 to); // then it follows again

    void update(float dt) override;

private:
    void adjustAnimations(CharacterEntity* character);

    Weak<CharacterEntity> m_character;
    BaseSkeletonAnimation* m_skeleton;
    bool m_follow = true;
};
